// Buttons and other parts of screens that any game can use for what the publisher's side offers. Templates
// bring the button itself, on the same object, and call OnClick.
#pragma once

#include <string>

#include "data/GameElementData.h"
#include "engine/ui/Toggle.h"
#include "publishing/PublishingSignals.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class GeneralParameterConfigModel;
class IBannerAds;
class ICrashTools;
class ILocationManager;
class IRateUsService;
class IRewardedAds;
class IRoutineRunner;
class IShareService;
class ISocialService;
class NetworkCheck;
class RateUsStateModel;
class SoundManager;
struct RequestShowAchievementsSignal;

// Opens the shelf of the publisher's other games. It is there while the shelf is, which it looks at a few
// times after its start and after every ad. After a return to the game, internet is enough.
class MoreAppsButtonView : public MainView {
 public:
  bool hideIfNotReady = true;                 // otherwise it cannot be pressed
  float checkShowAvailabilityLoopLength = 2;  // seconds between two looks; with 0 or less there is only one

  void OnClick();
  void OnFocus(bool hasFocus) override;
  void OnPause(bool isPaused) override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  void Refresh();
  void Show(bool isShown);
  void ShowWithInternet();
  Routine CheckAvailability();
  void OnLocationClosed(std::shared_ptr<LocationResult> result);

  Inject<RequestAppShelfSignal> requestAppShelfSignal_{this};
  Inject<SoundManager> soundManager_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<ILocationManager> locationManager_{this};
  Inject<LocationClosedSignal> locationClosedSignal_{this};
};

// Plays a video for this reward.
class RewardedAdsButtonView : public MainView {
 public:
  GameElementType rewardType = GameElementType::Currency;
  std::string key;
  int amount = 1;
  bool hideIfNoVideosAvalable = false;  // otherwise it cannot be pressed

  void OnClick();
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;

 private:
  Inject<IRewardedAds> rewardedAds_{this};
  Inject<RequestRewardedAdsSignal> requestRewardedAdsSignal_{this};
  Inject<SoundManager> soundManager_{this};
};

// Opens a screen of the phone's game service. Whoever has not signed in there is asked to do so first.
class GameServiceButtonView : public MainView {
 public:
  void OnClick();
  void Members(MemberList& list) override;

 protected:
  // The name is for the log.
  explicit GameServiceButtonView(const char* name) : name_(name) {}
  virtual void Open() = 0;

 private:
  const std::string name_;
  Inject<NetworkCheck> networkCheck_{this};
  Inject<ISocialService> socialService_{this};
  Inject<SoundManager> soundManager_{this};
};

class AchievementsButtonView : public GameServiceButtonView {
 public:
  AchievementsButtonView() : GameServiceButtonView("AchievementsButton") {}

 protected:
  void Open() override;

 private:
  Inject<RequestShowAchievementsSignal> showAchievementsSignal_{this};
};

class ShareButtonView : public MainView {
 public:
  void OnClick();
  void Members(MemberList& list) override;

 private:
  Inject<IShareService> shareService_{this};
  Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
  Inject<NetworkCheck> networkCheck_{this};
};

// Makes room for a banner at the lower edge.
class AdjustToBannersHeightView : public GameView {
 public:
  void OnStarted() override;

 private:
  void UpdatePosition();

  Inject<IBannerAds> bannerAds_{this};
  Inject<BannerAdsShownSignal> bannerAdsShownSignal_{this};
  Inject<BannerAdsHiddenSignal> bannerAdsHiddenSignal_{this};

  float originalY_ = 0;
};

// Asks the player to rate the game.
class RateUsView : public MainView {
 public:
  void OnStarted() override;
  void OnCloseClick();
  void OnLaterClick();
  // Whoever rates the game is not asked again.
  void OnRateClick();
  void Members(MemberList& list) override;

 private:
  bool IsNever() const { return neverShowToggle_ && neverShowToggle_->On(); }

  Inject<IRateUsService> rateUsService_{this};
  Inject<RateUsStateModel> rateUsModel_{this};

  Ref<Toggle> neverShowToggle_;
};

// Stands in every scene and notes down its end, for the report of a crash.
class OnSceneUnloadCrashTools : public GameView {
 protected:
  void OnUnRegister() override;

 private:
  Inject<ICrashTools> crashTools_{this};
};

}  // namespace Orvane
