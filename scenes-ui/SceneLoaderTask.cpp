#include "scenes-ui/SceneLoaderTask.h"

#include <stdexcept>

#include "engine/core/Format.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/AssetUtils.h"
#include "foundation/ModuleLog.h"
#include "kernel/GameApplication.h"
#include "scenes-ui/SceneController.h"
#include "scenes-ui/SceneTransition.h"

namespace Orvane {
SceneLoaderTask::SceneLoaderTask(const Ref<SceneManager>& sceneManager, std::string sceneName,
                                 const Ref<SceneTransition>& sceneTransition,
                                 std::vector<std::shared_ptr<IEnumerableAction>> preloadActions)
    : sceneManager_(sceneManager),
      sceneName_(std::move(sceneName)),
      sceneTransition_(sceneTransition),
      preloadActions_(std::move(preloadActions)) {
  SetName(Format("loading scene {0}", sceneName_));
  GameApplication::Instance()->ApplicationEvents()->LevelLoaded().Add(this, &SceneLoaderTask::OnLevelLoaded);
}

void SceneLoaderTask::Cancel() {
  SceneLog::Error("cancel requested on loading of scene {0}, but is not supported!", sceneName_);
}

Routine SceneLoaderTask::Controller() {
  const auto self = std::dynamic_pointer_cast<SceneLoaderTask>(shared_from_this());
  const auto pending = sceneManager_->PendingLoadTask();
  if (pending && pending->SceneName() == sceneName_) {
    SceneLog::Notice("{0}: pending request for the same scene ({1}); ending operation", Name(), sceneName_);
    co_return;
  }
  SceneLog::Debug("setting pending load to {0}", sceneName_);
  sceneManager_->SetPendingLoadTask(self);
  if (pending) {
    SceneLog::Notice("{0}: waiting on loader {1}...", Name(), pending->Name());
    while (!IsDone(pending->State())) co_await NextFrame();
    SceneLog::Notice("{0}: waiting on loader {1} done!", Name(), pending->Name());
  }
  co_await CloseScene();
  levelLoadStart_ = Time::Real();
  levelLoadStartFrame_ = Time::Frame();
  if (sceneManager_->asyncPreloading) {
    co_await SceneManager::PreloadActions(preloadActions_);
  } else {
    SceneManager::HandlePreloadActions(preloadActions_);
  }
  co_await Load();
}

Routine SceneLoaderTask::CloseScene() {
  const double start = Time::Real();
  const Ref<ISceneController> controller = SceneController::Current();
  if (!controller) {
    SceneLog::Warning("Unable to find Orvane Scene Controller!");
    co_return;
  }
  // Without a controller of its own the scene runs no exits, and the effect would never begin.
  if (const auto own = controller.As<SceneController>()) InjectTransition(*own);
  controller->PrepareToUnload();
  const std::string name = controller->SceneName();
  SceneLog::Info("{0}: waiting for current scene {1} to be ready to unload", Name(), name);
  const auto waited = [start] { return Time::Real() - start; };
  while (controller && !controller->ReadyToUnload() && waited() <= sceneManager_->sceneUnloadTimeout) {
    co_await NextFrame();
  }
  SceneLog::Info("scene {0} done - wait took {1} seconds", name, waited());
  if (controller) controller->OnSceneClosing();
}

void SceneLoaderTask::InjectTransition(SceneController& controller) {
  if (!sceneTransition_) return;
  SceneLog::Info("injecting effect {0} into the scene", sceneTransition_->Host().Name());
  injected_ = Instantiate(sceneTransition_->Host());
  const auto effects = injected_->GetAll<SceneTransition>();
  sceneManager_->HookTransition(effects.front());
  Scenes::KeepAlive(injected_);
  injected_->SetParent(controller.Host());
  for (const auto& effect : effects) SceneLog::Info("\tinjecting effect {0}", ClassName(*effect));
}

Routine SceneLoaderTask::Load() {
  const bool isAsync = sceneManager_->asyncLoading && !IsEditor(Application::Platform());
  if (isAsync) sceneLoadStarted_.Raise();
  const auto load = Scenes::LoadAsync(sceneName_);
  if (!load) throw std::runtime_error("there is no scene " + sceneName_);
  if (isAsync) {
    SceneLog::Debug("Loading new scene {0} asynchronously...", sceneName_);
    co_await load;
  } else {
    progress_ = 1;
    SceneLog::Debug("Loading new scene {0} synchronously...", sceneName_);
    co_await EndOfFrame();
    co_await EndOfFrame();
    sceneLoadStarted_.Raise();
  }
  if (!load->Error().empty()) throw std::runtime_error("the scene " + sceneName_ + " cannot be loaded");
  // From here on the transition belongs to the new scene.
  injected_ = nullptr;
}

void SceneLoaderTask::InvokeDone(TaskEnding ending) {
  GameApplication::Instance()->ApplicationEvents()->LevelLoaded().Remove(this,
                                                                         &SceneLoaderTask::OnLevelLoaded);
  // A switch that has failed or run out of time leaves neither its effect on the screen nor its name in the
  // way.
  Destroy(injected_);
  if (sceneManager_ && sceneManager_->PendingLoadTask().get() == this) {
    SceneLog::Debug("resetting pending load from {0} to null", sceneName_);
    sceneManager_->SetPendingLoadTask(nullptr);
  }
  ControllerTask::InvokeDone(ending);
}

void SceneLoaderTask::OnLevelLoaded(int /*index*/) {
  if (levelLoadStart_ < 0) return;  // that was the scene of another switch
  SceneLog::Debug("requested scene {0} was loaded; loading took {1} seconds and {2} frames", sceneName_,
                  Time::Real() - levelLoadStart_, Time::Frame() - levelLoadStartFrame_);
  levelLoadStart_ = -1;
  levelLoadStartFrame_ = -1;
}

}  // namespace Orvane
