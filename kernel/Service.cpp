#include "kernel/Service.h"

#include "kernel/ServiceResolver.h"

namespace Orvane {

std::shared_ptr<ITask> BehaviourService::GetInitializer(const Ref<IServiceResolver>& resolver) {
  taskFactory_ = resolver->TaskFactory();
  return taskFactory_->FromEnumerableAction(
      [self = Ref<BehaviourService>(this), resolver] { return self->InitService(resolver); });
}

Routine BehaviourService::InitService(Ref<IServiceResolver> /*resolver*/) {
  return EnumerableAction::NullAction();
}

std::shared_ptr<ITask> NullService::GetInitializer(const Ref<IServiceResolver>& resolver) {
  return resolver->TaskFactory()->FromEnumerableAction(EnumerableAction::Null());
}

}  // namespace Orvane
