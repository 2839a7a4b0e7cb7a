#include "kernel/Module.h"

#include "engine/core/Members.h"
#include "kernel/ModuleContainer.h"

namespace Orvane {

std::shared_ptr<ITask> Module::GetInitializer(const Ref<IModuleContainer>& container) {
  moduleContainer_ = container;
  serviceResolver_ = container->ServiceResolver();
  return FromEnumerableAction([self = Ref<Module>(this)] { return self->ModuleInitializer(); });
}

void Module::Members(MemberList& list) {
  TaskFactory::Members(list);
  list("loadingStage", loadingStage);
}

}  // namespace Orvane
