#include "publishing/Publishing.h"

#include "kernel/BindShared.h"
#include "publishing/AnalyticsService.h"
#include "publishing/AppInfoService.h"
#include "publishing/HalvoBannerAdsProvider.h"
#include "publishing/HalvoCoreInitializer.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoLocations.h"
#include "publishing/HalvoMgr.h"
#include "publishing/HalvoRewardedAds.h"
#include "publishing/PlayerInfoService.h"
#include "publishing/PlayerPrivacy.h"
#include "publishing/QvPAds.h"
#include "publishing/RemoteImageService.h"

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
  Offer<ILocationManager, HalvoLocationManagerProvider>("Orvane.ILocationManager",
                                                        "Orvane.Publishing.HalvoLocationManagerProvider");
  Offer<IRewardedAds, HalvoRewardedAdsProvider>("Orvane.IRewardedAds",
                                                "Orvane.Publishing.HalvoRewardedAdsProvider");
  Offer<IBannerAds, HalvoBannerAdsProvider>("Orvane.IBannerAds", "Orvane.Publishing.HalvoBannerAdsProvider");
  Offer<IHalvoCoreInitializer, HalvoCoreInitializer>("Orvane.IHalvoCoreInitializer",
                                                     "Orvane.HalvoCoreInitializer");
  Offer<IHalvoCoreServices, HalvoCoreServices>("Orvane.IHalvoCoreServices", "Orvane.HalvoCoreServices");
  Offer<IAppInfo, AppInfoService>("Orvane.IAppInfo", "Orvane.AppInfoService");
}

void BindPublishing(Binder& binder) {
  BindShared<PlayerInfoService, AnalyticsService>(binder);
  binder.Bind<IHalvoEventSystem>()
      .ToValue(Ref<IHalvoEventSystem>(HalvoEventSystem::Instance()))
      .CrossContext();
  binder.Bind<IAudience>().To<HalvoAudienceProvider>();
  // There is no publisher's side and no report server in this build.
  binder.Bind<IHalvoAnalytics>().To<NullHalvoAnalytics>().Singleton().CrossContext();
  binder.Bind<ITovoAnalyticsProvider>().To<NullAnalyticsProvider>().Singleton().CrossContext();
  binder.Bind<RemoteImageService>().To<NullRemoteImageService>().Singleton().CrossContext();
}

}  // namespace Orvane
