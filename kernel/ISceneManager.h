// Switches scenes. The application has one, and it opens the first scene of the game.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "kernel/Service.h"

namespace Orvane {

class SceneTransition;

class ISceneManager : public virtual IService {
 public:
  // The actions run one after another before the new scene is loaded.
  virtual void SwitchScene(std::string name,
                           std::vector<std::shared_ptr<IEnumerableAction>> preloadActions) = 0;
  void SwitchScene(std::string name) { SwitchScene(std::move(name), {}); }

  // All events carry a scene's name. Which of them come depends on the manager.
  Event<std::string>& SceneRequested() { return sceneRequested_; }
  Event<std::string>& SceneLoadStarted() { return sceneLoadStarted_; }
  Event<std::string>& SceneLoaded() { return sceneLoaded_; }
  Event<std::string>& TransitionOutStarted() { return transitionOutStarted_; }
  Event<std::string>& TransitionOutEnded() { return transitionOutEnded_; }
  Event<std::string>& TransitionInStarted() { return transitionInStarted_; }
  Event<std::string>& TransitionInEnded() { return transitionInEnded_; }

  // A task that brings the scene in, not yet started.
  virtual std::shared_ptr<ITask> GetAdditiveLoader(const std::string& sceneName,
                                                   const Ref<SceneTransition>& sceneTransition,
                                                   const std::vector<Ref<SceneObject>>& removals) = 0;
  virtual const std::vector<std::shared_ptr<ITask>>& LoadActions() const = 0;
  // The scene of the switch that is under way.
  virtual std::optional<std::string> PendingLoad() const = 0;

 private:
  Event<std::string> sceneRequested_, sceneLoadStarted_, sceneLoaded_;
  Event<std::string> transitionOutStarted_, transitionOutEnded_, transitionInStarted_, transitionInEnded_;
};

}  // namespace Orvane
