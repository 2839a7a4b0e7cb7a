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
  ActivateNow(contract);
  const Service* service = Find(contract);
  return service ? service->provider : nullptr;
}

void ServiceResolver::Get(const ContractType& contract, Handler handler) {
  if (const auto provider = Fetch(contract)) return handler(provider);
  CoreLogger::LogDebug(loggerModule_,
                       Format("adding service {0}, now looking for provider...", contract.name));
  const auto task =
      taskFactory_->FromEnumerableAction([self = Ref<ServiceResolver>(this), contract = &contract] {
        return self->ActivateOverFrames(contract);
      });
  task->Start([self = Ref<ServiceResolver>(this), contract = &contract, handler](TaskEnding) {
    const Service* service = self ? self->Find(*contract) : nullptr;
    handler(service ? service->provider : nullptr);
  });
}

// ---- Activating

ServiceResolver::Search::Search(const ServiceResolver& resolver, const ContractType& contract)
    : contract(contract) {
  for (const auto& entry : resolver.entries_) {
    const bool isFree = entry->state == State::Dormant || entry->state == State::Initialising;
    if (isFree && entry->provider && contract.isKeptBy(*entry->provider)) candidates.push_back(entry);
  }
  std::ranges::stable_sort(candidates, {}, &Entry::priority);
}

std::shared_ptr<ServiceResolver::Entry> ServiceResolver::Next(Search& search) {
  if (const Service* service = Find(search.contract); service && service->provider) return nullptr;
  for (; search.candidate < search.candidates.size(); ++search.candidate) {
    const auto& entry = search.candidates[search.candidate];
    if (entry->state == State::Failed || !entry->provider) continue;
    if (entry->state != State::Active) return entry;
    Choose(search.contract, entry->provider);
    return nullptr;
  }
  while (search.factory < factories_.size()) {
    const Factory& factory = factories_[search.factory++];
    if (!std::ranges::count(factory.contracts, &search.contract)) continue;
    const auto product = TryGet(loggerModule_, factory.make);
    if (!product) continue;
    const auto entry = std::make_shared<Entry>(product);
    entry->product = product;
    return entry;
  }
  return nullptr;
}

// An entry while it is being initialised. When its initialiser throws, or is never heard of again, it has
// failed.
struct ServiceResolver::Turn {
  Turn(ServiceResolver& resolver, const std::shared_ptr<Entry>& entry)
      : entry(entry), initialiser(TryGet(resolver.loggerModule_, [&] {
          entry->state = State::Initialising;
          return entry->provider->GetInitializer(&resolver);
        })) {}
  ~Turn() { entry->state = outcome; }
  Turn(const Turn&) = delete;

  const std::shared_ptr<Entry> entry;
  const std::shared_ptr<ITask> initialiser;
  State outcome = State::Failed;
};

void ServiceResolver::ActivateNow(const ContractType& contract) {
  Search search(*this, contract);
  while (const auto entry = Next(search)) {
    // Who cannot wait gets none: a stand-in would take the provider's place.
    if (entry->state == State::Initialising) return;
    {
      Turn turn(*this, entry);
      if (turn.initialiser && IsOk(turn.initialiser->Handle())) turn.outcome = State::Active;
    }
    Take(contract, entry);
  }
}

Routine ServiceResolver::ActivateOverFrames(const ContractType* contract) {
  Search search(*this, *contract);
  while (const auto entry = Next(search)) {
    if (entry->state == State::Initialising) {
      // Asked for by somebody else, for this contract or another one.
      co_await NextFrame();
      continue;
    }
    {
      Turn turn(*this, entry);
      const auto ending = std::make_shared<std::optional<TaskEnding>>();
      if (turn.initialiser) turn.initialiser->Start([ending](TaskEnding value) { *ending = value; });
      while (turn.initialiser && !*ending) co_await NextFrame();
      if (*ending && IsOk(**ending)) turn.outcome = State::Active;
    }
    Take(*contract, entry);
  }
}

void ServiceResolver::Take(const ContractType& contract, const std::shared_ptr<Entry>& entry) {
  const bool isActive = entry->state == State::Active && entry->provider;
  const std::string name = entry->provider ? ClassName(*entry->provider) : "that is gone";
  const std::string_view failure = entry->product ? "failed to initalize provider for service {1}"
                                                  : "failed to initalize provider {0} for service {1}";
  CoreLogger::LogDebug(
      loggerModule_, Format(isActive ? "successfully iniialized provider {0} for service {1}" : failure, name,
                            contract.name));
  const Service* service = Find(contract);
  // Its initialiser may have brought another one.
  if (!isActive || (service && service->provider)) return;
  if (entry->product) entries_.push_back(entry);
  Choose(contract, entry->provider);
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
