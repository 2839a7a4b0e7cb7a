// Switches scenes, one after another in the order of the requests. The scene that goes runs its exits first,
// with a transition among them that plays across the load.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "engine/scene/Template.h"
#include "kernel/ISceneManager.h"

namespace Orvane {

class SceneLoaderTask;

class SceneManager : public BehaviourService, public ISceneManager {
 public:
  // For switches that name none. None: without a transition.
  std::shared_ptr<Template> defaultSceneTransition;
  // The scenes for which requested names stand. Other names stand for themselves.
  TextMap<std::string> sceneMapping;
  // How long the exits may take, in real seconds. Then the scene is closed all the same.
  float sceneUnloadTimeout = 5;
  bool asyncLoading = false;
  // Off: the actions before a load run to their ends at once.
  bool asyncPreloading = true;

  using ISceneManager::SwitchScene;
  void SwitchScene(std::string name, std::vector<std::shared_ptr<IEnumerableAction>> preloadActions) override;

  // The task of one switch, not yet started. SceneLoaded comes at its end.
  std::shared_ptr<SceneLoaderTask> GetLoader(const std::string& sceneName,
                                             const Ref<SceneTransition>& sceneTransition,
                                             std::vector<std::shared_ptr<IEnumerableAction>> preloadActions);
  // Loading beside the present scene is not supported: the task replaces it, and its end is not announced.
  std::shared_ptr<ITask> GetAdditiveLoader(const std::string& sceneName,
                                           const Ref<SceneTransition>& sceneTransition,
                                           const std::vector<Ref<SceneObject>>& removals) override;

  // Only keeps the task.
  void QueueLoadAction(std::shared_ptr<ITask> task) { loadActions_.push_back(std::move(task)); }
  const std::vector<std::shared_ptr<ITask>>& LoadActions() const override { return loadActions_; }
  std::optional<std::string> PendingLoad() const override;
  // The switch that was started last and has not ended.
  const std::shared_ptr<SceneLoaderTask>& PendingLoadTask() const { return pendingLoad_; }
  void SetPendingLoadTask(std::shared_ptr<SceneLoaderTask> task) { pendingLoad_ = std::move(task); }

  // Run the actions one after another: over frames, and to their ends at once. They throw what an action
  // throws.
  static Routine PreloadActions(std::vector<std::shared_ptr<IEnumerableAction>> actions);
  static void HandlePreloadActions(const std::vector<std::shared_ptr<IEnumerableAction>>& actions);

  // Tells about a transition with the events of this manager, until the transition has ended.
  void HookTransition(const Ref<SceneTransition>& transition);
  void UnhookTransition(const Ref<SceneTransition>& transition);

  void Members(MemberList& list) override;

 private:
  Ref<SceneTransition> TransitionOr(const Ref<SceneTransition>& sceneTransition) const;
  void OnStartTransitionOut(Ref<SceneTransition> transition);
  void OnStartTransitionIn(Ref<SceneTransition> transition);
  void OnEndTransitionOut(Ref<SceneTransition> transition);
  void OnEndTransitionIn(Ref<SceneTransition> transition);

  std::shared_ptr<SceneLoaderTask> pendingLoad_;
  std::vector<std::shared_ptr<ITask>> loadActions_;
};

}  // namespace Orvane
