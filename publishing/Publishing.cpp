#include "publishing/Publishing.h"

#include "kernel/BindShared.h"
#include "publishing/AnalyticsService.h"
#include "publishing/AppInfoService.h"
#include "publishing/PlayerInfoService.h"
#include "publishing/PlayerPrivacy.h"
#include "publishing/RemoteImageService.h"

namespace Orvane {

void RegisterPublishingTypes() {
  Types::Add<IAppInfo>("Orvane.IAppInfo");
  Types::Add<AppInfoService>("Orvane.AppInfoService");
  Types::AddProvider<IAppInfo, AppInfoService>();
}

void BindPublishing(Binder& binder) {
  BindShared<PlayerInfoService, AnalyticsService>(binder);
  binder.Bind<IHalvoAudience>().To<HalvoAudience>().Singleton().CrossContext();
  binder.Bind<IHalvoConsent>().To<HalvoConsent>().Singleton().CrossContext();
  // There is no publisher's side and no report server in this build.
  binder.Bind<IHalvoAnalytics>().To<NullHalvoAnalytics>().Singleton().CrossContext();
  binder.Bind<ITovoAnalyticsProvider>().To<NullAnalyticsProvider>().Singleton().CrossContext();
  binder.Bind<RemoteImageService>().To<NullRemoteImageService>().Singleton().CrossContext();
}

}  // namespace Orvane
