#include <filesystem>

#include "engine/core/Files.h"
#include "engine/device/Application.h"
#include "engine/device/PhoneNames.h"
#include "engine/device/PhoneRun.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/view/DeviceCamera.h"
#include "tests/engine/device/DeviceTest.h"

namespace engine {
namespace {

using testing::Contains;
using testing::ElementsAre;

using PhoneTest = DeviceTest;

// Where the game looks for its expansion file, found the way it goes.
std::string ExpansionFile(const NativeObject& activity) {
  const NativeClass environment = Native::FindClass("android.os.Environment");
  if (environment.CallStatic<std::string>("getExternalStorageState") != "mounted") return "";
  const auto folder =
      environment.CallStatic<NativeObject>("getExternalStorageDirectory").Call<std::string>("getPath");
  const auto package = activity.Call<std::string>("getPackageName");
  const int version = activity.Call<NativeObject>("getPackageManager")
                          .Call<NativeObject>("getPackageInfo", package, 0)
                          .Field<int>("versionCode");
  return folder + "/Android/obb/" + package + "/main." + std::to_string(version) + "." + package + ".obb";
}

TEST_F(PhoneTest, TheGameFindsItsExpansionFile) {
  const std::string file = ExpansionFile(Activity());
  EXPECT_TRUE(Files::Exists(file)) << file;
  const int sdk = Native::FindClass("android.os.Build$VERSION").StaticField<int>("SDK_INT");
  EXPECT_TRUE(sdk != 23 && sdk != 24) << "these ask for permissions before the game starts";

  std::filesystem::remove(file);
  const NativeObject client = Native::FindClass(PhoneNames::kDownloadClient).New();
  EXPECT_FALSE(client.Call<bool>("getIsFinish"));
  client.Call("Check", Activity());
  EXPECT_TRUE(Files::Exists(file));
  EXPECT_TRUE(client.Call<bool>("getIsFinish"));
  EXPECT_EQ(client.Call<int>("getDownloadState"), 5);
  EXPECT_GT(client.Call<NativeObject>("GetProgressInfo").Field<std::int64_t>("mOverallProgress"), 0);
}

TEST_F(PhoneTest, PermissionsAnswerOnceAndLater) {
  Phone phone;
  Phone::Refuse("b");
  const NativeClass permissions = Native::FindClass(PhoneNames::kPermissions);
  const NativeObject heard =
      permissions.New(Activity(), Native::Listener([](const std::string& method, const std::string& text) {
                        told.push_back(method + " " + text);
                      }));
  EXPECT_TRUE(heard.Call<bool>("checkSelfPermission", "a"));
  EXPECT_FALSE(heard.Call<bool>("checkSelfPermission", "b"));
  heard.Call("requestPermissions", "a;b");
  permissions.New(Activity(), Native::FindClass(PhoneNames::kPermissionsDelegate).New())
      .Call("requestPermissions", "b");
  EXPECT_TRUE(told.empty());
  Frames(2);
  EXPECT_THAT(told, ElementsAre("onRequestPermissionsResult a;True;b;False", "permissions b;False"));
}

// The game opens the settings page and asks again right after it.
TEST_F(PhoneTest, ARefusalHoldsUntilThePlayerTakesItBack) {
  Phone phone;
  const auto openSettings = [] {
    const NativeObject uri =
        Native::FindClass("android.net.Uri").CallStatic<NativeObject>("parse", "package:x");
    const auto action = Native::FindClass("android.provider.Settings")
                            .StaticField<std::string>("ACTION_APPLICATION_DETAILS_SETTINGS");
    Activity().Call("startActivity", Native::FindClass("android.content.Intent").New(action, uri));
  };
  CameraTexture camera;
  openSettings();
  Phone::Press("Camera");
  Phone::PressBack();
  EXPECT_EQ(Phone::Shown(), "");
  camera.Start();
  EXPECT_FALSE(camera.Playing());

  Restart();
  const NativeObject permissions =
      Native::FindClass(PhoneNames::kPermissions)
          .New(Activity(),
               Native::Listener([](const std::string&, const std::string& text) { told.push_back(text); }));
  EXPECT_FALSE(permissions.Call<bool>("checkSelfPermission", "android.permission.CAMERA"));
  openSettings();
  permissions.Call("requestPermissions", "android.permission.CAMERA");
  Frames(10);
  EXPECT_TRUE(told.empty()) << "the player is still choosing";
  Phone::Press("Camera");
  Phone::PressBack();
  Frames();
  EXPECT_THAT(told, ElementsAre("android.permission.CAMERA;True"));
  camera.Start();
  EXPECT_TRUE(camera.Playing());
}

TEST_F(PhoneTest, TheServicesReportTheirStartOnce) {
  Communication().Call("setup");
  Frames(3);
  EXPECT_TRUE(told.empty());
  StartServices();
  Frames(3);
  EXPECT_THAT(told, ElementsAre("consent done", "loading done {\"result\":true}",
                                "video ready {\"loaded\":true,\"error\":\"\"}"));
  StartServices();
  Frames(3);
  EXPECT_EQ(told.size(), 3u);
}

TEST_F(PhoneTest, AVideoEndsWithItsReward) {
  const NativeObject videos = Service("getRewardedAds");
  EXPECT_TRUE(videos.Call<bool>("isReady"));
  EXPECT_TRUE(videos.Call<bool>("show", "shoes"));
  EXPECT_FALSE(videos.Call<bool>("show", "shoes")) << "one at a time";
  EXPECT_TRUE(told.empty());
  RunFor(2.9);
  EXPECT_EQ(Phone::Shown(), "Thank you!");
  EXPECT_THAT(told, ElementsAre("video shown"));
  RunFor(0.3);
  EXPECT_EQ(Phone::Shown(), "");
  EXPECT_THAT(told, ElementsAre("video shown", "video closed {\"shouldReward\":true}"));
  RunFor(4);
  EXPECT_EQ(told.size(), 2u);
  EXPECT_TRUE(videos.Call<bool>("show", "hat"));
}

TEST_F(PhoneTest, AVideoRestsWhileThePlayerIsAway) {
  Service("getRewardedAds").Call<bool>("show", "shoes");
  RunFor(0.5);
  FrameLoop::SetPaused(true);
  Time::Skip(10);
  FrameLoop::SetPaused(false);
  RunFor(2.3);
  EXPECT_EQ(Phone::Shown(), "Thank you!") << "the rest of it is still to be seen";
  RunFor(0.4);
  EXPECT_EQ(Phone::Shown(), "");
}

TEST_F(PhoneTest, NothingElseIsReadyUnlessATestSaysSo) {
  const std::pair<const char*, const char*> services[] = {
      {"getInterstitials", "show"}, {"getCrossPromotion", "show"}, {"getPromotion", "showStand"}};
  for (const auto& [getter, show] : services) EXPECT_FALSE(Service(getter).Call<bool>(show, "map")) << getter;
  StartServices();
  Frames();
  told.clear();
  Phone::SetReady("Interstitials", true);
  Phone::SetReady("Interstitials", true);
  Frames();
  EXPECT_THAT(told, ElementsAre("interstitial ready {\"loaded\":true,\"error\":\"\"}"));
  EXPECT_TRUE(Service("getInterstitials").Call<bool>("show", "map"));
}

TEST_F(PhoneTest, ItRemembersThePlayer) {
  const NativeObject privacy = Service("getPrivacySettings");
  EXPECT_EQ(privacy.Call<std::string>("getConsentStr"), "ne");
  EXPECT_TRUE(privacy.Call<bool>("shouldShowAgeGate"));
  privacy.Call("setConsent", "NPA");
  privacy.Call("setAge", 9);
  const auto session = Service("getSessionMgr").Call<std::int64_t>("getSessionNumber");
  EXPECT_GE(session, 1);
  EXPECT_EQ(Service("getSessionMgr").Call<std::int64_t>("getSessionNumber"), session);

  Restart();
  EXPECT_EQ(Service("getSessionMgr").Call<std::int64_t>("getSessionNumber"), session + 1);
  EXPECT_EQ(Service("getPrivacySettings").Call<std::string>("getConsentStr"), "NPA");
  EXPECT_FALSE(privacy.Call<bool>("shouldShowAgeGate"));
  privacy.Call("forgetUser");
  EXPECT_EQ(privacy.Call<std::string>("getConsentStr"), "ne");
  EXPECT_TRUE(privacy.Call<bool>("shouldShowAgeGate"));

  Restart();
  Files::Write(Files::PersistentFolder() / "phone.json", "{\"sessions\":");
  EXPECT_EQ(Service("getSessionMgr").Call<std::int64_t>("getSessionNumber"), 1)
      << "a damaged memory starts anew";
}

TEST_F(PhoneTest, EachServiceGetsItsPartOfTheConfiguration) {
  StartServices(R"({"other": {"a": [1, "}"]}, "ads": {"b": {"c": 2}}, "text": "x"})");
  const std::pair<const char*, const char*> cases[] = {
      {"other", R"({"a": [1, "}"]})"}, {"ads", R"({"b": {"c": 2}})"}, {"text", "{}"}, {"missing", "{}"}};
  for (const auto& [service, part] : cases) {
    EXPECT_EQ(Service("getQvpConfiguration")
                  .Call<NativeObject>("getConfiguration", service)
                  .Call<std::string>("toString"),
              part);
  }
}

TEST_F(PhoneTest, EveryPauseEndsWithAMessage) {
  Activity();
  FrameLoop::SetPaused(true);
  FrameLoop::SetPaused(false);
  Frames();
  EXPECT_THAT(told, ElementsAre("resumed"));
}

TEST_F(PhoneTest, TestsAnswerInItsPlace) {
  Phone phone;
  phone.Answer("SDK_INT", 23);
  phone.Answer("Interstitials.isReady", true);
  phone.RemoveClass("android.os.Build");
  EXPECT_EQ(Native::FindClass("android.os.Build$VERSION").StaticField<int>("SDK_INT"), 23);
  EXPECT_TRUE(Service("getInterstitials").Call<bool>("isReady"));
  EXPECT_FALSE(Service("getCrossPromotion").Call<bool>("isReady"));
  EXPECT_FALSE(Native::FindClass("android.os.Build"));
  Service("getAnalytics").Call("logEvent", std::int64_t{6}, "levelUp", "{}", false, true);
  ASSERT_EQ(phone.Count("Analytics.logEvent"), 1);
  EXPECT_EQ(phone.Calls("logEvent")[0].arguments[1], NativeValue("levelUp"));
}

TEST_F(PhoneTest, SharingHandsOverOneThing) {
  Phone phone;
  const NativeClass share = Native::FindClass(PhoneNames::kSharePlugin);
  share.CallStatic(PhoneNames::kShare, "Look!", "/tmp/a.png", "https://example.com", nullptr, "image/png",
                   true, "");
  share.CallStatic(PhoneNames::kShare, nullptr, nullptr, "https://example.com", nullptr, "text/plain", false,
                   "To:");
  EXPECT_THAT(phone.Opened(), ElementsAre("https://example.com"));
  EXPECT_EQ(Phone::Shown(), "Share");
  Phone::Press("Open");
  EXPECT_THAT(phone.Opened(), ElementsAre("https://example.com", "/tmp/a.png"));
  EXPECT_EQ(Phone::Shown(), "");
}

TEST_F(PhoneTest, TheCardForSharingIsNeverEmpty) {
  const Phone phone;
  const std::string link = "https://example.com", file = (Folder() / "dance.mp4").string();
  const struct {
    std::string text, file, words;
  } cases[] = {{"Look! " + link, "", "Look!"}, {link, "", link}, {"", file, "dance.mp4"}};
  for (const auto& [text, path, words] : cases) {
    Native::FindClass(PhoneNames::kSharePlugin)
        .CallStatic(PhoneNames::kShare, text, path, link, nullptr, nullptr, true, nullptr);
    ASSERT_TRUE(PhoneRun::Now().Card());
    std::vector<std::string> shown;
    for (const PhoneCard::Item& item : PhoneRun::Now().Card()->items) shown.push_back(item.text);
    EXPECT_THAT(shown, Contains(words));
    Phone::PressBack();
  }
}

}  // namespace
}  // namespace engine
