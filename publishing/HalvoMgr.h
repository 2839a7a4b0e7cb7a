// The game's one way to the publisher's side: starts it once, and gives out its services.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "publishing/HalvoAppLifeCycle.h"
#include "publishing/HalvoServices.h"
#include "publishing/HalvoSingleton.h"
#include "publishing/PlayerPrivacy.h"

namespace Orvane {

struct QvPILRDData;

class HalvoMgr : public HalvoSingleton<HalvoMgr> {
 public:
  static constexpr const char* kObjectName = "HalvoMgr";

  // The player's consent is settled, or need not be asked for.
  Event<> ConsentProcessDoneEvent;
  // No ad covers the start of the game any more.
  Event<> OpenAdsFinishedEvent;

  // Does its work once; always true.
  bool Setup();
  bool NativeHalvoStarted() const { return nativeHalvoStarted_; }

  // None before Setup, and where this build has no such service.
  Ref<IHalvoLocationManagerService> GetLocationManagerService();
  Ref<IHalvoRewardedAds> GetRewardedAdsService();
  Ref<IHalvoBanners> GetBannersService();
  Ref<IHalvoAnalytics> GetAnalyticsService();
  Ref<IHalvoRateUs> GetRateUs();
  Ref<IHalvoSocial> GetSocial();
  Ref<IHalvoShare> GetShare();
  Ref<IHalvoAppsFlyer> GetAppsFlyerService();
  Ref<IHalvoAudience> GetAudience();
  Ref<IHalvoConsent> GetConsentService();
  HalvoAppLifeCycleMgrStub& GetAppLifecycleManager() { return appLifeCycleMgr_; }

  bool OnBackPressed();
  // What the phone shows may depend on how far the player is.
  void ReportLevel(int level);
  std::string BundleIdentifier() const;
  // The platform's name, such as "Android".
  std::string GetStore() const;

  // Whether the hub notes down who pauses the music.
  bool DebugMode() const { return debugMode_; }
  void SetDebugMode(bool debugMode) { debugMode_ = debugMode; }

 private:
  Ref<Object> GetService(const std::string& className);
  void ListenToPhone();
  void ReadAdditionalConfig();
  void SetupNativeHalvo();
  void OnConsentDone() { ConsentProcessDoneEvent.Raise(); }
  void OnOpenAdsFinished(std::optional<QvPILRDData> earned);

  std::map<std::string, std::shared_ptr<Object>> services_;  // by class name
  HalvoAppLifeCycleMgrStub appLifeCycleMgr_;
  bool halvoSetup_ = false, nativeHalvoStarted_ = false, debugMode_ = false;
};

}  // namespace Orvane
