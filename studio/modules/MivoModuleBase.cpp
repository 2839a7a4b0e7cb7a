/*
 * Takes a module through four phases on the way in and through the same four backwards on the way
 * out. Each binding is noted in bound_ with its phase and a way to undo it, and Clean() works
 * through that list from its end.
 */
#include "studio/modules/MivoModuleBase.h"

#include "engine/core/Guard.h"

namespace Tamsel {

// A step that throws must not leave a module that nobody can remove.
void MivoModuleBase::Init(const std::string& moduleId) {
  id_ = moduleId;
  Host().SetName("Module_" + ClassName(*this) + (id_.empty() ? "" : "_" + id_));
  const auto run = [this](Phase phase, void (MivoModuleBase::*init)(), void (MivoModuleBase::*stuff)()) {
    // Set before the steps run, because Remember() stamps it on what they bind. It stays at
    // SubModules after Init(), so later bindings are undone first.
    phase_ = phase;
    Guard(this, [&] { (this->*init)(); });
    Guard(this, [&] { (this->*stuff)(); });
  };
  run(Phase::Signals, &MivoModuleBase::InitSignals, &MivoModuleBase::StuffSignals);
  run(Phase::Datas, &MivoModuleBase::InitDatas, &MivoModuleBase::StuffDatas);
  run(Phase::Objects, &MivoModuleBase::InitObjects, &MivoModuleBase::StuffObjects);
  run(Phase::SubModules, &MivoModuleBase::InitSubModules, &MivoModuleBase::StuffSubModules);
}

void MivoModuleBase::Clean() {
  const auto run = [this](Phase phase, void (MivoModuleBase::*clean)()) {
    // The module's own cleaning comes before the undoing, while the bindings of its phase still
    // exist.
    Guard(this, [&] { (this->*clean)(); });
    while (!bound_.empty() && bound_.back().phase == phase) {
      const Bound last = std::move(bound_.back());
      bound_.pop_back();
      Guard(this, last.undo);
    }
  };
  run(Phase::SubModules, &MivoModuleBase::CleanSubModules);
  run(Phase::Objects, &MivoModuleBase::CleanObjects);
  run(Phase::Datas, &MivoModuleBase::CleanDatas);
  run(Phase::Signals, &MivoModuleBase::CleanSignals);
}

void MivoModuleBase::Remember(const TypeTag& type, void (*unbind)(const BindingName&)) {
  bound_.push_back({phase_, &type, [unbind, id = id_] { unbind(id); }, id_});
}

void MivoModuleBase::Forget(const TypeTag& type, const std::string& id) {
  // Commands have no type and so are never matched here.
  std::erase_if(bound_, [&](const Bound& bound) { return bound.type == &type && bound.id == id; });
}

MivoModuleContainer& MivoModuleBase::Container() const {
  return *Host().FindAbove<MivoModuleContainer>();
}

}  // namespace Tamsel
