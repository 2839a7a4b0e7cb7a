// Videos that the player watches for a reward, from the game's question down to the phone.
#pragma once

#include "engine/injection/Inject.h"
#include "publishing/HalvoServices.h"
#include "publishing/IRewardedAds.h"
#include "publishing/PublishingSignals.h"

namespace Orvane {

// Shows one, and tells the hub how it goes.
class HalvoRewardedAds : public Object, public IHalvoRewardedAds {
 public:
  bool Setup() override;
  bool ShowAd() override;
  bool IsAdReady() override;
  bool IsAdPlaying() const override { return isAdPlaying_; }

 private:
  void OnReady(bool isReady);
  void OnResult(bool shouldReward);

  bool isAdPlaying_ = false;
};

// Whoever asks for another video while one plays is refused, and whoever watches it is paid all the same.
class HalvoRewardedAdsProvider : public Injectable, public IRewardedAds {
 public:
  Promise<bool> ShowAd() override;
  bool IsAdReady() const override;
  bool IsAdPlaying() const override;

  void OnInjected() override;

 private:
  void OnAdReady();
  void OnAdNotReady();
  void OnWillShow();
  void OnClosedWithResult(bool isWatched);

  Inject<RewardedAdReadySignal> rewardedAdReadySignal_{this};
  Inject<RewardedAdWillShowSignal> rewardedAdWillShowSignal_{this};
  Inject<RewardedAdClosedSignal> rewardedAdClosedSignal_{this};

  Promise<bool> adClosedPromise_;
};

}  // namespace Orvane
