#include "kernel/ServiceResolver.h"

#include <algorithm>
#include <exception>

#include "engine/core/Format.h"
#include "foundation/CaughtError.h"
#include "foundation/CoreLogger.h"

namespace Orvane {
namespace {

// What throws gives none, and the next provider has its turn.
template <class Function>
auto TryGet(int loggerModule, Function&& function) -> decltype(function()) {
  try {
    return function();
  } catch (...) {
    CoreLogger::LogError(loggerModule, CaughtError::Now().message);
    return nullptr;
  }
}

}  // namespace

void ServiceResolver::AddService(const ContractType& contract) {
  if (Expect(contract)) return;
  CoreLogger::LogDebug(loggerModule_, Format("service {0} already handled by this container", contract.name));
}

bool ServiceResolver::Expect(const ContractType& contract) {
  if (Find(contract)) return false;
  services_.push_back({&contract, nullptr});
  return true;
}

void ServiceResolver::AddFactory(Factory factory) {
  const auto same = std::ranges::find(factories_, factory.type, &Factory::type);
  if (same == factories_.end()) {
    factories_.push_back(std::move(factory));
  } else {
    *same = std::move(factory);
  }
}

void ServiceResolver::AddProvider(const Ref<IService>& provider, std::int32_t priority) {
  if (Knows(provider)) {
    CoreLogger::LogDebug(loggerModule_,
                         Format("provider {0} already handled by this container", ClassName(*provider)));
    return;
  }
  entries_.push_back(std::make_shared<Entry>(provider, priority));
}

int ServiceResolver::AddProviders(const std::vector<Ref<IService>>& providers) {
  int added = 0;
  for (const auto& provider : providers) {
    if (Knows(provider)) continue;
    entries_.push_back(std::make_shared<Entry>(provider));
    ++added;
  }
  return added;
}

bool ServiceResolver::Knows(const Ref<IService>& provider) const {
  return std::ranges::any_of(entries_, [&](const auto& entry) { return entry->provider == provider; });
}

std::vector<Ref<IService>> ServiceResolver::InState(State state) const {
  std::vector<Ref<IService>> found;
  for (const auto& entry : entries_) {
    if (entry->state == state && entry->provider) found.push_back(entry->provider);
  }
  return found;
}

std::vector<Ref<IService>> ServiceResolver::ActiveProviders() const {
  return InState(State::Active);
}

std::vector<Ref<IService>> ServiceResolver::Providers() const {
  auto all = InState(State::Dormant);
  for (const auto& provider : ActiveProviders()) all.push_back(provider);
  return all;
}

ServiceResolver::Service* ServiceResolver::Find(const ContractType& contract) {
  const auto found = std::ranges::find(services_, &contract, &Service::contract);
  return found == services_.end() ? nullptr : &*found;
}

// None when a provider must be activated first.
Ref<IService> ServiceResolver::Fetch(const ContractType& contract) {
  const Service* service = Find(contract);
  if (!service) {
    CoreLogger::LogNotice(loggerModule_,
                          Format("requested service {0} is not known to this container!", contract.name));
    return nullptr;
  }
  if (service->provider) return service->provider;
  for (const auto& provider : ActiveProviders()) {
    if (!contract.isKeptBy(*provider)) continue;
    CoreLogger::LogDebug(loggerModule_,
                         Format("adding service {0}, provided by {1}", contract.name, ClassName(*provider)));
    Choose(contract, provider);
    return provider;
  }
  return nullptr;
}

void ServiceResolver::Choose(const ContractType& contract, const Ref<IService>& provider) {
  Expect(contract);
  Find(contract)->provider = provider;
}

Ref<IService> ServiceResolver::Get(const ContractType& contract) {
  if (const auto provider = Fetch(contract)) return provider;
  CoreLogger::LogDebug(loggerModule_,
                       Format("adding service {0}, now looking for provider...", contract.name));
  Activate(&contract, true).Step();
  const Service* service = Find(contract);
  return service ? service->provider : nullptr;
}

void ServiceResolver::Get(const ContractType& contract, Handler handler) {
  if (const auto provider = Fetch(contract)) return handler(provider);
  CoreLogger::LogDebug(loggerModule_,
                       Format("adding service {0}, now looking for provider...", contract.name));
  const auto task = taskFactory_->FromEnumerableAction(
      [self = Ref<ServiceResolver>(this), contract = &contract] { return self->Activate(contract, false); });
  task->Start([self = Ref<ServiceResolver>(this), contract = &contract, handler](TaskEnding) {
    const Service* service = self ? self->Find(*contract) : nullptr;
    handler(service ? service->provider : nullptr);
  });
}

// Tries who may provide the contract until it has a provider. Blocking, it ends in its first step.
Routine ServiceResolver::Activate(const ContractType* contract, bool isBlocking) {
  std::vector<std::shared_ptr<Entry>> candidates;
  for (const auto& entry : entries_) {
    const bool isFree = entry->state == State::Dormant || entry->state == State::Initialising;
    if (isFree && entry->provider && contract->isKeptBy(*entry->provider)) candidates.push_back(entry);
  }
  std::ranges::stable_sort(candidates, {}, &Entry::priority);

  for (const auto& entry : candidates) {
    // Asked for by somebody else meanwhile, for this contract or another one.
    while (entry->state == State::Initialising) {
      // Who cannot wait gets none: a stand-in would take the provider's place.
      if (isBlocking) co_return;
      co_await NextFrame();
    }
    if (const Service* service = Find(*contract); service && service->provider) co_return;
    if (entry->state == State::Dormant) {
      const std::string name = ClassName(*entry->provider);
      co_await Initialise(entry, isBlocking);
      CoreLogger::LogDebug(loggerModule_, Format(entry->state == State::Active
                                                     ? "successfully iniialized provider {0} for service {1}"
                                                     : "failed to initalize provider {0} for service {1}",
                                                 name, contract->name));
    }
    if (entry->state == State::Active) co_return Choose(*contract, entry->provider);
  }

  for (std::size_t i = 0; i < factories_.size(); ++i) {
    if (!std::ranges::count(factories_[i].contracts, contract)) continue;
    const auto product = TryGet(loggerModule_, factories_[i].make);
    if (!product) continue;
    const auto entry = std::make_shared<Entry>(product);
    entry->product = product;
    co_await Initialise(entry, isBlocking);
    if (const Service* service = Find(*contract); service && service->provider) co_return;
    if (entry->state == State::Active) {
      CoreLogger::LogDebug(loggerModule_, Format("successfully iniialized provider {0} for service {1}",
                                                 ClassName(*product), contract->name));
      entries_.push_back(entry);
      co_return Choose(*contract, product);
    }
    CoreLogger::LogDebug(loggerModule_,
                         Format("failed to initalize provider for service {0}", contract->name));
  }
}

Routine ServiceResolver::Initialise(std::shared_ptr<Entry> entry, bool isBlocking) {
  // What throws has failed.
  struct Outcome {
    Entry& entry;
    State state = State::Failed;
    ~Outcome() { entry.state = state; }
  } outcome{*entry};

  entry->state = State::Initialising;
  const auto initialiser = TryGet(loggerModule_, [&] { return entry->provider->GetInitializer(this); });
  if (!initialiser) co_return;
  if (isBlocking) {
    if (IsOk(initialiser->Handle())) outcome.state = State::Active;
    co_return;
  }
  const auto ending = std::make_shared<std::optional<TaskEnding>>();
  initialiser->Start([ending](TaskEnding value) { *ending = value; });
  while (!*ending) co_await NextFrame();
  if (IsOk(**ending)) outcome.state = State::Active;
}

void ServiceResolver::StartProviders() {
  CoreLogger::LogDebug(loggerModule_, "resolver starting all providers...");
  const auto services = services_;
  for (const Service& service : services) {
    if (service.provider) continue;
    const auto provider = Get(*service.contract);
    if (!provider) continue;
    CoreLogger::LogDebug(loggerModule_, Format("resolver will now provide for service {0} with {1}",
                                               service.contract->name, ClassName(*provider)));
  }
}

}  // namespace Orvane
