#include "kernel/GameInitializer.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "engine/scene/SceneObject.h"
#include "foundation/CoreLogger.h"
#include "kernel/SplashScreen.h"
#include "scenes-ui/ISceneManager.h"

namespace Orvane {

GameInitializer::ServiceInitializer& GameInitializer::ServiceInitializer::Run(
    const std::vector<Ref<IApplicationPreInit>>& services, Callback<bool> done) {
  Done().Add(std::move(done));
  numServices_ = services.size();
  for (const auto& service : services) {
    service->Done().Add(this, &ServiceInitializer::OnServiceDone);
    service->Init();
  }
  if (services.empty()) Done().Raise(true);
  return *this;
}

void GameInitializer::ServiceInitializer::OnServiceDone(bool success) {
  if (!success) currentResult_ = false;
  if (++servicesDone_ == numServices_) Done().Raise(currentResult_);
}

void GameInitializer::OnCreated() {
  splash_ = Host().Find<SplashScreen>();
  application_ = GameApplication::CreateOrGet();
  const bool isSecond = GameApplication::Instance() != nullptr;
  if (splash_) {
    // The splash goes on for as long as there is something to do, and this may take a while.
    splash_->Parallelize([self = Ref<GameInitializer>(this)] { return !self || self->isPrepared_; }, -1,
                         "Prepare Game Application");
  } else {
    GameApplication::InitDone().Add(this, &GameInitializer::OpenScene);
  }
  preparation_.Run(Host().FindAll<IApplicationPreInit>(), {this, &GameInitializer::OnPrepared});
  Debugger::Assert(!isSecond, "GameApplication initialization called twice!");
}

void GameInitializer::OnPrepared(bool success) {
  isPrepared_ = true;
  if (!success) {
    CoreLogger::LogError("Init", "failed to start the application");
    return Application::Quit();
  }
  if (splash_) {
    splash_->Done().Add(this, &GameInitializer::OnSplashDone);
    splash_->Enqueue([application = application_] { return application->Init(false); },
                     "Build Game Application");
  } else {
    Run(application_->Init(false));
  }
}

void GameInitializer::OpenScene() {
  GameApplication::Instance()->SceneManager()->SwitchScene(openingScene);
}

void GameInitializer::OnSplashDone() {
  const auto application = GameApplication::Instance();
  const auto sceneManager = application->SceneManager();
  CoreLogger::LogDebug(Format("GameApplication.Instance == {0}", ClassName(*application)));
  CoreLogger::LogDebug(Format("GameApplication.Instance.SceneManager =={0}", ClassName(*sceneManager)));
  OpenScene();
}

void GameInitializer::Members(MemberList& list) {
  Component::Members(list);
  list("openingScene", openingScene);
}

}  // namespace Orvane
