// The base of tests that talk to the phone: the player's home is an empty folder, and an object notes down
// what the phone tells the game.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Members.h"
#include "engine/device/PhoneNames.h"
#include "engine/scene/FrameLoop.h"
#include "tests/support/EnvironmentVariable.h"
#include "tests/support/GameTest.h"
#include "tests/support/Phone.h"

namespace engine {

// What all objects below were told, one line each: "OnInterstitialClosed" or "OnRewardedAdsClosed {…}".
inline std::vector<std::string> told;

class Told : public Component {
 public:
  void Members(MemberList& list) override {
    Component::Members(list);
    list.Operation("OnConsentProcessDone", &Told::Note<0>);
    list.Operation("CloseLoadingScreen", &Told::Note<1>);
    list.Operation("OnRewardedAdsReady", &Told::Note<2>);
    list.Operation("OnRewardedAdsShown", &Told::Note<3>);
    list.Operation("OnRewardedAdsClosed", &Told::Note<4>);
    list.Operation("OnInterstitialLoaded", &Told::Note<5>);
    list.Operation("OnPrivacySettingsPopUpClosed", &Told::Note<6>);
    list.Operation("OnPermissionsRequestResult", &Told::Note<7>);
    list.Operation("OnNativeAndroidResume", &Told::Note<8>);
    list.Operation("OnForgetMe", &Told::NoteForgetMe);
  }

 private:
  static constexpr const char* kNames[] = {"consent done",   "loading done", "video ready",
                                           "video shown",    "video closed", "interstitial ready",
                                           "privacy closed", "permissions",  "resumed"};
  template <int which>
  void Note(std::string text) {
    told.push_back(kNames[which] + (text.empty() ? "" : " " + text));
  }
  void NoteForgetMe() { told.push_back("forgotten"); }
};

class DeviceTest : public GameTest {
 protected:
  DeviceTest() {
    told.clear();
    for (const char* name : {PhoneNames::kPluginObject, PhoneNames::kEventObject}) {
      const Ref<SceneObject> object = SceneObject::Create(name);
      Scenes::KeepAlive(object);
      object->Add<Told>();
    }
  }

  // Ends the game and starts it again on the same phone.
  static void Restart() { FrameLoop::Shutdown(); }

  // The publishing services as the game reaches them.
  static NativeObject Service(std::string_view getter) { return Manager().Call<NativeObject>(getter); }
  static NativeObject Communication() {
    return Native::FindClass("QvPCommunicationInterface").CallStatic<NativeObject>("getInstance");
  }
  static NativeObject Manager() { return Communication().Call<NativeObject>("getServiceManager"); }
  static void StartServices(std::string_view configuration = "{}") {
    Communication().Call("setup");
    Native::FindClass("ServiceManager").CallStatic(PhoneNames::kStart, configuration, NativeObject());
  }
  static NativeObject Activity() {
    return Native::FindClass(PhoneNames::kPlayer).StaticField<NativeObject>("currentActivity");
  }

 private:
  const EnvironmentVariable home_{"HOME", Folder().string()}, settings_{"XDG_CONFIG_HOME", std::nullopt};
};

}  // namespace engine
