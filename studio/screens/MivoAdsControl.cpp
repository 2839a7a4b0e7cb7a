#include "studio/screens/MivoAdsControl.h"

#include "data/GameElementData.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "publishing/ILocationManager.h"
#include "publishing/IRewardedAds.h"
#include "studio/modules/MivoRoot.h"
#include "studio/records/IMivoLockableStateControl.h"
#include "studio/screens/MivoGlobalData.h"

namespace Tamsel {

void MivoAdsControl::OnRegister() {
  GameView::OnRegister();
  loseFocusTime_ = DateTime::UtcNow();
}

void MivoAdsControl::AddListeners() {
  GameView::AddListeners();
  Listen(rewardAdReadySignal_, &MivoAdsControl::RewardAdReady);
  Listen(rewardAdResultSignal_, &MivoAdsControl::RewardResultEvent);
}

// ---- Ads between scenes

bool MivoAdsControl::CanShowInterstitial(const Location& location) const {
  const auto record = MivoRoot::GetInstance<MivoGlobalRecordModel>();
  if (record && !record->FirstTimeFlowOver() && record->GameDuration() < 3) return false;
  return locationManager_->IsReady(location);
}

// Hears of one attempt. It lives in the routine, so that one that is stopped hears no more.
class MivoAdsControl::Attempt : public Object {
 public:
  Attempt(MivoAdsControl& ads, Location location) : ads_(ads), location_(std::move(location)) {
    ads.interstitialShownSignal_->AddListener(this, &Attempt::OnShown);
    ads.interstitialDoneSignal_->AddListener(this, &Attempt::OnDone);
  }
  ~Attempt() override {
    if (!ads_) return;
    ads_->interstitialShownSignal_->RemoveListener(this, &Attempt::OnShown);
    ads_->interstitialDoneSignal_->RemoveListener(this, &Attempt::OnDone);
  }

  bool isShown = false;
  bool isDone = false;

 private:
  void OnShown(std::shared_ptr<LocationResult> result) {
    if (result && result->location == location_) isShown = result->success;
  }
  void OnDone(std::shared_ptr<LocationResult> result) {
    if (result && result->location == location_) isDone = true;
  }

  Ref<MivoAdsControl> ads_;
  Location location_;
};

Routine MivoAdsControl::ShowInterstitial(Callback<> onShown, Callback<> onDone) {
  return ShowInterstitial(ApplicationLocation::SceneTransitions, std::move(onShown), std::move(onDone));
}

Routine MivoAdsControl::ShowInterstitial(Location location, Callback<> onShown, Callback<> onDone) {
  if (!location) location = ApplicationLocation::SceneTransitions;
  if (!CanShowInterstitial(location)) {
    onDone();
    co_return;
  }
  Attempt attempt(*this, location);
  Log::Warning("Test : Interstitial Start !!!");
  requestInterstitialSignal_->Dispatch(location);
  while (true) {
    co_await EndOfFrame();
    if (std::exchange(attempt.isShown, false)) onShown();
    if (attempt.isDone) break;
  }
  co_await EndOfFrame();
  onDone();
}

// ---- Videos for a reward

bool MivoAdsControl::RVReady() {
  if (!isRVStateInited_) {
    isRVReady_ = rewardedAds_->IsAdReady();
    isRVStateInited_ = true;
  }
  return isRVReady_;
}

bool MivoAdsControl::IsRVRequesting() const {
  return isRequesting_ || rvResultFrameCount_ >= Time::Frame();
}

bool MivoAdsControl::RequesetRV(const Ref<IMivoLockableStateControl>& stateControl) {
  if (!stateControl || !RVReady() || isRequesting_) return false;
  isRequesting_ = true;
  requestingStateControl_ = stateControl;
  requestedKey_ = stateControl->GetRVKey();
  requestedModel_ = stateControl->StateModel();
  requestRewardAdsSignal_->Dispatch(GameElementData::CreateState(requestedKey_, 0));
  return true;
}

void MivoAdsControl::RewardAdReady(bool isReady) {
  isRVReady_ = isReady;
  isRVStateInited_ = true;
  if (!isRequesting_) updateRvStatusSignal_->Dispatch();
}

void MivoAdsControl::RewardResultEvent(bool isWatched, std::shared_ptr<GameElementData> reward) {
  // Another request was refused: the video for this one still plays.
  if (isRequesting_ && (!reward || reward->key != requestedKey_)) return;
  rvResultFrameCount_ = Time::Frame();
  if (std::exchange(isRequesting_, false) && isWatched) Unlock();
  updateRvStatusSignal_->Dispatch();
}

// Who has watched it gets the item, even when nothing on the screen stands for it any more.
void MivoAdsControl::Unlock() {
  if (const auto control = RequestingStateControl()) {
    control->OnRvReleased();
  } else if (requestedModel_) {
    requestedModel_->TempUnlockItem(requestedKey_);
  }
}

// The list may have been filled anew while the video played: the item then has another badge, and the old one
// may stand for another item.
Ref<IMivoLockableStateControl> MivoAdsControl::RequestingStateControl() const {
  if (requestingStateControl_ && requestingStateControl_->GetRVKey() == requestedKey_)
    return requestingStateControl_;
  for (const auto& control : Scenes::FindComponents<IMivoLockableStateControl>()) {
    if (control->GetRVKey() == requestedKey_) return control;
  }
  return nullptr;
}

// Who was away for long has lost what the videos unlocked.
void MivoAdsControl::OnFocus(bool hasFocus) {
  if (!hasFocus) {
    loseFocusTime_ = DateTime::UtcNow();
    return;
  }
  if (DateTime::UtcNow() - loseFocusTime_ <= TimeSpan::FromMinutes(5)) return;
  if (const auto globalData = MivoRoot::GetInstance<MivoGlobalData>()) globalData->ClearRvRelease();
  updateRvStatusSignal_->Dispatch();
}

// ---- More games

bool MivoAdsControl::IsMoreAppsReady() const {
  return locationManager_->IsReady(ApplicationLocation::MoreApps);
}

void MivoAdsControl::showMoreApps() {
  requestAppShelfSignal_->Dispatch();
}

}  // namespace Tamsel
