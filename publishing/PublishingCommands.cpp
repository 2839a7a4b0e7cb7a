#include "publishing/PublishingCommands.h"

#include "engine/core/Format.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

// ---- Interstitials

void ShowInterstitialCommand::Execute() {
  logger_->Info(tag_, "Attempting to show Interstitial");
  Retain();
  const ApplicationLocation::Shared wanted = location_;
  const auto handle = locationManager_->Get(wanted ? wanted : ApplicationLocation::SceneTransitions);
  handle->Closed().AddOnce(Shared(this), &ShowInterstitialCommand::OnLocationClosed);
  handle->Open({Shared(this), &ShowInterstitialCommand::OnLocationResult}, -1);
}

// A location that failed may report its end before the result: the command is released by then.
void ShowInterstitialCommand::OnLocationResult(IPopupHandle::Result result) {
  logger_->Info(tag_, Format("OnLocationResult:{0}", result->success));
  interstitialShownSignal_->Dispatch(result);
}

void ShowInterstitialCommand::OnLocationClosed(IPopupHandle::Result result) {
  interstitialDoneSignal_->Dispatch(result);
  Release();
}

// ---- Rewarded videos

void ShowRewardedAdsCommand::Execute() {
  Log::Info(tag_ + " Attempting to show Rewarded Ads");
  if (!rewardedAds_->IsAdReady()) return rewardedAdResultSignal_->Dispatch(false, reward_);
  Retain();
  rewardedAds_->ShowAd()
      .Then({Shared(this), &ShowRewardedAdsCommand::HandleAdResult})
      .OnError({Shared(this), &ShowRewardedAdsCommand::OnFailed});
}

void ShowRewardedAdsCommand::HandleAdResult(bool isWatched) {
  Log::Info(Format("{0}.HandleAdResult - Ad Watched:{1}, Reward:{2}", tag_, isWatched,
                   reward_ ? reward_->ToString() : "null"));
  Finish(isWatched);
}

void ShowRewardedAdsCommand::OnFailed(std::string error) {
  Log::Info(tag_ + " failed to show ad:" + error);
  Finish(false);
}

void ShowRewardedAdsCommand::Finish(bool isWatched) {
  rewardedAdResultSignal_->Dispatch(isWatched, reward_);
  Release();
}

void RewardedAdResultHandlerCommand::Execute() {
  Log::Info(Format("RewardedAdResultHandlerCommand.Execute - watched ad result:{0}", *rewardedAdWatched_));
  if (!*rewardedAdWatched_ || !reward_) return;
  if (reward_->type == GameElementType::Item) inventoryStateModel_->IncreaseQuantity(*reward_);
  if (reward_->type == GameElementType::Currency) currencyStateModel_->IncreaseCurrency(reward_);
}

// ---- Banners and the shelf

void ShowBannersCommand::Execute() {
  Log::Info(Format("ShowBannersCommand - Banners Active: {0}", bannerAds_->IsActive()));
  if (bannerAds_->IsActive()) bannerAds_->Show();
}

void ShowAppShelfCommand::Execute() {
  CoreLogger::LogDebug("ShowAppShelfCommand : Attempting to show app shelf");
  if (!locationManager_->IsReady(ApplicationLocation::MoreApps)) {
    Log::Warning("ShowAppShelfCommand - Will not show app shelf, location not ready");
    return;
  }
  Retain();
  const auto handle = locationManager_->Get(ApplicationLocation::MoreApps);
  handle->Closed().AddOnce(Shared(this), &ShowAppShelfCommand::OnLocationClosed);
  handle->Open({Shared(this), &ShowAppShelfCommand::OnLocationResult}, -1);
}

void ShowAppShelfCommand::OnLocationResult(IPopupHandle::Result result) {
  if (!result->success || !bannerAds_->IsShowing()) return;
  bannerAds_->Hide();
  bannersWereShown_ = true;
}

void ShowAppShelfCommand::OnLocationClosed(IPopupHandle::Result /*result*/) {
  if (bannersWereShown_) requestBannersSignal_->Dispatch();
  Release();
}

}  // namespace Orvane
