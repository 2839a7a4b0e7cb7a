// What happens when a session or a scene begins.
#pragma once

#include "data/GameStateModel.h"
#include "data/GeneralParameterConfigModel.h"
#include "kernel/GameCommand.h"
#include "publishing/AnalyticsService.h"
#include "publishing/IAppInfo.h"
#include "publishing/IBannerAds.h"
#include "publishing/ILocationManager.h"
#include "publishing/IPopupHandle.h"
#include "publishing/PublishingSignals.h"

namespace Orvane {

// Reports how long the game took from its start to its first scene.
class FirstSceneLoadedCommand : public GameCommand {
 public:
  enum class PlatformType { IOS_MOBILE, IOS_TABLET, ANDROID, ANDROID_MOBILE, ANDROID_TABLET };
  PlatformType Platform() const { return PlatformType::ANDROID; }

  void Execute() override;

 private:
  void ReportLoadingTime();

  Inject<std::string> sceneName_{this};
  Inject<AnalyticsService> analyticsService_{this};
  Inject<IAppInfo> appInfoService_{this};
};

// Shows what the publisher has for the start of a session, then asks for banners.
class ShowSessionStartCommand : public GameCommand {
 public:
  static constexpr char SessionStartTimeOut[] = "SessionStartTimeOut";

  void Execute() override;

 protected:
  Inject<LocationLoadedSignal> locationLoadedSignal_{this};
  Inject<ILocationManager> locationManager_{this};
  Inject<IBannerAds> bannerAds_{this};
  Inject<GeneralParameterConfigModel> generalParamtersConfigModel_{this};
  Inject<RequestBannersSignal> requestBannersSignal_{this};

 private:
  bool IsWanted() const;
  void OnLocationResult(IPopupHandle::Result result);
  void OnLocationClosed(IPopupHandle::Result result);
  void ShowBanners();
};

class StartSceneCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<std::string> sceneName_{this};
  Inject<GameStateModel> gameStateModel_{this};
};

class OnApplicationPauseCommand : public Command {
 public:
  void Execute() override;
};

}  // namespace Orvane
