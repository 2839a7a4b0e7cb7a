// The publishing services of the phone, as the game reaches them. Each has a wrapper, and all wrappers sit on
// one object that outlives scenes. The phone answers later, with messages to that object: they can call the
// operations that the wrappers list, and nothing else.
//
// A call on a service that this build leaves out, or that the phone lacks, does nothing and gives false, 0,
// an empty text or none.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/assets/Resources.h"
#include "engine/device/Native.h"
#include "engine/device/PhoneNames.h"
#include "publishing/HalvoSingleton.h"

namespace Orvane {

// Which of the services this build uses: the resource "qvpIncludedServices".
class QvPIncludedServicesScriptableObject : public SettingsAsset {
 public:
  bool appsFlyer = false, analytics = false, banners = false, interstitials = false, rvs = false,
       crashTool = false, privacySettings = false, rateUs = false, openAds = false, rvInter = false,
       promotion = false, facebook = false;

  void Members(MemberList& list) override;
};

class QvPCore : public HalvoSingleton<QvPCore> {
 public:
  static constexpr const char* kObjectName = PhoneNames::kPluginObject;
  using Flag = bool QvPIncludedServicesScriptableObject::*;

  // Once. The phone then begins to tell how its services stand.
  void Setup();
  // True when something that the phone shows has used up the back key.
  bool OnBackPressed();
  // Rises with every start of the game; 0 without the service.
  std::int64_t GetSessionNumber();
  bool IsConnectedToTheInternet();
  bool IsRemoteConfigExistAndEnabled();

  // What follows is for the wrappers and the start of the services.

  // The service that the phone gives for this getter; none when it has none.
  NativeObject GetServiceJavaObject(const std::string& getter);
  NativeObject GetServiceManager();
  NativeObject GetCurrentActivity();
  std::string GetPackageInfo();
  // What the services were told about this one, as JSON.
  std::string GetConfigurationJson(const std::string& serviceName);
  // "otherwise" where the build does not say.
  bool IsIncluded(Flag service, bool otherwise);

 private:
  const NativeObject& Communication();

  bool isInitialized_ = false;
  NativeObject communication_, serviceManager_;
  std::shared_ptr<QvPIncludedServicesScriptableObject> includedServices_;
};

// The base of the wrappers.
class QvPService : public Component {
 protected:
  // The line is logged each time that the phone does not have the service.
  QvPService(const char* getter, const char* failure) : getter_(getter), failure_(failure) {}

  virtual bool IsIncluded() const { return true; }
  NativeObject Native();

  template <class R = void, class... A>
  R Call(const char* method, const A&... arguments) {
    const NativeObject service = Native();
    return service ? service.Call<R>(method, arguments...) : R();
  }

 private:
  const char* getter_;
  const char* failure_;
  NativeObject native_;
};

// The one wrapper of a kind.
template <class T>
Ref<T> QvP() {
  SceneObject& object = QvPCore::Instance()->Host();
  const Ref<T> known = object.Get<T>();
  return known ? known : object.Add<T>();
}

struct QvPUtils {
  // A text that ships with the game; none when it is missing. A package that is an address is read over the
  // web, which holds the game up for 8 seconds at the most.
  static std::optional<std::string> ReadStreamingAssetsFile(const std::string& relativePath);
};

}  // namespace Orvane
