// The scene manager of an application that brings none of its own: it hands each switch straight to the
// engine, without transitions. It tells when a load is requested and started, and nothing after that.
#pragma once

#include "kernel/ISceneManager.h"

namespace Orvane {

class EngineSceneManager : public NullService, public ISceneManager {
 public:
  bool asyncLoading = true;

  using ISceneManager::SwitchScene;
  void SwitchScene(std::string name, std::vector<std::shared_ptr<IEnumerableAction>> preloadActions) override;

  // Loads beside the present scene and holds the new one back, so that the task ends only by its time-out.
  std::shared_ptr<ITask> GetAdditiveLoader(const std::string& sceneName,
                                           const Ref<SceneTransition>& sceneTransition,
                                           const std::vector<Ref<SceneObject>>& removals) override;
  // Takes none.
  void QueueLoadAction(const std::shared_ptr<ITask>& /*task*/) {}
  const std::vector<std::shared_ptr<ITask>>& LoadActions() const override { return loadActions_; }
  std::optional<std::string> PendingLoad() const override { return std::nullopt; }

 private:
  Routine Switch(std::string name, std::vector<std::shared_ptr<IEnumerableAction>> preloadActions);

  std::vector<std::shared_ptr<ITask>> loadActions_;  // always empty
};

}  // namespace Orvane
