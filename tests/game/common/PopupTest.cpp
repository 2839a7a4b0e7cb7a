// The shell's small popups and buttons: for developers, for parents, and for the publisher.
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextureImage.h"
#include "game/common/CommonGenericPopup.h"
#include "game/common/GameAgeGate.h"
#include "game/common/GameDebugSkipRVPopup.h"
#include "game/common/RoleFigure.h"
#include "game/contest/ContestData.h"
#include "game/progress/CountryJsonData.h"
#include "game/progress/MivoGcGpgsService.h"
#include "kernel/LifeSignals.h"
#include "publishing/IHalvoEventSystem.h"
#include "publishing/IRateUsService.h"
#include "scenes-ui/SoundManager.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

class PopupTest : public ProgramTest {
 protected:
  void Tap(const std::string& key) { Play::Tap(FindByKey<MivoUINormalButton>(key)->Host()); }
  void ShowPopup(const std::string& path) {
    MivoMainController::ShowPopup(path);
    RunFor(0.6);
  }
  void ExpectClosed() {
    RunFor(0.6);
    EXPECT_FALSE(MivoMainController::isPopupShowing());
  }
};

// Each brings a veil of its own: nobody darkens the scene for it.
TEST_F(PopupTest, ThePopupLiesBetweenThePlayerAndTheScene) {
  Open("Empty");
  for (const std::string name :
       {"AchievementPopup", "DebugSkipRVPopup", "GameAgeGatePopup", "Map_Video", "Panel_RateUSPop",
        "Popup/PausePopup", "Popup/SaveVideoPopup", "Popup/TrophyPopup", "ShowAlertViewUIPrefab",
        "native/SimpleAlertView", "popups/ShapingNamePopup", "prefabs/DanceStudioTryPopup",
        "prefabs/ViewAchievementsPopup"}) {
    const auto popup = Resources::Load<Template>(name);
    ASSERT_TRUE(popup) << name;
    const SceneObject& root = popup->Root();
    const auto veil = root.Get<Image>();
    EXPECT_TRUE(veil && veil->Touchable()) << name;
    EXPECT_EQ(UiRect::Of(root)->AnchorHigh() - UiRect::Of(root)->AnchorLow(), Vector2(1)) << name;
  }
}

// It has no button to report, and nobody hears of one.
TEST_F(PopupTest, TheBackKeyClosesAPopupWithoutACross) {
  Open("Empty");
  int closed = 0;
  const Ref<TextPopup> popup = SceneObject::Create("Popup")->Add<TextPopup>();
  popup->onClose = [&closed] { ++closed; };
  RunFor(0.6);
  Play::PressKey(Key::Escape);
  RunFor(0.6);
  EXPECT_EQ(closed, 1);
}

// Some come by themselves, as at the end of a battle.
TEST_F(PopupTest, AFingerThatTapsAboutAnswersNoPopup) {
  Open("Empty");
  MivoRoot::Bind<ContestData>();
  int felt = 0;
  MivoRoot::GetInstance<MivoUIButtonClickSignal>()->AddListener(
      MivoUIButtonClickSignal::Listener([&](const Ref<MivoUINormalButton>&) { ++felt; }));
  for (const auto& [name, button] : {std::pair("Panel_RateUSPop", "Later"), {"Popup/TrophyPopup", "Close"}}) {
    ShowPopup(name);
    const Vector2 place = Play::PointOf(*Find(button));
    Play::PressKey(Key::Escape);
    RunFor(2);
    Play::Press(place);
    MivoMainController::ShowPopup(name);
    RunFor(0.4);
    Play::Release(place);
    RunFor(0.1);
    TapOnAndOn(place, 3);
    EXPECT_EQ(felt, 0) << name;
    Play::PressKey(Key::Escape);
    RunFor(2);
    // The other hand, which has been elsewhere.
    Play::Tap(Vector2(100, 100));
    MivoMainController::ShowPopup(name);
    RunFor(0.2);
    Play::Tap(place);
    EXPECT_EQ(felt, 0) << name;
    Play::PressKey(Key::Escape);
    RunFor(2);
  }
}

// ---- How old are you?

class AgeGateTest : public PopupTest {
 protected:
  AgeGateTest() {
    Open("Empty");
    MivoGcGpgsService::Instance()->ShowAgeGatePopup();
    RunFor(0.6);
  }
  static int Age() { return Scenes::FindComponent<GameAgeGateManagerView>()->CurAge(); }
  static int StoredAge() { return Record().GetInt("GameAgeGateAgeKey"); }
};

TEST_F(AgeGateTest, TurnsByArrowsTapsFingersAndTheMouse) {
  UseUsualScreen();
  EXPECT_EQ(Age(), -1);
  Tap("AgeGateOK");
  EXPECT_FALSE(Record().HasKey("GameAgeGateAgeKey")) << "nobody is \"--\" years old";
  const auto wheel = Find("GameAgeGatePopup(Clone)/Panel/Wheel");
  const Vector2 middle = Play::PointOf(*wheel);
  const auto after = [&](const std::function<void()>& action) {
    action();
    RunFor(1);
    return Age();
  };
  EXPECT_EQ(after([&] { Tap("AgeGateDown"); }), 1);
  EXPECT_EQ(after([&] { Tap("AgeGateDown"), Tap("AgeGateDown"); }), 3);
  EXPECT_EQ(after([&] { Tap("AgeGateUp"); }), 2);
  // The click that ends a drag is no tap on the number below it. The next one is.
  EXPECT_EQ(after([&] { Play::Drag(middle, middle + Vector2(0, 128)); }), 4);
  EXPECT_EQ(after([&] { Play::Tap(middle - Vector2(0, 128)); }), 6);
  EXPECT_EQ(after([&] { Play::TurnWheel(middle, 2), Play::TurnWheel(middle, -0.5f); }), 4);
  EXPECT_EQ(after([&] { Play::TurnWheel(middle, -0.5f), Play::TurnWheel(middle, -1); }), 6);
  // Round the wheel, the oldest stand before the first.
  EXPECT_EQ(after([&] { Play::Drag(middle + Vector2(0, 150), middle - Vector2(0, 150), 60); }), 1);
  EXPECT_EQ(after([&] { Tap("AgeGateUp"), Tap("AgeGateUp"); }), 81);
  EXPECT_TRUE(wheel->Child(81)->Active()) << "the wheel shows no number";
  Tap("AgeGateOK");
  EXPECT_EQ(StoredAge(), 81);
  ExpectClosed();
  EXPECT_EQ(phone.Calls("PrivacySettings.setAge").size(), 1u);
}

TEST_F(AgeGateTest, FingersTurnItFromAnywhereOnTheBoard) {
  UseUsualScreen();
  const Vector2 beside = Play::PointOf(*Find("GameAgeGatePopup(Clone)/Panel/Wheel")) - Vector2(180, 0);
  Play::Drag(beside, beside + Vector2(0, 128));
  RunFor(1);
  EXPECT_EQ(Age(), 2);
  Play::Tap(beside - Vector2(0, 64));
  RunFor(1);
  EXPECT_EQ(Age(), 2) << "there is no number to tap";
  // A flick goes on by itself.
  Play::Press(beside);
  for (const float way : {32.0f, 64.0f}) Play::Move(beside + Vector2(0, way));
  Play::Release(beside + Vector2(0, 96));
  RunFor(1);
  EXPECT_GT(Age(), 5);
}

TEST_F(AgeGateTest, ItsCharacterIsAsSharpAsTheWindow) {
  const auto figure = Scenes::FindComponent<RoleFigure>();
  for (const int height : {768, 1152, 900}) {
    Screen::Simulate(height * 16 / 9, height);
    RunFor(0.6);
    const float pixels = UiRect::Of(figure->Host())->Height() * static_cast<float>(height) / 768;
    EXPECT_NEAR(figure->Host().Get<TextureImage>()->Texture()->Height(), pixels, 1) << height;
  }
}

TEST_F(AgeGateTest, WhoeverSkipsItCountsAsAChild) {
  Tap("age_skip");
  Play::PressKey(Key::Escape);
  EXPECT_FALSE(FrameLoop::Quitting()) << "too late to leave the question open";
  ExpectClosed();
  EXPECT_EQ(StoredAge(), 11);
  EXPECT_FALSE(MivoGcGpgsService::Instance()->IsGcGpgsAllowed());
}

// ---- Where the player lives

TEST_F(PopupTest, KnowsThePhonesCountry) {
  for (const auto& [language, country] : std::initializer_list<std::pair<std::string, std::string>>{
           {"de_AT", "at"}, {"pt-BR", "br"}, {"en", "us"}, {"", "us"}, {"en_", "us"}}) {
    phone.Answer("getCurrentLanguage", language);
    EXPECT_EQ(GetCountrySimpleName(), country) << language;
  }
}

// ---- Rate us

class Rater : public NullRateUsService {
 public:
  void DialogResultEvent(RateUsDialogResult result, bool never, bool /*userAction*/) override {
    answers.push_back(std::string(EnumName(result)) + (never ? ", never again" : ""));
  }
  static inline std::vector<std::string> answers;
};

TEST_F(PopupTest, TheServiceHearsWhetherThePlayerWantsToRate) {
  Rater::answers.clear();
  Open("Empty");
  MivoRoot::BindType<IRateUsService, Rater>();
  ShowPopup("GamePopups/RateUsModal");
  Tap("RateNow");
  EXPECT_TRUE(MivoMainController::isPopupShowing()) << "the phone's page lies over it";
  Tap("AskMe"), Tap("AskMe");  // takes it back
  Tap("Later");
  ExpectClosed();
  ShowPopup("GamePopups/RateUsModal");
  Tap("AskMe");
  Play::PressKey(Key::Escape);
  ExpectClosed();
  EXPECT_THAT(Rater::answers, testing::ElementsAre("Rate, never again", "Close", "Close, never again"));
}

// ---- Settings

TEST_F(PopupTest, SettingsMuteMusicAndSoundsApart) {
  Open("Empty");
  MivoRoot::GetInstance<RequestOpenSettingsSignal>()->Dispatch();
  RunFor(0.6);
  const auto sounds = MivoRoot::GetInstance<SoundManager>();
  Tap("Sound");
  EXPECT_TRUE(sounds->IsLayerMuted(SoundLayer::Main));
  EXPECT_FALSE(sounds->IsLayerMuted(SoundLayer::Music));
  Tap("Music");
  Tap("Sound");
  Picture("settings");
  EXPECT_TRUE(sounds->IsLayerMuted(SoundLayer::Music));
  EXPECT_FALSE(sounds->IsLayerMuted(SoundLayer::Main));
  Tap("Close");
  ExpectClosed();
}

// ---- For developers

TEST_F(PopupTest, ADeveloperMaySkipTheVideo) {
  Open("Empty");
  for (const std::string answer : {"SkipVideo", "WatchVideo"}) {
    std::optional<bool> isSkipped;
    MivoMainController::ShowPopup<GameDebugSkipRVPopup>("DebugSkipRVPopup")->onButtonClicked =
        [&](bool isYes) { isSkipped = isYes; };
    RunFor(0.6);
    Tap(answer);
    ExpectClosed();
    EXPECT_EQ(isSkipped, answer == "SkipVideo");
  }
}

// ---- The publisher's pages

class Hub : public Object, public IHalvoEventSystem {
 public:
  void PauseGameMusicEventNotification(std::int64_t, bool, const std::string&) override {}
  Event<>& onHalvoReady() override { return ready; }
  Event<> ready;
};

TEST_F(PopupTest, WhoGaveAConsentCanChangeIt) {
  const auto hub = std::make_shared<Hub>();
  Open("Empty");
  MivoRoot::BindValue<IHalvoEventSystem>(hub);
  Open("CoverPage");
  const auto isShown = [this](const std::string& name) {
    return Find("Interface/Corners")->Child(name)->ActiveInHierarchy();
  };
  EXPECT_FALSE(isShown("PrivacySettings"));
  Play::Tap(Find("Interface/Corners/Privacy"));
  Play::Tap(Find("Interface/Corners/Terms"));
  ASSERT_EQ(phone.Opened().size(), 2u);
  EXPECT_NE(phone.Opened()[0], phone.Opened()[1]);

  // The phone asks while the game starts.
  phone.Answer("getConsentStr", "NPA");
  hub->ready.Raise();
  EXPECT_TRUE(isShown("PrivacySettings"));
  EXPECT_FALSE(isShown("Privacy") || isShown("Terms"));
  Play::Tap(Find("Interface/Corners/PrivacySettings"));
  EXPECT_EQ(phone.Count("PrivacySettings.showPrivacySettings"), 1);
}

}  // namespace
}  // namespace Game
