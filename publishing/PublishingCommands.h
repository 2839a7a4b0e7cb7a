// What the game asks of the publishing side: ads, banners, and the shelf of the publisher's other games.
#pragma once

#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "kernel/GameCommand.h"
#include "publishing/IBannerAds.h"
#include "publishing/ILocationManager.h"
#include "publishing/IPopupHandle.h"
#include "publishing/IRewardedAds.h"
#include "publishing/PublishingSignals.h"

namespace Orvane {

// Shows what a location has, the scene transitions' one when none is given. Both signals come once, also when
// there is nothing to show.
class ShowInterstitialCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void OnLocationResult(IPopupHandle::Result result);
  void OnLocationClosed(IPopupHandle::Result result);

  Inject<ApplicationLocation> location_{this};
  Inject<ILocationManager> locationManager_{this};
  Inject<InterstitialDoneSignal> interstitialDoneSignal_{this};
  Inject<InterstitialShownSignal> interstitialShownSignal_{this};
};

class ShowRewardedAdsCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void HandleAdResult(bool isWatched);
  void OnFailed(std::string error);
  void Finish(bool isWatched);

  Inject<GameElementData> reward_{this};
  Inject<IRewardedAds> rewardedAds_{this};
  Inject<RewardedAdResultSignal> rewardedAdResultSignal_{this};
};

// Gives the player the reward for a video that was watched to its end.
class RewardedAdResultHandlerCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<bool> rewardedAdWatched_{this};
  Inject<GameElementData> reward_{this};
  Inject<InventoryStateModel> inventoryStateModel_{this};
  Inject<CurrencyStateModel> currencyStateModel_{this};
};

class ShowBannersCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<IBannerAds> bannerAds_{this};
};

// Banners make room for the shelf and come back after it.
class ShowAppShelfCommand : public Command {
 public:
  void Execute() override;

 private:
  void OnLocationResult(IPopupHandle::Result result);
  void OnLocationClosed(IPopupHandle::Result result);

  Inject<ILocationManager> locationManager_{this};
  Inject<IBannerAds> bannerAds_{this};
  Inject<RequestBannersSignal> requestBannersSignal_{this};

  bool bannersWereShown_ = false;
};

}  // namespace Orvane
