#pragma once

#include <memory>
#include <string>

#include "engine/core/Log.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Template.h"
#include "kernel/ICrashTools.h"
#include "kernel/LifeSignals.h"

namespace Orvane {

// Turns what the application and the scene manager tell into signals.
class SceneManagerEvents : public Injectable {
 public:
  void OnInjected() override { Init(); }

 private:
  void Init();
  void OnLevelLoaded(int index);
  void OnFirstSceneLoaded(std::string sceneName);

  Inject<SceneLoadedSignal> sceneLoadedSignal{this};
  Inject<FirstSceneLoadedSignal> firstSceneLoadedSignal{this};
  Inject<GamePausedSignal> gamePausedSignal{this};
  Inject<GameQuitSignal> gameQuitSignal{this};
  Inject<ICrashTools> crashTools{this};
  Inject<Logger> logger{this};

  std::shared_ptr<Template> crashToolsTemplate_;  // one for each scene
};

}  // namespace Orvane
