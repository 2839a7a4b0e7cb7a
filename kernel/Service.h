// Services: what the application offers to all of the game, each behind a contract of its own, such as
// ISceneManager. A contract derives from IService virtually, so that one provider may keep several:
//
//   class GeneralDialogService : public BehaviourService, public IGeneralDialogService { ... };
//
// Who needs a service asks the application or its resolver, and remembers it as a Ref to the contract.
#pragma once

#include <memory>

#include "foundation/TaskFactory.h"

namespace Orvane {

class IServiceResolver;

// Every provider is an engine object.
class IService {
 public:
  virtual ~IService() = default;
  // The provider is used once this task has ended well, and never if it has not or if there is none.
  virtual std::shared_ptr<ITask> GetInitializer(const Ref<IServiceResolver>& resolver) = 0;
};

// The base of providers that are components. Those on or below the application's object are found by
// themselves.
class BehaviourService : public Component, public virtual IService {
 public:
  std::shared_ptr<ITask> GetInitializer(const Ref<IServiceResolver>& resolver) override;

 protected:
  virtual Routine InitService(Ref<IServiceResolver> resolver);

  // The resolver's, from GetInitializer on.
  Ref<ITaskFactory> taskFactory_;
};

// The base of providers that stand in where there is no real one, so that callers need not ask.
class NullService : public Object, public virtual IService {
 public:
  std::shared_ptr<ITask> GetInitializer(const Ref<IServiceResolver>& resolver) override;
};

}  // namespace Orvane
