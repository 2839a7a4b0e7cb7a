#include "scenes-ui/SceneInjectionBridge.h"

#include "scenes-ui/SceneController.h"

namespace Orvane {

void SceneInjectionBridge::OnStarted() {
  View::OnStarted();
  Host().Get<SceneController>()->SceneStarted().Add(this, &SceneInjectionBridge::Announce);
}

void SceneInjectionBridge::Announce() {
  startSceneSignal_->Dispatch(Host().Get<SceneController>()->SceneName());
}

}  // namespace Orvane
