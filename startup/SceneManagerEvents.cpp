#include "startup/SceneManagerEvents.h"

#include "engine/assets/Resources.h"
#include "engine/scene/Scenes.h"
#include "kernel/GameApplication.h"
#include "kernel/ISceneManager.h"

namespace Orvane {

void SceneManagerEvents::Init() {
  logger_->Info("SceneManagerEvents", "Init");
  crashToolsTemplate_ = Resources::Load<Template>("Debug/OnSceneUnloadCrashToolsImpl");
  const Ref<IGameApplication> application = GameApplication::Instance();
  const Ref<IApplicationEvents> events = application->ApplicationEvents();
  events->LevelLoaded().Add(this, &SceneManagerEvents::OnLevelLoaded);
  events->Paused().Add(gamePausedSignal_.Get(), &GamePausedSignal::Dispatch);
  events->Quit().Add(gameQuitSignal_.Get(), &GameQuitSignal::Dispatch);
  const auto sceneManager = application->ServiceResolver()->Get<ISceneManager>();
  sceneManager->SceneLoaded().Add(this, &SceneManagerEvents::OnFirstSceneLoaded);
}

void SceneManagerEvents::OnLevelLoaded(int /*index*/) {
  const std::string name = Scenes::Name();
  crashTools_->AddBreadCrumb("On scene loaded: " + name);
  sceneLoadedSignal_->Dispatch(name);
  if (crashToolsTemplate_) Instantiate(crashToolsTemplate_);
}

void SceneManagerEvents::OnFirstSceneLoaded(std::string sceneName) {
  const auto sceneManager = GameApplication::Instance()->ServiceResolver()->Get<ISceneManager>();
  sceneManager->SceneLoaded().Remove(this, &SceneManagerEvents::OnFirstSceneLoaded);
  crashTools_->AddBreadCrumb("On FIRST scene loaded: " + sceneName);
  firstSceneLoadedSignal_->Dispatch(sceneName);
}

}  // namespace Orvane
