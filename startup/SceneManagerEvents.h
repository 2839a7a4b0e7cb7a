#pragma once

#include <memory>
#include <string>

#include "engine/core/Log.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Template.h"
#include "kernel/LifeSignals.h"
#include "publishing/ICrashTools.h"

namespace Orvane {

// Turns what the application and the scene manager tell into signals.
class SceneManagerEvents : public Injectable {
 public:
  void OnInjected() override { Init(); }

 private:
  void Init();
  void OnLevelLoaded(int index);
  void OnFirstSceneLoaded(std::string sceneName);

  Inject<SceneLoadedSignal> sceneLoadedSignal_{this};
  Inject<FirstSceneLoadedSignal> firstSceneLoadedSignal_{this};
  Inject<GamePausedSignal> gamePausedSignal_{this};
  Inject<GameQuitSignal> gameQuitSignal_{this};
  Inject<ICrashTools> crashTools_{this};
  Inject<Logger> logger_{this};

  std::shared_ptr<Template> crashToolsTemplate_;  // one for each scene
};

}  // namespace Orvane
