// What the game asks of the phone, with the game's own alerts between.
#include <cstdlib>
#include <filesystem>

#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/device/PhoneNames.h"
#include "publishing/AndroidPermissionsWrapper.h"
#include "studio/device/MivoNative.h"
#include "studio/screens/AppServices.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/screens/PopupSignals.h"
#include "studio/texts/MivoLanguage.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/widgets/SimpleAlertView.h"
#include "tests/support/ProgramTest.h"

namespace Tamsel {
namespace {

constexpr char kRefused[] = "PermissionRequestFlag";

class PhoneServicesTest : public ProgramTest {
 protected:
  PhoneServicesTest() {
    AndroidPermissionsWrapper::Reset();
    MivoLocalization::Reset();
    MivoLanguageSetting::Reset();
    Open();
  }

  // Asks, and remembers the answer.
  void Ask(const std::string& permission) {
    answer.reset();
    MivoMainController::Instance()->Run(MivoMainController::PluginManager()->RequestPermission(
        permission, "Please!", [this](bool isGranted) { answer = isGranted; }));
    RunFor(0.6);  // for an alert to grow
  }
  static bool IsAlertOpen() { return Scenes::FindComponent<PermissionPopupControl>() != nullptr; }
  void Press(const char* key) {
    Play::Tap(FindByKey<MivoUINormalButton>(key)->Host());
    RunFor(1);
  }

  std::optional<bool> answer;
};

TEST_F(PhoneServicesTest, WhatIsAllowedNeedsNoQuestion) {
  Ask(MivoPluginManager::PERMISSION_CAMERA);
  EXPECT_EQ(answer, true);
  Ask("android.permission.CALL_PHONE");
  EXPECT_EQ(answer, false) << "nobody knows it";
  EXPECT_EQ(phone.Count("requestPermissions"), 0);
  EXPECT_FALSE(IsAlertOpen());

  AndroidPermissionsWrapper::Reset();
  phone.RemoveClass(PhoneNames::kPermissions);
  Ask(MivoPluginManager::PERMISSION_CAMERA);
  EXPECT_EQ(answer, false) << "this phone has no permissions to give";
}

// Whoever waits for the answer must get it, or the game would not go on.
TEST_F(PhoneServicesTest, AFullDiskSwallowsNoRefusal) {
  const auto file = Files::PersistentFolder() / "preferences.json";
  std::filesystem::remove(file);
  std::filesystem::create_directory(file);  // which cannot be replaced
  Phone::Refuse(MivoPluginManager::PERMISSION_CAMERA);
  Ask(MivoPluginManager::PERMISSION_CAMERA);
  EXPECT_EQ(answer, false);
  std::filesystem::remove(file);
}

TEST_F(PhoneServicesTest, WhoRefusedOnceIsShownTheSettings) {
  Phone::Refuse(MivoPluginManager::PERMISSION_READ_EXTERNAL_STORAGE);
  Phone::Refuse(MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE);
  Ask(MivoPluginManager::PERMISSION_READ_EXTERNAL_STORAGE);
  EXPECT_EQ(answer, false) << "the first time the phone asks by itself";
  EXPECT_EQ(Preferences::GetInt(kRefused), 2);

  // One question covers reading and writing.
  Ask(MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE);
  ASSERT_TRUE(IsAlertOpen());
  Press("ShowAlertViewTwo");
  EXPECT_EQ(answer, false);
  EXPECT_FALSE(IsAlertOpen());
  EXPECT_EQ(phone.Count("requestPermissions"), 1);
  EXPECT_EQ(phone.Count("startActivity"), 0);

  Ask(MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE);
  Press("ShowAlertViewOne");
  EXPECT_EQ(phone.Count("startActivity"), 1);
  Phone::Allow(MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE);
  Phone::PressBack();
  WaitFor([&] { return answer.has_value(); });
  EXPECT_EQ(answer, true);
}

TEST_F(PhoneServicesTest, AReasonIsGivenWhereThePhoneWantsOne) {
  Phone::Refuse(MivoPluginManager::PERMISSION_CAMERA);
  phone.Answer("shouldShowRequestPermissionRationale", true);
  Ask(MivoPluginManager::PERMISSION_CAMERA);
  ASSERT_TRUE(IsAlertOpen());
  EXPECT_EQ(phone.Count("requestPermissions"), 0);
  Press("ShowAlertViewOne");
  EXPECT_EQ(phone.Count("requestPermissions"), 1);
  EXPECT_EQ(answer, false);
}

// Another question, or a call, may push the phone's question aside; it then answers with nothing.
TEST_F(PhoneServicesTest, AQuestionThatIsBrokenOffCountsAsNo) {
  Phone::Refuse(MivoPluginManager::PERMISSION_CAMERA);
  phone.Answer("requestPermissions", {});
  Ask(MivoPluginManager::PERMISSION_CAMERA);
  const auto permissions = AndroidPermissionsWrapper::Instance();
  permissions->PassOnRequestPermissionsResult({MivoPluginManager::PERMISSION_READ_EXTERNAL_STORAGE}, {true});
  Frames(2);
  EXPECT_FALSE(answer) << "that was another question";
  permissions->PassOnRequestPermissionsResult({}, {});
  Frames(2);
  EXPECT_EQ(answer, false);
}

// The back key stands for the second button, or for the only one.
TEST_F(PhoneServicesTest, TheBackKeyAnswersAnAlert) {
  for (const std::string second : {"", "Two"}) {
    std::optional<bool> isFirst;
    const auto manager = MivoMainController::PluginManager();
    manager->Run(manager->ShowAlert("Title", "Message", "One", second, [&](bool first) { isFirst = first; }));
    RunFor(0.6);
    Play::PressKey(Key::Escape);
    WaitFor([&] { return isFirst.has_value(); });
    EXPECT_EQ(isFirst, second.empty());
    RunFor(1);
  }
}

// All popups may be closed at once: whoever waits for an answer must not wait for ever.
TEST_F(PhoneServicesTest, AnAlertThatIsClosedCountsAsNo) {
  std::optional<bool> isFirst;
  const auto manager = MivoMainController::PluginManager();
  manager->Run(manager->ShowAlert("Title", "Message", "One", "Two", [&](bool first) { isFirst = first; }));
  RunFor(0.6);
  ASSERT_TRUE(IsAlertOpen());
  MivoRoot::GetInstance<MivoRemovePopupSignal>()->Dispatch();
  WaitFor([&] { return isFirst.has_value(); });
  EXPECT_EQ(isFirst, false);
}

TEST_F(PhoneServicesTest, APhotoMovesIntoTheGallery) {
  const EnvironmentVariable home("HOME", Folder().string());
  const auto file = Folder() / "Dancer.png";
  std::optional<bool> isSaved;
  const auto save = [&] {
    ASSERT_TRUE(Files::Write(file, Texture(8, 8).EncodePng()));
    isSaved.reset();
    SaveImageSignal signal;
    CommandBinder& commands = MivoRoot::Context()->Commands();
    if (!MivoRoot::Context()->Binder().Has<SaveImageSignal>()) {
      commands.Bind<SaveImageSignal>().To<SaveImageCommand>();
    }
    MivoRoot::GetInstance<SaveImageSignal>()->Dispatch(file.string(), [&](bool saved) { isSaved = saved; });
    WaitFor([&] { return isSaved.has_value(); });
    Frames(2);
    EXPECT_FALSE(Files::Exists(file));
  };
  save();
  EXPECT_EQ(isSaved, true);
  EXPECT_THAT(Files::List(Folder() / "Pictures"), testing::ElementsAre("Dancer.png"));
  EXPECT_EQ(Phone::Toast(), "Your photo is saved!");

  Phone::Refuse(MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE);
  save();
  EXPECT_EQ(isSaved, false);
  EXPECT_EQ(Files::List(Folder() / "Pictures").size(), 1u);
}

TEST_F(PhoneServicesTest, ThePhonesAlertAnswersOnce) {
  std::string pressed;
  const auto run = [&](const std::string& other) {
    pressed.clear();
    MivoMainController::Instance()->Run(MivoNative::ShowAlertView(
        "Title", "Message", "Yes", [&] { pressed += "first"; }, other, [&] { pressed += "other"; }));
    Frames(2);
  };
  run("No");
  Phone::Press("Yes");
  Frames(2);
  EXPECT_EQ(pressed, "first");
  run("No");
  Phone::PressBack();
  Frames(2);
  EXPECT_EQ(pressed, "other");
  run("");
  Phone::PressBack();
  Frames(2);
  EXPECT_EQ(pressed, "first");
}

TEST_F(PhoneServicesTest, ASimpleAlertTakesOnePress) {
  std::vector<std::string> pressed;
  SimpleAlertView::Show("Title", "Message", "Yes", "No",
                        [&](const std::string& text) { pressed.push_back(text); });
  const auto view = Scenes::FindComponent<SimpleAlertView>();
  ASSERT_TRUE(view);
  view->OnButtonClick();
  EXPECT_TRUE(pressed.empty()) << "it is still growing";
  WaitFor([&] { return view->IsShowed(); });
  view->OnButtonClick();
  view->OnOtherButtonClick();
  WaitFor([&] { return !Scenes::FindComponent<SimpleAlertView>(); });
  EXPECT_THAT(pressed, testing::ElementsAre("Yes"));

  // The back key presses the last button.
  SimpleAlertView::Show("Title", "Message", "Fine", "",
                        [&](const std::string& text) { pressed.push_back(text); });
  RunFor(1);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_THAT(pressed, testing::ElementsAre("Yes", "Fine"));
}

TEST_F(PhoneServicesTest, TheGameIsToldWhenThePlayerLeaves) {
  // The end of the game counts as well, when this test is over.
  const auto plans = std::make_shared<int>(0);
  MivoRoot::GetInstance<RequestGeneralLocalNotificationSignal>()->AddListener([plans] { ++*plans; });
  MivoMainController::PluginManager()->OnPause(true);
  MivoMainController::PluginManager()->OnPause(false);
  EXPECT_EQ(*plans, 1);
}

TEST_F(PhoneServicesTest, ThePublisherGreetsOnceThePlayerPlays) {
  const auto greets = [this] {
    ForgetLog();
    MivoRoot::GetInstance<HalvoSessionStartSignal>()->Dispatch();
    return HasLogged("Attempting to show start");
  };
  MivoGlobalData::SetGamePlayIsStarted(false);
  EXPECT_FALSE(greets());
  MivoGlobalData::SetGamePlayIsStarted(true);
  EXPECT_TRUE(greets());
  MivoGlobalData::SetGamePlayIsStarted(false);
}

}  // namespace
}  // namespace Tamsel
