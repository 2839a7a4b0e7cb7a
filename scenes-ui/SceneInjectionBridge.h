#pragma once

#include "engine/injection/View.h"
#include "kernel/LifeSignals.h"

namespace Orvane {

// Tells the game that the scene of the controller beside it has started.
class SceneInjectionBridge : public View {
 public:
  void OnStarted() override;

 private:
  void Announce();

  Inject<StartSceneSignal> startSceneSignal_{this};
};

}  // namespace Orvane
