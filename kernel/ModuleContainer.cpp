#include "kernel/ModuleContainer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/scene/SceneObject.h"
#include "foundation/CaughtError.h"
#include "foundation/ModuleLog.h"

namespace Orvane {
ModuleContainer::ModuleContainer(const Ref<Orvane::TaskFactory>& application,
                                 const Ref<IServiceResolver>& resolver)
    : taskFactory_(application), serviceResolver_(resolver) {
  for (const auto& module : application->Host().FindAll<IModule>()) {
    const IModule& found = *module;
    const std::string name = ClassName(found);
    if (Find(typeid(found))) throw std::invalid_argument("two modules of the class " + name);
    entries_.push_back(std::make_unique<Entry>(module, &typeid(found), name));
  }
}

ModuleContainer::Entry* ModuleContainer::Find(const std::type_info& type) const {
  const auto found = std::ranges::find_if(entries_, [&](const auto& entry) { return *entry->type == type; });
  return found == entries_.end() ? nullptr : found->get();
}

std::vector<ModuleContainer::Entry*> ModuleContainer::AvailableIn(std::int32_t fromStage,
                                                                  std::int32_t toStage) const {
  std::vector<Entry*> found;
  for (const auto& entry : entries_) {
    if (entry->state != State::Available || !entry->module) continue;
    const std::int32_t stage = entry->module->Stage();
    if (stage >= fromStage && stage <= toStage) found.push_back(entry.get());
  }
  return found;
}

// From here on nobody else can begin the module. None when it gives no initialiser; it has then failed.
std::shared_ptr<ITask> ModuleContainer::Take(Entry& entry) {
  entry.state = State::Initialising;
  std::shared_ptr<ITask> initialiser;
  try {
    initialiser = entry.module->GetInitializer(this);
  } catch (...) {
    ApplicationLog::Error("{0}: {1}", entry.name, CaughtError::Now().message);
  }
  if (!initialiser) Finish(entry, TaskEnding::Cancelled);
  return initialiser;
}

TaskEnding ModuleContainer::Handle(Entry& entry, ITask& initialiser) {
  TaskEnding ending = TaskEnding::Exception;
  try {
    ending = initialiser.Handle();
  } catch (...) {
    ApplicationLog::Error("{0}: {1}", entry.name, CaughtError::Now().message);
  }
  return ending;
}

void ModuleContainer::Finish(Entry& entry, TaskEnding ending) {
  entry.state = IsOk(ending) ? State::Initialised : State::Failed;
  if (IsOk(ending)) initialised_.push_back(&entry);
  entry.ended.Raise(ending, IsOk(ending) ? entry.module : nullptr);
  if (IsOk(ending) && isStarted_) StartModule(entry);
}

void ModuleContainer::Init(std::int32_t fromStage, std::int32_t toStage) {
  ApplicationLog::Debug("requested blocking initialization of modules stages {0} to {1}", fromStage, toStage);
  for (Entry* entry : AvailableIn(fromStage, toStage)) {
    ApplicationLog::Debug("located module {0}", entry->name);
    // One before it may have asked for it.
    if (entry->state != State::Available) continue;
    const auto initialiser = Take(*entry);
    if (!initialiser) {
      ApplicationLog::Error("failed to retrieve initializer for module {0}", entry->name);
      continue;
    }
    const TaskEnding ending = Handle(*entry, *initialiser);
    if (IsOk(ending)) {
      ApplicationLog::Debug("successfully initialized module {0}", entry->name);
    } else {
      ApplicationLog::Debug("failed to initalize module {0}: {1}", entry->name, EnumName(ending));
    }
    Finish(*entry, ending);
  }
}

void ModuleContainer::Init(std::int32_t fromStage, std::int32_t toStage, Callback<> handler) {
  ApplicationLog::Debug(
      "requesgted non blocking initialization of modules stages {0} to {1}; total available: {2}", fromStage,
      toStage, std::ranges::count(entries_, State::Available, &Entry::state));
  std::vector<std::shared_ptr<ITask>> initialisers;
  const auto remaining = std::make_shared<int>(0);
  for (Entry* entry : AvailableIn(fromStage, toStage)) {
    if (entry->state != State::Available) continue;
    const auto initialiser = Take(*entry);
    if (!initialiser) {
      ApplicationLog::Error("failed to retrieve initializer for module {0}", entry->name);
      continue;
    }
    ApplicationLog::Debug("located module {0} - starting init", entry->name);
    ++*remaining;
    initialiser->Done().Add([self = Ref<ModuleContainer>(this), entry, remaining](TaskEnding ending) {
      if (!self) return;
      ApplicationLog::Debug(IsOk(ending) ? "successfully done with module {0} ({1}); {2} modules remaining"
                                         : "failed with module {0} ({1}); {2} modules remaining",
                            entry->name, EnumName(ending), --*remaining);
      self->Finish(*entry, ending);
    });
    initialisers.push_back(initialiser);
  }
  taskFactory_->Parallelize(std::move(initialisers))->Start([handler](TaskEnding) { handler(); });
}

void ModuleContainer::Start() {
  if (isStarted_) {
    ApplicationLog::Warning("Start called twice!");
    return;
  }
  // A module that starts may ask for one that was not initialised yet, which then joins the end of the list.
  for (std::size_t i = 0; i < initialised_.size(); ++i) StartModule(*initialised_[i]);
  isStarted_ = true;
}

void ModuleContainer::StartModule(Entry& entry) {
  ApplicationLog::Debug("starting module {0}", entry.name);
  try {
    entry.module->StartModule();
  } catch (...) {
    ApplicationLog::Error("failed to initialize module {0}:{1}", entry.name, CaughtError::Now().message);
  }
}

void ModuleContainer::Stop() {
  if (!isStarted_ || isStopped_) {
    ApplicationLog::Warning(isStarted_ ? "Stop called twice!" : "Stop called before Start!");
    return;
  }
  isStopped_ = true;
  for (const Entry* entry : initialised_) {
    ApplicationLog::Debug("stopping and terminating module {0}", entry->name);
    if (!entry->module) continue;
    entry->module->StopModule();
    entry->module->Terminate();
  }
}

std::vector<Ref<IModule>> ModuleContainer::Modules() const {
  std::vector<Ref<IModule>> modules;
  for (const Entry* entry : initialised_) modules.push_back(entry->module);
  return modules;
}

Ref<IModule> ModuleContainer::Get(const std::type_info& type) {
  Entry* entry = Find(type);
  if (!entry || entry->state == State::Failed) return nullptr;
  if (entry->state == State::Initialised) return entry->module;
  if (entry->state == State::Initialising) {
    ApplicationLog::Error("module {0} is initializing and cannot be retrieved at the moment", entry->name);
    return nullptr;
  }
  const auto initialiser = Take(*entry);
  if (!initialiser) {
    ApplicationLog::Debug("unable to retrieve initializer for module {0} failed", entry->name);
    return nullptr;
  }
  const TaskEnding ending = Handle(*entry, *initialiser);
  ApplicationLog::Debug(
      IsOk(ending) ? "successfully initialized module {0}" : "failed to initialize module {0}", entry->name);
  Finish(*entry, ending);
  return IsOk(ending) ? entry->module : nullptr;
}

void ModuleContainer::Get(const std::type_info& type, Handler handler) {
  Entry* entry = Find(type);
  if (!entry || entry->state == State::Failed) return handler(TaskEnding::Cancelled, nullptr);
  if (entry->state == State::Initialised) return handler(TaskEnding::Done, entry->module);
  entry->ended.Add(handler);
  if (entry->state == State::Initialising) return;
  const auto initialiser = Take(*entry);
  if (!initialiser) {
    ApplicationLog::Debug("unable to retrieve initializer for module {0} failed", entry->name);
    return;
  }
  initialiser->Start([self = Ref<ModuleContainer>(this), entry](TaskEnding ending) {
    if (!self) return;
    ApplicationLog::Debug(
        IsOk(ending) ? "successfully initialized module {0}" : "failed to initialize module {0}",
        entry->name);
    self->Finish(*entry, ending);
  });
}

}  // namespace Orvane
