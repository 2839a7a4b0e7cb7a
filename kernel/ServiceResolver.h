// Finds the provider of each service contract. In this order: providers in use, providers that were handed
// in, factories of stand-ins.
//
// A provider is in use once its initialiser has ended well. One that was handed in and failed is not tried
// again. The provider of a contract never changes.
#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/TypeTag.h"
#include "kernel/Service.h"

namespace Orvane {

template <class T>
concept ServiceContract = std::derived_from<T, IService>;

// A contract at run time.
struct ContractType {
  std::string_view name;
  bool (*isKeptBy)(const IService& provider);

  template <ServiceContract T>
  static const ContractType& Of() {
    static const ContractType type{kTypeTag<T>.Name(), [](const IService& provider) {
                                     return dynamic_cast<const T*>(&provider) != nullptr;
                                   }};
    return type;
  }
};

class IServiceResolver {
 public:
  virtual ~IServiceResolver() = default;

  // None when nobody provides it, and while its provider is being initialised over frames. Runs initialisers
  // within this call; what they throw comes out here.
  template <ServiceContract T>
  Ref<T> Get() {
    return Get(ContractType::Of<T>()).template As<T>();
  }
  // The same over some frames: Done and the provider, or Cancelled and none.
  template <ServiceContract T>
  void Get(Callback<TaskEnding, Ref<T>> handler) {
    Get(ContractType::Of<T>(), [handler](const Ref<IService>& provider) {
      handler(provider ? TaskEnding::Done : TaskEnding::Cancelled, provider.template As<T>());
    });
  }

  virtual std::vector<Ref<IService>> ActiveProviders() const = 0;
  // Those that are not in use first.
  virtual std::vector<Ref<IService>> Providers() const = 0;
  virtual Ref<ITaskFactory> TaskFactory() const = 0;

 protected:
  using Handler = Callback<Ref<IService>>;
  virtual Ref<IService> Get(const ContractType& contract) = 0;
  virtual void Get(const ContractType& contract, Handler handler) = 0;
};

class ServiceResolver : public Object, public IServiceResolver {
 public:
  using ProviderFactory = std::function<std::shared_ptr<IService>()>;

  ServiceResolver(const Ref<ITaskFactory>& taskFactory, int loggerModule)
      : taskFactory_(taskFactory), loggerModule_(loggerModule) {}

  // What it is expected to provide. Other contracts can be asked for too, which is worth a line in the log.
  template <ServiceContract T>
  void AddService() {
    AddService(ContractType::Of<T>());
  }
  // How many were new.
  template <ServiceContract... T>
  int AddServices() {
    return (0 + ... + static_cast<int>(Expect(ContractType::Of<T>())));
  }

  // A provider to be made when there is no other. The resolver owns it.
  template <std::derived_from<IService> Provider, ServiceContract... Contracts>
  requires(std::derived_from<Provider, Contracts>&&...) void AddProvider(ProviderFactory factory) {
    AddFactory({&kTypeTag<Provider>, {&ContractType::Of<Contracts>()...}, std::move(factory)});
  }
  // Lower priorities are tried first.
  void AddProvider(const Ref<IService>& provider, std::int32_t priority);
  // How many were new.
  int AddProviders(const std::vector<Ref<IService>>& providers);

  // There is nothing to prepare: providers begin when they are asked for.
  bool Init() { return true; }

  using IServiceResolver::Get;
  // Looks for a provider of each contract that has none yet.
  void StartProviders();

  std::vector<Ref<IService>> ActiveProviders() const override;
  std::vector<Ref<IService>> Providers() const override;
  Ref<ITaskFactory> TaskFactory() const override { return taskFactory_; }

 protected:
  Ref<IService> Get(const ContractType& contract) override;
  void Get(const ContractType& contract, Handler handler) override;

 private:
  enum class State { Dormant, Initialising, Active, Failed };

  struct Entry {
    Ref<IService> provider;
    std::int32_t priority = 0;
    State state = State::Dormant;
    std::shared_ptr<IService> product = nullptr;  // owned here when a factory made it
  };
  struct Factory {
    const TypeTag* type;
    std::vector<const ContractType*> contracts;
    ProviderFactory make;
  };
  struct Service {
    const ContractType* contract;
    Ref<IService> provider;
  };

  void AddService(const ContractType& contract);
  bool Expect(const ContractType& contract);
  void AddFactory(Factory factory);
  bool Knows(const Ref<IService>& provider) const;
  std::vector<Ref<IService>> InState(State state) const;

  Service* Find(const ContractType& contract);
  Ref<IService> Fetch(const ContractType& contract);
  void Choose(const ContractType& contract, const Ref<IService>& provider);

  // Who may provide a contract, from the first to the last.
  struct Search {
    Search(const ServiceResolver& resolver, const ContractType& contract);
    const ContractType& contract;
    std::vector<std::shared_ptr<Entry>> candidates;
    std::size_t candidate = 0, factory = 0;  // whose turn it is
  };
  struct Turn;

  // The next one to initialise, or to wait for; none once the contract has a provider, or nobody is left.
  std::shared_ptr<Entry> Next(Search& search);
  // Both try one after another until the contract has a provider.
  void ActivateNow(const ContractType& contract);
  Routine ActivateOverFrames(const ContractType* contract);
  // Makes it the contract's provider if its initialiser has ended well.
  void Take(const ContractType& contract, const std::shared_ptr<Entry>& entry);

  Ref<ITaskFactory> taskFactory_;
  int loggerModule_;
  std::vector<Service> services_;
  std::vector<std::shared_ptr<Entry>> entries_;
  std::vector<Factory> factories_;
};

}  // namespace Orvane
