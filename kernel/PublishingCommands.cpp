#include "kernel/PublishingCommands.h"

#include "engine/core/Format.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

// ---- Interstitials

void ShowInterstitialCommand::Execute() {
  logger->Info(Tag, "Attempting to show Interstitial");
  Retain();
  const ApplicationLocation::Shared wanted = location;
  const auto handle = locationManager->Get(wanted ? wanted : ApplicationLocation::SceneTransitions);
  handle->Closed().AddOnce(Shared(this), &ShowInterstitialCommand::OnLocationClosed);
  handle->Open({Shared(this), &ShowInterstitialCommand::OnLocationResult}, -1);
}

// A location that failed may report its end before the result: the command is released by then.
void ShowInterstitialCommand::OnLocationResult(IPopupHandle::Result result) {
  logger->Info(Tag, Format("OnLocationResult:{0}", result->success));
  interstitialShownSignal->Dispatch(result);
}

void ShowInterstitialCommand::OnLocationClosed(IPopupHandle::Result result) {
  interstitialDoneSignal->Dispatch(result);
  Release();
}

// ---- Rewarded videos

void ShowRewardedAdsCommand::Execute() {
  Log::Info(Tag + " Attempting to show Rewarded Ads");
  if (!rewardedAds->IsAdReady()) return rewardedAdResultSignal->Dispatch(false, reward);
  Retain();
  rewardedAds->ShowAd()
      .Then({Shared(this), &ShowRewardedAdsCommand::HandleAdResult})
      .OnError({Shared(this), &ShowRewardedAdsCommand::OnFailed});
}

void ShowRewardedAdsCommand::HandleAdResult(bool isWatched) {
  Log::Info(Format("{0}.HandleAdResult - Ad Watched:{1}, Reward:{2}", Tag, isWatched,
                   reward ? reward->ToString() : "null"));
  Finish(isWatched);
}

void ShowRewardedAdsCommand::OnFailed(std::string error) {
  Log::Info(Tag + " failed to show ad:" + error);
  Finish(false);
}

void ShowRewardedAdsCommand::Finish(bool isWatched) {
  rewardedAdResultSignal->Dispatch(isWatched, reward);
  Release();
}

void RewardedAdResultHandlerCommand::Execute() {
  Log::Info(Format("RewardedAdResultHandlerCommand.Execute - watched ad result:{0}", *rewardedAdWatched));
  if (!*rewardedAdWatched || !reward) return;
  if (reward->type == GameElementType::Item) inventoryStateModel->IncreaseQuantity(*reward);
  if (reward->type == GameElementType::Currency) currencyStateModel->IncreaseCurrency(reward);
}

// ---- Banners and the shelf

void ShowBannersCommand::Execute() {
  Log::Info(Format("ShowBannersCommand - Banners Active: {0}", bannerAds->IsActive()));
  if (bannerAds->IsActive()) bannerAds->Show();
}

void ShowAppShelfCommand::Execute() {
  CoreLogger::LogDebug("ShowAppShelfCommand : Attempting to show app shelf");
  if (!locationManager->IsReady(ApplicationLocation::MoreApps)) {
    Log::Warning("ShowAppShelfCommand - Will not show app shelf, location not ready");
    return;
  }
  Retain();
  const auto handle = locationManager->Get(ApplicationLocation::MoreApps);
  handle->Closed().AddOnce(Shared(this), &ShowAppShelfCommand::OnLocationClosed);
  handle->Open({Shared(this), &ShowAppShelfCommand::OnLocationResult}, -1);
}

void ShowAppShelfCommand::OnLocationResult(IPopupHandle::Result result) {
  if (!result->success || !bannerAds->IsShowing()) return;
  bannerAds->Hide();
  bannersWereShown_ = true;
}

void ShowAppShelfCommand::OnLocationClosed(IPopupHandle::Result /*result*/) {
  if (bannersWereShown_) requestBannersSignal->Dispatch();
  Release();
}

}  // namespace Orvane
