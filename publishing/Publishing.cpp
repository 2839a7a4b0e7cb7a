#include "publishing/Publishing.h"

#include "kernel/BindShared.h"
#include "publishing/AnalyticsService.h"
#include "publishing/AppInfoService.h"
#include "publishing/EngineNotifications.h"
#include "publishing/FeatureViews.h"
#include "publishing/HalvoAndroidPermissionsWrapper.h"
#include "publishing/HalvoBannerAdsProvider.h"
#include "publishing/HalvoCoreInitializer.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoLocations.h"
#include "publishing/HalvoRewardedAds.h"
#include "publishing/HalvoUtils.h"
#include "publishing/PlayerPrivacy.h"
#include "publishing/QvPAds.h"
#include "publishing/SocialNotConnectedCanvas.h"
#include "publishing/SocialService.h"
#include "publishing/TovoAnalyticsProvider.h"

namespace Orvane {
namespace {

template <class Contract, class Provider>
void Offer(std::string_view contract, std::string_view provider) {
  Types::Add<Contract>(contract);
  Types::Add<Provider>(provider);
  Types::AddProvider<Contract, Provider>();
}

}  // namespace

void RegisterPublishingTypes() {
  Types::Add<QvPIncludedServicesScriptableObject, SettingsAsset>(
      "Orvane.QvPlugins.QvPIncludedServicesScriptableObject");
  Types::Add<HalvoSerializedData, SettingsAsset>("Orvane.Plugins.Halvo.HalvoSerializedData");
  Types::Add<HalvoInternalSettingsData, SettingsAsset>("Orvane.Plugins.Halvo.HalvoInternalSettingsData");
  Offer<ILocationManager, HalvoLocationManagerProvider>("Orvane.ILocationManager",
                                                        "Orvane.Publishing.HalvoLocationManagerProvider");
  Offer<IRewardedAds, HalvoRewardedAdsProvider>("Orvane.IRewardedAds",
                                                "Orvane.Publishing.HalvoRewardedAdsProvider");
  Offer<IBannerAds, HalvoBannerAdsProvider>("Orvane.IBannerAds", "Orvane.Publishing.HalvoBannerAdsProvider");
  Offer<IHalvoCoreInitializer, HalvoCoreInitializer>("Orvane.IHalvoCoreInitializer",
                                                     "Orvane.HalvoCoreInitializer");
  Offer<IHalvoCoreServices, HalvoCoreServices>("Orvane.IHalvoCoreServices", "Orvane.HalvoCoreServices");
  Offer<IShareService, ShareService>("Orvane.IShareService", "Orvane.ShareService");
  Offer<IAppInfo, AppInfoService>("Orvane.IAppInfo", "Orvane.AppInfoService");
  Types::AddAll<MoreAppsButtonView, RewardedAdsButtonView, AchievementsButtonView, ShareButtonView,
                AdjustToBannersHeightView, RateUsView, OnSceneUnloadCrashTools>();
  Types::Add<EngineNotifications, ILocalNotificationServices>("Orvane.EngineNotifications");
  Types::Add<SocialNotConnectedCanvas>("Orvane.QvPlugins.SocialNotConnectedCanvas");
}

void BindPublishing(Binder& binder) {
  BindShared<AnalyticsService>(binder);
  binder.Bind<IHalvoEventSystem>()
      .ToValue(Ref<IHalvoEventSystem>(HalvoEventSystem::Instance()))
      .CrossContext();
  binder.Bind<ITovoAnalyticsProvider>().To<TovoAnalyticsProvider>().Singleton().CrossContext();
  binder.Bind<IAndroidPermissionWrapper>().To<HalvoAndroidPermissionsWrapper>().Singleton().CrossContext();
  binder.Bind<IAudience>().To<HalvoAudienceProvider>();
}

void BindPublishingToGame(Binder& binder) {
  binder.Rebind<ISocialService>().To<SocialService>().Singleton().CrossContext();
  binder.Rebind<IAnalyticsService>().To<AnalyticsService>().Singleton().CrossContext();
  binder.Rebind<IRateUsService>().To<RateUsService>().Singleton().CrossContext();
}

}  // namespace Orvane
