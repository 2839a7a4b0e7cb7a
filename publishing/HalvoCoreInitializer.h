#pragma once

#include <string>

#include "engine/injection/Inject.h"
#include "kernel/HalvoCore.h"
#include "kernel/LifeSignals.h"
#include "publishing/HalvoAppLifeCycle.h"
#include "publishing/PublishingSignals.h"

namespace Orvane {

// Starts the publisher's side. The game does not wait until that is ready: each time it is, a session starts.
class HalvoCoreInitializer : public Injectable, public IHalvoCoreInitializer {
 public:
  Promise<> Init() override;

 private:
  void OnFirstSceneLoaded(std::string /*scene*/) { firstSceneLoaded_ = true; }
  void OnHalvoReady();
  void OnHalvoResumed(AppLifeCycleResumeState state);

  Inject<HalvoSessionStartSignal> halvoSessionStartSignal_{this};
  Inject<HalvoRestartAppSignal> halvoRestartAppSignal_{this};
  Inject<FirstSceneLoadedSignal> firstSceneLoadedSignal_{this};

  Promise<> initializedPromise_;
  bool firstSceneLoaded_ = false;
};

class HalvoCoreServices : public Object, public IHalvoCoreServices {
 public:
  bool OnBackPressed() override;
};

}  // namespace Orvane
