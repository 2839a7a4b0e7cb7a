/*
 * Gathers three conditions, resumed, consent settled and open ads finished, and raises the hub's
 * onHalvoReady once all hold. Each one sets its flag and restarts a short delayed check. The flags
 * are never cleared, so a later resume alone is enough to raise the event again. Init must run
 * first, or two of the three are never heard.
 */
#include "publishing/HalvoAppLifeCycle.h"

#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoMgr.h"

namespace Orvane {

void HalvoAppLifeCycleMgrStub::Init() {
  HalvoMgr& manager = *HalvoMgr::Instance();
  manager.ConsentProcessDoneEvent.Add(this, &HalvoAppLifeCycleMgrStub::OnConsentProcessDone);
  manager.OpenAdsFinishedEvent.Add(this, &HalvoAppLifeCycleMgrStub::OnOpenAdsFinished);
}

AppLifeCycleResumeState HalvoAppLifeCycleMgrStub::OnResume() {
  onHalvoReady_ = true;
  CheckSoon();
  return AppLifeCycleResumeState::ALCRS_RESUME;
}

bool HalvoAppLifeCycleMgrStub::OnBackPressed() {
  return HalvoMgr::Instance()->OnBackPressed();
}

void HalvoAppLifeCycleMgrStub::OnConsentProcessDone() {
  consentProcessDone_ = true;
  CheckSoon();
}

void HalvoAppLifeCycleMgrStub::OnOpenAdsFinished() {
  onOpenAdsFinished_ = true;
  CheckSoon();
}

// What comes together is told once.
void HalvoAppLifeCycleMgrStub::CheckSoon() {
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  // Stopping the pending check merges close changes: with changes at 0, 0.1 and 0.15 seconds only
  // one check runs, at about 0.35.
  hub.Stop(check_);
  check_ = hub.Run(Check(this));
}

Routine HalvoAppLifeCycleMgrStub::Check(Ref<HalvoAppLifeCycleMgrStub> self) {
  co_await Seconds(0.2f);
  if (self->onHalvoReady_ && self->onOpenAdsFinished_ && self->consentProcessDone_)
    HalvoEventSystem::Instance()->onHalvoReady().Raise();
}

}  // namespace Orvane
