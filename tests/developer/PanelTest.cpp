// The developer's panel over the running game, used with fingers.
#include "data/IGameDB.h"
#include "data/ServerTime.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "foundation/ServerLoggerProvider.h"
#include "game/opening/IntroSceneManager.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/TutorialPosition.h"
#include "network/NetworkCheck.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"
#include "tests/support/ProgramTest.h"

namespace Orvane {
namespace {

using namespace Game;

const std::string kPanel = "DebugCanvas(Clone)/Panel";

class PanelTest : public ProgramTest {
 protected:
  PanelTest() {
    Application::Simulate(Application::Simulated{.isDevelopment = true, .isDebug = true});
    Screen::Simulate(1280, 720);
    Open("CoverPage");
  }

  static bool IsShown(const std::string& path) { return !!Scenes::Find(path); }
  void TapButton() { Play::Tap(Find("DebugCanvas(Clone)/Button")); }
  void OpenPanel() {
    TapButton();
    TapButton();
  }
  Ref<SceneObject> Part(const std::string& name) { return Find(kPanel)->FindNamed(name); }
  void Tap(const std::string& name) { Play::Tap(Part(name)); }
  std::string TextOf(const std::string& name) { return Part(name)->Find<Label>()->Text(); }

  // The rows of the open suite, from the top.
  Ref<SceneObject> Row(int index) { return Find("Panel/Rows")->Child(index); }
  void RunCase(int index) { Play::Tap(Row(index)->Child("Act")); }
  Colour ResultOf(int index) { return Row(index)->Child("Result")->Get<Image>()->Colour(); }
  std::string DetailsOf(int index) { return Row(index)->Child("Details")->Get<Label>()->Text(); }
};

TEST_F(PanelTest, TheButtonShowsTheGamesToolsThenThePanelThenNothing) {
  constexpr const char* kSteps[] = {"10", "01", "00", "10"};
  for (const std::string step : kSteps) {
    TapButton();
    EXPECT_EQ(IsShown("GameDebugCanvas(Clone)"), step[0] == '1');
    EXPECT_EQ(IsShown(kPanel), step[1] == '1');
  }
}

TEST_F(PanelTest, ATaskIsDoneAtATouch) {
  SetPosition(Record(), TutorialPosition::LaterBattles);
  Record().SetData(IntroSceneManager::IntroEnterKey, true);
  Record().SetHintMap(true);
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  RunFor(1);
  TapButton();
  Frames(1);
  Picture("game-tools");
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  const auto task = challenge->GetNextTask();
  Play::Tap(Find("GameDebugCanvas(Clone)/Finish"));
  EXPECT_TRUE(challenge->CheckTaskComplete(task->m_sceneID));
  EXPECT_FALSE(challenge->CheckTaskComplete()) << "one at a time";
  Play::Tap(Find("GameDebugCanvas(Clone)/Finish"));
  EXPECT_TRUE(challenge->CheckTaskComplete());
}

TEST_F(PanelTest, TimeIsSkipped) {
  OpenPanel();
  const auto clock = MivoRoot::GetInstance<ServerTime>();
  const DateTime before = clock->GetLocalTime();
  for (const char* key : {"Day", "Hour", "Hour", "Minute"}) Tap(key);
  EXPECT_EQ((clock->GetLocalTime() - before).Text().substr(0, 7), "1.02:01");
  Frames(1);
  EXPECT_EQ(TextOf("Time"), clock->GetLocalTime().Text());
}

TEST_F(PanelTest, OnlyATypedNumberSwitchesThePlayer) {
  OpenPanel();
  const std::pair<const char*, bool> cases[] = {{"", false}, {"Ann", false}, {"42", true}};
  for (const auto& [text, isSwitching] : cases) {
    Part("NextPlayer")->Get<TextInput>()->SetText("");
    ForgetLog();
    Tap("NextPlayer");
    if (*text) Play::Type(text);
    Play::PressKey(Key::Return);
    EXPECT_EQ(HasLogged("SwitchUser"), isSwitching) << text;
  }
}

TEST_F(PanelTest, TheNetworkCanSeemToBeGone) {
  OpenPanel();
  const auto network = MivoRoot::GetInstance<NetworkCheck>();
  Tap("Offline");
  EXPECT_TRUE(network->IsFakingNoConnection());
  Tap("Offline");
  EXPECT_FALSE(network->IsFakingNoConnection());
}

TEST_F(PanelTest, TheLogIsReadAndSent) {
  const auto log = [](const std::string& text) {
    Log::Info("Shop", text);
    FrameLoop::Step();
  };
  OpenPanel();
  log("before");
  for (int i = 0; i < 3; ++i) Tap("Log");  // on, off, on
  Tap("Clear");
  log("a hat is sold");
  const std::string text = TextOf("LogView");
  EXPECT_EQ(Split(text, "Shop: a hat is sold\n").size(), 2u) << text;
  EXPECT_EQ(text.find("before"), std::string::npos);
  log(std::string(15000, 'x'));
  log("the end");
  EXPECT_EQ(Utf16Length(TextOf("LogView")), 14000 + Utf16Length("Shop: the end\n"));
  Picture("log");

  Tap("Clear");
  log("50 % & more");
  Tap("Send");
  ASSERT_EQ(phone.Opened().size(), 1u);
  const std::string& mail = phone.Opened().front();
  EXPECT_TRUE(mail.starts_with("mailto:support@example.com?subject=Dress%20%26%20Dance%20-%20")) << mail;
  EXPECT_NE(mail.find("Shop%3A%2050%20%25%20%26%20more"), std::string::npos) << mail;
  EXPECT_TRUE(Scenes::FindComponent<ServerLoggerProvider>()) << "and may be read on a desktop meanwhile";
}

TEST_F(PanelTest, TheGameIsPlayedThroughTheLog) {
  const Ref<SceneObject> canvas = SceneObject::Create("Game");
  canvas->Add<Canvas>();
  const Ref<SceneObject> object = SceneObject::Create("Hat");
  object->Add<Image>();
  object->SetParent(canvas, Keep::Local);
  int clicks = 0;
  object->Add<Button>()->Clicked().Add([&] { ++clicks; });
  OpenPanel();
  Tap("Log");
  Log::Info("Shop", "a hat is sold");
  Play::Tap(object);
  EXPECT_EQ(clicks, 0);
  Tap("Glass");
  Picture("glass");
  Play::Tap(object);
  EXPECT_EQ(clicks, 1);
}

// The address comes from a server, and must not add files or receivers.
TEST_F(PanelTest, AMailGoesToAPlainAddressOnly) {
  OpenPanel();
  Tap("Log");
  for (const std::string address : {"a@b.c?attach=/etc/passwd", "a@b.c&cc=d@e.f", "a%40b@c.d", "", "a@b.c"}) {
    MivoRoot::GetInstance<IGameDB>()->SaveConfig(
        "general_parameter_config", "TovoAdminEmail",
        R"({"id":"TovoAdminEmail","type":"string","value":")" + address + R"("})");
    MivoRoot::GetInstance<SyncConfigsSignal>()->Dispatch({"general_parameter_config"});
    Tap("Send");
  }
  ASSERT_EQ(phone.Opened().size(), 1u);
  EXPECT_TRUE(phone.Opened().front().starts_with("mailto:a@b.c?subject="));
}

TEST_F(PanelTest, SuitesShowHowTheirCasesWent) {
  OpenPanel();
  Tap("Log");
  Tap("Requests");
  RunCase(0);
  RunCase(1);
  Frames(1);
  Picture("suite-requests");
  EXPECT_EQ(ResultOf(0), Colour(0, 1, 0));
  EXPECT_EQ(ResultOf(1), Colour(1, 0, 0));
  EXPECT_EQ(DetailsOf(1), "Failed");
  Play::PressKey(Key::Escape);
  EXPECT_FALSE(IsShown("DebugTestSuite(Clone)"));
  EXPECT_TRUE(IsShown(kPanel));
}

TEST_F(PanelTest, ACaseThatMissesSomethingDoesNotRun) {
  OpenPanel();
  Phone::SetReady("RewardedAds", false);
  Tap("Publishing");
  // It was asked when the suite was opened.
  Phone::SetReady("RewardedAds", true);
  RunCase(1);
  Frames(1);
  Picture("suite-publishing");
  EXPECT_EQ(ResultOf(1), Colour(1, 0, 1));
  EXPECT_EQ(DetailsOf(1), "Rewarded ads are not ready");
  EXPECT_EQ(phone.Count("RewardedAds.show"), 0);
  Play::Tap(Find("Panel/Close"));

  RunFor(0.5);  // whoever taps on does not mean what has just come
  Tap("Publishing");
  RunCase(1);
  WatchVideo();
  EXPECT_EQ(ResultOf(1), Colour(0, 1, 0));
  EXPECT_EQ(DetailsOf(1), "Successfully shown");
}

}  // namespace
}  // namespace Orvane
