/*
 * Connects the game to the phone's publishing services. Lookups form a chain: Communication finds
 * the phone's interface object, GetServiceManager asks it for the manager, and
 * GetServiceJavaObject asks the manager for one service, which QvPService then keeps for its
 * calls. A missing link yields an empty object that the next step checks for, so the queries end
 * in false, 0 or an empty text. Setup creates the wrappers before it tells the phone to start,
 * because the phone's messages need a receiver.
 */
#include "publishing/QvPCore.h"

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "foundation/AssetUtils.h"
#include "publishing/QvPAds.h"
#include "publishing/QvPPrivacySettings.h"
#include "publishing/QvPRateUs.h"
#include "publishing/QvPSocial.h"

namespace Orvane {

void QvPIncludedServicesScriptableObject::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("appsFlyer", appsFlyer);
  list("analytics", analytics);
  list("banners", banners);
  list("interstitials", interstitials);
  list("rvs", rvs);
  list("crashTool", crashTool);
  list("privacySettings", privacySettings);
  list("rateUs", rateUs);
  list("openAds", openAds);
  list("rvInter", rvInter);
  list("promotion", promotion);
  list("facebook", facebook);
}

// ---- QvPCore

void QvPCore::Setup() {
  if (isInitialized_) return Log::Warning("QvPCore::Setup:: was called already in this lifecycle.");
  isInitialized_ = true;
  Log::Info("QvPCore::Setup");
  // A message to one that is not there yet would be lost.
  QvP<QvPPrivacySettings>();
  QvP<QvPInterstitials>();
  QvP<QvPRewardedAds>();
  QvP<QvPPromotion>();
  QvP<QvPCrossPromotion>();
  QvP<QvPSocial>();
  QvP<QvPOpenAds>();
  if (const NativeObject& phone = Communication()) {
    phone.Call("setup");
  } else {
    // Without the phone's services no message about consent will come, so the mode is declared
    // ready here for those who wait for it.
    QvP<QvPPrivacySettings>()->TriggerOnConsentModeReady();
  }
}

const NativeObject& QvPCore::Communication() {
  // Standalone or in the editor an empty object is the expected answer, so no error is logged.
  // Once found, the object is kept; a failed search is repeated at the next call.
  if (communication_ || IsStandalone() || Application::IsEditor()) return communication_;
  if (const NativeClass phone = Native::FindClass("QvPCommunicationInterface")) {
    communication_ = phone.CallStatic<NativeObject>("getInstance");
    Log::Info("QvPCore::AndroidImpl created");
  } else {
    Log::Error("QvPCore::AndroidImpl: the phone has no publishing services");
  }
  return communication_;
}

NativeObject QvPCore::GetServiceManager() {
  if (!serviceManager_ && Communication())
    serviceManager_ = Communication().Call<NativeObject>("getServiceManager");
  return serviceManager_;
}

NativeObject QvPCore::GetServiceJavaObject(const std::string& getter) {
  const NativeObject manager = GetServiceManager();
  return manager ? manager.Call<NativeObject>(getter) : NativeObject();
}

NativeObject QvPCore::GetCurrentActivity() {
  return GetServiceJavaObject("getActivity");
}

std::string QvPCore::GetPackageInfo() {
  const NativeObject manager = GetServiceManager();
  return manager ? manager.Call<std::string>("getPackageInfo") : "";
}

std::string QvPCore::GetConfigurationJson(const std::string& serviceName) {
  const NativeObject all = GetServiceJavaObject("getQvpConfiguration");
  const NativeObject part = all ? all.Call<NativeObject>("getConfiguration", serviceName) : NativeObject();
  return part ? part.Call<std::string>("toString") : "";
}

bool QvPCore::OnBackPressed() {
  const bool isClosed = QvP<QvPRateUs>()->HandleAndroidBackPressed();
  const NativeObject manager = GetServiceManager();
  // The phone is asked even if QvPRateUs has already used the key, because its call stands left of
  // the ||. With isClosed true and the phone answering false, the result is still true.
  return (manager && manager.Call<bool>("onBackPressed")) || isClosed;
}

std::int64_t QvPCore::GetSessionNumber() {
  const NativeObject sessions = GetServiceJavaObject("getSessionMgr");
  return sessions ? sessions.Call<std::int64_t>("getSessionNumber") : 0;
}

bool QvPCore::IsConnectedToTheInternet() {
  const NativeObject connectivity = GetServiceJavaObject("getConnectivityManager");
  return connectivity && connectivity.Call<bool>("isConnectedToTheInternet");
}

bool QvPCore::IsRemoteConfigExistAndEnabled() {
  const NativeObject config = GetServiceJavaObject("getRemoteConfig");
  return config && config.Call<bool>("isEnabled");
}

bool QvPCore::IsIncluded(Flag service, bool otherwise) {
  if (!includedServices_)
    includedServices_ = Resources::Load<QvPIncludedServicesScriptableObject>("qvpIncludedServices");
  // Without the resource the caller's default decides: analytics passes true and counts as
  // included, the ads pass false and count as left out.
  return includedServices_ ? (*includedServices_).*service : otherwise;
}

// ---- QvPService

NativeObject QvPService::Native() {
  // Asked first, so that a service the build leaves out neither reaches the phone nor logs a
  // failure.
  if (!IsIncluded()) return nullptr;
  if (!native_) native_ = QvPCore::Instance()->GetServiceJavaObject(getter_);
  if (!native_) Log::Error(failure_);
  return native_;
}

// ---- QvPUtils

std::optional<std::string> QvPUtils::ReadStreamingAssetsFile(const std::string& relativePath) {
  return AssetUtils::ReadStreamingAssetsFile(relativePath);
}

}  // namespace Orvane
