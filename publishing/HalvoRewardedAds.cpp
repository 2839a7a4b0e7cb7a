#include "publishing/HalvoRewardedAds.h"

#include <string>
#include <utility>

#include "engine/core/Log.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoMgr.h"
#include "publishing/QvPAds.h"

namespace Orvane {
namespace {

constexpr char kAdsTag[] = "HalvoRewardedAdsProvider";

// None where there is no publisher's side.
Ref<IHalvoRewardedAds> AdsService() {
  const Ref<HalvoMgr> manager = HalvoMgr::Instance();
  return manager ? manager->GetRewardedAdsService() : nullptr;
}

}  // namespace

// ---- HalvoRewardedAds

bool HalvoRewardedAds::Setup() {
  QvP<QvPRewardedAds>()->ReadyEvent.Add(this, &HalvoRewardedAds::OnReady);
  return true;
}

void HalvoRewardedAds::OnReady(bool isReady) {
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  (isReady ? hub.onRewardedAdIsReadyEvent : hub.onRewardedAdIsNotReadyEvent).Raise();
}

bool HalvoRewardedAds::IsAdReady() {
  return QvP<QvPRewardedAds>()->IsReady();
}

// A refusal is told inside the call, and whoever hears it may ask again there: nothing is changed after it.
bool HalvoRewardedAds::ShowAd() {
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  hub.PauseGameMusicEventNotification(HalvoEventSystem::kPlaysMusic, true,
                                      HalvoEventSystem::MUSIC_PAUSE_CALLER_REWARDED_ADS);
  if (!QvP<QvPRewardedAds>()->Show("halvo", {this, &HalvoRewardedAds::OnResult})) return false;
  isAdPlaying_ = true;
  hub.OnRewardedAdWillShow();
  return true;
}

void HalvoRewardedAds::OnResult(bool shouldReward) {
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  isAdPlaying_ = false;
  hub.OnRewardedAdDidClose();
  shouldReward ? hub.OnRewardedAdShouldReward() : hub.OnRewardedAdShouldNotReward();
}

// ---- HalvoRewardedAdsProvider

void HalvoRewardedAdsProvider::OnInjected() {
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  hub.onRewardedAdIsReadyEvent.Add(this, &HalvoRewardedAdsProvider::OnAdReady);
  hub.onRewardedAdIsNotReadyEvent.Add(this, &HalvoRewardedAdsProvider::OnAdNotReady);
  hub.onRewardedAdWillShowEvent.Add(this, &HalvoRewardedAdsProvider::OnWillShow);
  hub.onRewardedAdDidClosedWithResultEvent.Add(this, &HalvoRewardedAdsProvider::OnClosedWithResult);
}

// The promise is taken first: a refusal settles it inside the call, and the next one is for the next video.
Promise<bool> HalvoRewardedAdsProvider::ShowAd() {
  Log::Info(std::string(kAdsTag) + ".ShowAd");
  const Promise<bool> closed = adClosedPromise_;
  const Ref<IHalvoRewardedAds> service = AdsService();
  if (!service) {
    OnClosedWithResult(false);
  } else if (IsAdPlaying()) {
    // Not the promise of whoever watches it.
    const Promise<bool> refused;
    refused.Reject("Attempted to show a rewarded video while a video is playing");
    return refused;
  } else {
    service->ShowAd();
  }
  return closed;
}

bool HalvoRewardedAdsProvider::IsAdReady() const {
  const Ref<IHalvoRewardedAds> service = AdsService();
  return service && service->IsAdReady();
}

bool HalvoRewardedAdsProvider::IsAdPlaying() const {
  const Ref<IHalvoRewardedAds> service = AdsService();
  const bool isPlaying = service && service->IsAdPlaying();
  Log::Info(std::string(kAdsTag) + ".IsAdPlaying:" + (isPlaying ? "True" : "False"));
  return isPlaying;
}

void HalvoRewardedAdsProvider::OnAdReady() {
  rewardedAdReadySignal_->Dispatch(true);
}
void HalvoRewardedAdsProvider::OnAdNotReady() {
  rewardedAdReadySignal_->Dispatch(false);
}
void HalvoRewardedAdsProvider::OnWillShow() {
  rewardedAdWillShowSignal_->Dispatch();
}

void HalvoRewardedAdsProvider::OnClosedWithResult(bool isWatched) {
  Log::Info(std::string(kAdsTag) +
            ".onRewardedAdDidClosedWithResultEvent - Ad watched:" + (isWatched ? "True" : "False"));
  const Promise<bool> closed = std::exchange(adClosedPromise_, {});
  rewardedAdClosedSignal_->Dispatch(isWatched);
  closed.Resolve(isWatched);
}

}  // namespace Orvane
