#include "startup/GameInitializer.h"

#include "data/TovoSettingsData.h"
#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "foundation/CaughtError.h"
#include "foundation/CoreLogger.h"
#include "kernel/ISceneManager.h"
#include "kernel/StartFailure.h"
#include "startup/SplashScreen.h"

namespace Orvane {

GameInitializer::ServiceInitializer& GameInitializer::ServiceInitializer::Run(
    const std::vector<Ref<IApplicationPreInit>>& services, Callback<bool> done) {
  Done().Add(std::move(done));
  numServices_ = services.size();
  for (const auto& service : services) {
    // One that throws may have reported already, or report later.
    const Callback<bool> report([self = Ref<ServiceInitializer>(this), isOpen = true](bool success) mutable {
      if (self && std::exchange(isOpen, false)) self->OnServiceDone(success);
    });
    service->Done().Add(report);
    try {
      service->Init();
    } catch (...) {
      const std::string message = CaughtError::Now().message;
      CoreLogger::LogError("Init", message);
      if (fault_.empty()) fault_ = message;
      report(false);
    }
  }
  if (services.empty()) Done().Raise(true);
  return *this;
}

void GameInitializer::ServiceInitializer::OnServiceDone(bool success) {
  if (!success) currentResult_ = false;
  if (++servicesDone_ == numServices_) Done().Raise(currentResult_);
}

void GameInitializer::OnCreated() {
  // What goes wrong at the start is what one looks for most.
  if (TovoSettingsData::Instance()->IsCoreLoggerEnabled()) CoreLogger::SetEnabled(true);
  splash_ = Host().Find<SplashScreen>();
  const bool isSecond = !!Scenes::FindComponent<GameApplication>();
  application_ = GameApplication::CreateOrGet();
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
    const std::string& fault = preparation_.Fault();
    return StartFailure::Report(fault.empty() ? "Something that the game needs could not be prepared."
                                              : fault);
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
  Run(QuitWithoutScene());
}

// This object goes with its scene: it only sees the end of a switch that has failed.
Routine GameInitializer::QuitWithoutScene() {
  do {
    co_await NextFrame();
  } while (Scenes::Loading() || GameApplication::Instance()->SceneManager()->PendingLoad());
  StartFailure::ReportMissingFiles();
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
