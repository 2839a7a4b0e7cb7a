#include "kernel/InjectionReadyModule.h"

#include "engine/scene/SceneObject.h"
#include "kernel/IGameApplication.h"

namespace Orvane {

void InjectionReadyModule::StartModule() {
  Host().FindAbove<IGameApplication>()->SetInjectionServicesInitDone(true);
}

}  // namespace Orvane
