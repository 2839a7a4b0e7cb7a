#include "kernel/EngineSceneManager.h"

#include "engine/core/Format.h"
#include "engine/scene/Scenes.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameApplication.h"

namespace Orvane {

void EngineSceneManager::SwitchScene(std::string name,
                                     std::vector<std::shared_ptr<IEnumerableAction>> preloadActions) {
  // The scene that asks will be gone before the switch is done.
  GameApplication::Instance()->CoroutineFactory()->StartCoroutine(
      Switch(std::move(name), std::move(preloadActions)));
}

Routine EngineSceneManager::Switch(std::string name,
                                   std::vector<std::shared_ptr<IEnumerableAction>> preloadActions) {
  SceneRequested().Raise(name);
  for (const auto& action : preloadActions) {
    // Stepped by hand: what fails here ends the switch.
    Routine preload = action->Run();
    while (preload.Step()) {
      if (asyncLoading) co_await preload.Current();
    }
  }
  CoreLogger::LogNotice(ClassName(*this), Format("switching to scene {0}", name));
  if (asyncLoading) {
    SceneLoadStarted().Raise(name);
    co_await Scenes::LoadAsync(name);
  } else {
    Scenes::Load(name);
    SceneLoadStarted().Raise(name);
  }
}

std::shared_ptr<ITask> EngineSceneManager::GetAdditiveLoader(
    const std::string& sceneName, const Ref<SceneTransition>& /*sceneTransition*/,
    const std::vector<Ref<SceneObject>>& /*removals*/) {
  const auto task =
      ITaskFactory::Default()->FromAsyncOperation(Scenes::LoadAsync(sceneName, Scenes::Mode::Held));
  task->SetName(Format("load scene {0}", sceneName));
  return task;
}

}  // namespace Orvane
