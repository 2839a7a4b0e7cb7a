#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/ControllerTask.h"
#include "scenes-ui/SceneManager.h"

namespace Orvane {

class SceneController;

class ISceneLoaderTask {
 public:
  virtual ~ISceneLoaderTask() = default;
  virtual const std::string& SceneName() const = 0;
};

// One switch of the SceneManager. It waits for the switch that was asked for before it. Once started, it
// cannot be cancelled.
class SceneLoaderTask : public ControllerTask, public ISceneLoaderTask {
 public:
  SceneLoaderTask(const Ref<SceneManager>& sceneManager, std::string sceneName,
                  const Ref<SceneTransition>& sceneTransition,
                  std::vector<std::shared_ptr<IEnumerableAction>> preloadActions);

  const std::string& SceneName() const override { return sceneName_; }
  // The load is asked for.
  Event<>& SceneLoadStarted() { return sceneLoadStarted_; }

  using ControllerTask::Cancel;
  void Cancel() override;

 protected:
  Routine Controller() override;
  void InvokeDone(TaskEnding ending) override;

 private:
  Routine CloseScene();
  Routine Load();
  void InjectTransition(SceneController& controller);
  void OnLevelLoaded(int index);

  Ref<SceneManager> sceneManager_;
  std::string sceneName_;
  Ref<SceneTransition> sceneTransition_;
  Ref<SceneObject> injected_;  // the copy that plays, until the load is asked for
  std::vector<std::shared_ptr<IEnumerableAction>> preloadActions_;
  Event<> sceneLoadStarted_;
  double levelLoadStart_ = -1;
  int levelLoadStartFrame_ = -1;
};

}  // namespace Orvane
