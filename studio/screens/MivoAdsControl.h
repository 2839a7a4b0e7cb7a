// Where the game meets ads: those between two scenes, the videos that unlock things for a while, and the
// shelf with more games. It sits on the main controller.
#pragma once

#include <memory>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "publishing/ApplicationLocation.h"
#include "publishing/PublishingSignals.h"
#include "scenes-ui/GameView.h"
#include "studio/Studio.h"

namespace Orvane {
class ILocationManager;
class IRewardedAds;
}  // namespace Orvane

namespace Tamsel {

class IMivoLockableStateControl;
class IMivoLockStateModel;

// Whether videos are there has changed, or what they unlocked.
struct UpdateRvStatusSignal : Signal<> {};

class MivoAdsControl : public GameView {
 public:
  using Location = ApplicationLocation::Shared;

  // New players see no ads until the tutorial is over or they have played three minutes.
  bool CanShowInterstitial(const Location& location) const;
  // Tells when the ad has come onto the screen, if it does, and when all is over. That is within the first
  // step when none may be shown. Without a location it is the one between two scenes.
  Routine ShowInterstitial(Callback<> onShown, Callback<> onDone);
  Routine ShowInterstitial(Location location, Callback<> onShown, Callback<> onDone);

  // Whether there is a video to watch.
  bool RVReady();
  // Whether one was asked for. Still true in the frame in which it ends, so that the touch that closed it
  // starts nothing.
  bool IsRVRequesting() const;
  // Plays a video, which unlocks the item when it is watched. False when there is none, and while another one
  // is asked for.
  bool RequesetRV(const Ref<IMivoLockableStateControl>& stateControl);

  bool IsMoreAppsReady() const;
  void showMoreApps();

  void OnFocus(bool hasFocus) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  class Attempt;

  void RewardAdReady(bool isReady);
  void RewardResultEvent(bool isWatched, std::shared_ptr<GameElementData> reward);
  void Unlock();
  Ref<IMivoLockableStateControl> RequestingStateControl() const;

  Inject<ILocationManager> locationManager_{this};
  Inject<RequestInterstitialSignal> requestInterstitialSignal_{this};
  Inject<InterstitialDoneSignal> interstitialDoneSignal_{this};
  Inject<InterstitialShownSignal> interstitialShownSignal_{this};
  Inject<UpdateRvStatusSignal> updateRvStatusSignal_{this};
  Inject<RewardedAdReadySignal> rewardAdReadySignal_{this};
  Inject<RequestRewardedAdsSignal> requestRewardAdsSignal_{this};
  Inject<RewardedAdResultSignal> rewardAdResultSignal_{this};
  Inject<IRewardedAds> rewardedAds_{this};
  Inject<RequestAppShelfSignal> requestAppShelfSignal_{this};

  DateTime loseFocusTime_;
  bool isRVReady_ = false;
  bool isRVStateInited_ = false;  // the readiness is known

  // A video is awaited, for this item.
  bool isRequesting_ = false;
  Ref<IMivoLockableStateControl> requestingStateControl_;
  std::string requestedKey_;
  Ref<IMivoLockStateModel> requestedModel_;
  int rvResultFrameCount_ = -1;  // the frame of the last result
};

}  // namespace Tamsel
