/*
 * Starts the publisher's side and turns its ready and resume events into signals for the game. The
 * handlers are added before Setup, so that events raised while it runs are not missed. On a
 * standalone build Setup is skipped, yet the promise from Init still resolves.
 */
#include "publishing/HalvoCoreInitializer.h"

#include "engine/core/Log.h"
#include "foundation/AssetUtils.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoMgr.h"

namespace Orvane {

Promise<> HalvoCoreInitializer::Init() {
  firstSceneLoadedSignal_->AddOnce(this, &HalvoCoreInitializer::OnFirstSceneLoaded);
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  hub.onHalvoReady().Add(this, &HalvoCoreInitializer::OnHalvoReady);
  hub.onResumeEvent.Add(this, &HalvoCoreInitializer::OnHalvoResumed);
  if (!IsStandalone()) {
    Log::Info("--------- Initializing Halvo Core");
    HalvoMgr::Instance()->Setup();
  }
  initializedPromise_.Resolve();
  return initializedPromise_;
}

void HalvoCoreInitializer::OnHalvoReady() {
  Log::Info("HalvoCoreInitialzer : Halvo is Ready - attempting to display session start");
  halvoSessionStartSignal_->Dispatch();
}

void HalvoCoreInitializer::OnHalvoResumed(AppLifeCycleResumeState state) {
  const std::string isLoaded = firstSceneLoaded_ ? "True" : "False";
  Log::Info("Halvo.OnHalvoResumed :" + EnumName(state) + ", First scene loaded: " + isLoaded);
  if (state != AppLifeCycleResumeState::ALCRS_RESTART_APP) return;
  Log::Info("OnHalvoResumed.AppRestart -" + isLoaded);
  // A restart asked for before the first scene has loaded is dropped, not kept for later.
  if (firstSceneLoaded_) halvoRestartAppSignal_->Dispatch();
}

bool HalvoCoreServices::OnBackPressed() {
  const Ref<HalvoMgr> manager = HalvoMgr::Instance();
  // Without a manager the answer is false, meaning that nobody here has handled the press.
  return manager && manager->OnBackPressed();
}

}  // namespace Orvane
