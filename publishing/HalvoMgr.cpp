#include "publishing/HalvoMgr.h"

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "foundation/DataElement.h"
#include "publishing/HalvoAnalyticsService.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoLocations.h"
#include "publishing/HalvoRewardedAds.h"
#include "publishing/HalvoSmallServices.h"
#include "publishing/HalvoUtils.h"
#include "publishing/QvPAds.h"

namespace Orvane {
namespace {

template <class T>
std::shared_ptr<Object> MakeService() {
  return std::make_shared<T>();
}

// Banners have no class in this build.
const std::map<std::string, std::shared_ptr<Object> (*)()> kClasses = {
    {"HalvoLocationManagerService", &MakeService<HalvoLocationManagerService>},
    {"HalvoRewardedAds", &MakeService<HalvoRewardedAds>},
    {"HalvoAnalyticsService", &MakeService<HalvoAnalyticsService>},
    {"HalvoRateUsService", &MakeService<HalvoRateUsService>},
    {"HalvoSocialService", &MakeService<HalvoSocialService>},
    {"HalvoShareService", &MakeService<HalvoShareService>},
    {"HalvoAppsFlyerService", &MakeService<HalvoAppsFlyerService>},
    {"HalvoAudience", &MakeService<HalvoAudience>},
    {"HalvoConsent", &MakeService<HalvoConsent>},
};

}  // namespace

// ---- Services

Ref<Object> HalvoMgr::GetService(const std::string& className) {
  if (!halvoSetup_) {
    Log::Error("halvo setup was not finished yet, halvo services are not registered !");
    return nullptr;
  }
  std::shared_ptr<Object>& service = services_[className];
  if (service) return service;
  const auto known = kClasses.find(className);
  if (known != kClasses.end()) service = known->second();
  if (!service) Log::Info("Could not initiate " + className);
  return service;
}

Ref<IHalvoLocationManagerService> HalvoMgr::GetLocationManagerService() {
  return GetService("HalvoLocationManagerService").As<IHalvoLocationManagerService>();
}
Ref<IHalvoRewardedAds> HalvoMgr::GetRewardedAdsService() {
  return GetService("HalvoRewardedAds").As<IHalvoRewardedAds>();
}
Ref<IHalvoBanners> HalvoMgr::GetBannersService() {
  return GetService("HalvoBannersService").As<IHalvoBanners>();
}
Ref<IHalvoAnalytics> HalvoMgr::GetAnalyticsService() {
  return GetService("HalvoAnalyticsService").As<IHalvoAnalytics>();
}
Ref<IHalvoRateUs> HalvoMgr::GetRateUs() {
  return GetService("HalvoRateUsService").As<IHalvoRateUs>();
}
Ref<IHalvoSocial> HalvoMgr::GetSocial() {
  return GetService("HalvoSocialService").As<IHalvoSocial>();
}
Ref<IHalvoShare> HalvoMgr::GetShare() {
  return GetService("HalvoShareService").As<IHalvoShare>();
}
Ref<IHalvoAppsFlyer> HalvoMgr::GetAppsFlyerService() {
  return GetService("HalvoAppsFlyerService").As<IHalvoAppsFlyer>();
}
Ref<IHalvoAudience> HalvoMgr::GetAudience() {
  return GetService("HalvoAudience").As<IHalvoAudience>();
}
Ref<IHalvoConsent> HalvoMgr::GetConsentService() {
  return GetService("HalvoConsent").As<IHalvoConsent>();
}

// ---- The start

bool HalvoMgr::Setup() {
  if (halvoSetup_) return true;
  halvoSetup_ = nativeHalvoStarted_ = true;
  const auto build = Resources::Load<HalvoSerializedData>("HalvoSerializedData");
  HalvoUtils::NativeLog(build ? build->ToString() : "LogHalvoVersions:: null");
  GetLocationManagerService()->Setup();
  if (const auto banners = GetBannersService()) banners->Setup();
  GetRewardedAdsService()->Setup();
  GetAnalyticsService()->Setup();
  appLifeCycleMgr_.Init();
  ListenToPhone();
  ReadAdditionalConfig();
  QvP<QvPOpenAds>()->OnShowingOpenAdsHasFinished.Add(this, &HalvoMgr::OnOpenAdsFinished);
  QvPCore::Instance()->Setup();
  SetupNativeHalvo();
  return true;
}

void HalvoMgr::ListenToPhone() {
  QvP<QvPPrivacySettings>()->Register({this, &HalvoMgr::OnConsentDone});
  QvP<QvPPrivacySettings>()->OnRemoteConsentModeReadyEvent.Add([](ConsentFormType type) {
    HalvoEventSystem::Instance()->OnRemoteConsentModeReady(R"({"consentFormType":")" + EnumName(type) +
                                                           "\"}");
  });
}

void HalvoMgr::ReadAdditionalConfig() {
  const std::string text =
      QvPUtils::ReadStreamingAssetsFile("qvp/configurations/additionalConfig.json").value_or("");
  Log::Info("additionalConfigStr = " + text);
  Guard(this, [&] {
    if (text.empty()) return;
    const DataElement screen = DataElement::Parse(text)["openAdsCustomSplashPrefab"];
    if (screen.DataType() != DataType::String) return;
    QvP<QvPOpenAds>()->CustomLoadingScreen = screen.ToString();
    Log::Info("openAdsCustomSplashPrefab = " + screen.ToString());
  });
  Log::Info("Passed additional config.");
}

// The game can be played without it.
void HalvoMgr::SetupNativeHalvo() {
  const std::string configuration = QvPUtils::ReadStreamingAssetsFile("halvo_google.json").value_or("");
  const NativeClass services = Native::FindClass("ServiceManager");
  const NativeObject activity = QvPCore::Instance()->GetCurrentActivity();
  if (configuration.empty() || !services || !activity) {
    Log::Error("HalvoMgr:: SetupNativeHalvo: Internal error." + activity.ClassName());
  } else {
    services.CallStatic(PhoneNames::kStart, configuration, activity);
  }
  appLifeCycleMgr_.OnResume();
}

void HalvoMgr::OnOpenAdsFinished(std::optional<QvPILRDData> /*earned*/) {
  OpenAdsFinishedEvent.Raise();
}

// ---- The rest

bool HalvoMgr::OnBackPressed() {
  return QvPCore::Instance()->OnBackPressed();
}

void HalvoMgr::ReportLevel(int level) {
  const NativeObject popups = QvPCore::Instance()->GetServiceJavaObject("getPopUpMgr");
  if (popups) popups.Call("setLevel", level);
}

std::string HalvoMgr::BundleIdentifier() const {
  return HalvoUtils::BundleIdentifier();
}

std::string HalvoMgr::GetStore() const {
  return EnumName(Application::Platform());
}

}  // namespace Orvane
