#include <set>

#include "engine/motion/Tween.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/TextureImage.h"
#include "scenes-ui/SoundManager.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"
#include "studio/widgets/MivoPageButtons.h"
#include "studio/widgets/MivoScoundButton.h"
#include "studio/widgets/MivoStartButton.h"
#include "studio/widgets/MivoUIDataButton.h"
#include "studio/widgets/MivoUISelectableButton.h"
#include "tests/studio/WidgetTest.h"

namespace Tamsel {
namespace {

constexpr char kSound[] = "general_button";

class ButtonsTest : public WidgetTest {
 protected:
  ButtonsTest() {
    Get<MivoUIButtonClickSignal>().AddListener(
        [this](Ref<MivoUINormalButton> button) { clicked.push_back(button->ButtonKey()); });
  }

  Ref<MivoUINormalButton> ShowButton(const std::string& key) {
    const auto button = Show<MivoUINormalButton>("ui/TextButton");
    button->SetButtonKey(key);
    button->clickAudio = std::string(kSound);
    return button;
  }

  static bool IsHeard() {
    return std::ranges::any_of(Scenes::FindComponents<SoundSource>(), [](const Ref<SoundSource>& source) {
      return source->Playing() && source->Clip() && source->Clip()->Name().find(kSound) != std::string::npos;
    });
  }
  void Silence() { Get<SoundManager>().StopSoundLayer(SoundLayer::Main); }
  static std::string Picture(const MivoUINormalButton& button) {
    return button.MainImage()->Sprite()->AssetPath();
  }
  static float SizeOf(const Component& button) { return button.Host().Transform().LocalScale().x; }

  std::vector<std::string> clicked;  // as the whole game hears it
};

// A child must feel at once that the button has noticed.
TEST_F(ButtonsTest, AnswersInTheFrameOfThePress) {
  const auto button = ShowButton("go");
  const std::string rest = Picture(*button);
  Frames(2);
  Play::Press(Play::PointOf(button->Host()));
  EXPECT_EQ(Picture(*button), rest + "-pressed");
  EXPECT_GT(SizeOf(*button), 1);
  EXPECT_TRUE(IsHeard());
  RunFor(0.15);
  EXPECT_FLOAT_EQ(SizeOf(*button), 1.1f);

  Play::Release(Play::PointOf(button->Host()));
  EXPECT_EQ(Picture(*button), rest);
  EXPECT_LT(SizeOf(*button), 1.1f);
  RunFor(0.15);
  EXPECT_FLOAT_EQ(SizeOf(*button), 1);
  EXPECT_THAT(clicked, testing::ElementsAre("go"));
}

TEST_F(ButtonsTest, ObeysTheLockAndItsSwitches) {
  enum Lock { kFree, kLocked, kLockedWhilePressed };
  using Type = MivoUINormalButton::AudioPlayType;
  struct Case {
    Lock lock;
    bool handlesClick;
    Type audio;
    bool isHeardAtPress, isHeardAtRelease, isClicked;
  };
  const auto button = ShowButton("go");
  const Vector2 point = Play::PointOf(button->Host());
  for (const Case& c : {Case{kFree, true, Type::PressDown, true, true, true},
                        Case{kFree, true, Type::Click, false, true, true},
                        Case{kFree, false, Type::PressDown, true, true, false},
                        Case{kFree, false, Type::Click, false, false, false},
                        Case{kLocked, true, Type::PressDown, false, false, false},
                        Case{kLocked, true, Type::Click, false, false, false},
                        Case{kLockedWhilePressed, true, Type::Click, false, false, false}}) {
    SCOPED_TRACE(testing::Message() << "lock " << c.lock << ", handles clicks " << c.handlesClick
                                    << ", heard at " << EnumName(c.audio));
    button->handleClick = c.handlesClick;
    button->audioPlayType = c.audio;
    clicked.clear();
    Silence();
    controller->SetTouchEnable(c.lock != kLocked);
    Play::Press(point);
    EXPECT_EQ(IsHeard(), c.isHeardAtPress);
    EXPECT_EQ(SizeOf(*button) > 1, c.lock != kLocked);
    if (c.lock == kLockedWhilePressed) controller->SetTouchEnable(false);
    Play::Release(point);
    EXPECT_EQ(IsHeard(), c.isHeardAtRelease);
    EXPECT_EQ(clicked.size(), c.isClicked ? 1 : 0);
    // What was pressed before the lock still comes to rest.
    RunFor(0.2);
    EXPECT_FLOAT_EQ(SizeOf(*button), 1);
    EXPECT_EQ(Picture(*button).find("pressed"), std::string::npos);
    controller->SetTouchEnable(true);
  }
}

TEST_F(ButtonsTest, IsClickedByItsIdOrKeyThroughTheLock) {
  const auto byId = ShowButton(""), byKey = ShowButton("Common_Ok");
  byId->SetButtonID(MivoUIButtonID::Common_Ok);
  int clicks = 0;
  byId->OnClickEvent().Add(
      [&](const Ref<MivoUINormalButton>& button) { clicks += button == byId ? 1 : 100; });
  const TouchLock lock;
  auto& trigger = Get<MivoUIButtonTriggerClickSignal>();
  trigger.Dispatch(MivoUIButtonID::Common_Ok);
  EXPECT_EQ(clicks, 1);
  trigger.Dispatch(std::string("Common_Ok"));
  trigger.Dispatch(std::string("other"));
  EXPECT_EQ(clicks, 1);
  EXPECT_THAT(clicked, testing::ElementsAre("", "Common_Ok"));
  byId->handleClick = false;
  trigger.Dispatch(MivoUIButtonID::Common_Ok);
  EXPECT_EQ(clicks, 1);

  byId->SetButtonKey("new");
  EXPECT_EQ(byId->ButtonID(), MivoUIButtonID::None);
  EXPECT_FALSE(byId->UseButtonID());
}

// The finger lifts while nobody hears it.
TEST_F(ButtonsTest, ComesBackAtRestWhenHiddenUnderAFinger) {
  const auto button = ShowButton("go");
  const std::string rest = Picture(*button);
  Play::Press(Play::PointOf(button->Host()));
  RunFor(0.1);
  button->Host().SetActive(false);
  Play::Release({10, 10});
  button->Host().SetActive(true);
  EXPECT_EQ(Picture(*button), rest);
  EXPECT_FLOAT_EQ(SizeOf(*button), 1);
  RunFor(0.2);
  EXPECT_FLOAT_EQ(SizeOf(*button), 1);
}

TEST_F(ButtonsTest, AnswersWhileTheGameIsPausedAndLeavesOtherTweensAlone) {
  const auto button = ShowButton("go");
  Tween::MoveLocalY(button->Host(), 100, 10).RealTime();
  MivoMainController::PauseGame();
  Play::Press(Play::PointOf(button->Host()));
  RunFor(0.15);
  EXPECT_FLOAT_EQ(SizeOf(*button), 1.1f);
  RunFor(0.2);
  EXPECT_TRUE(Tween::Running(button->Host()));
  MivoMainController::ResumeGame();
}

// ---- Ready-made buttons

TEST_F(ButtonsTest, ShowsWhetherItIsChosen) {
  const auto button = Add<MivoUISelectableButton>();
  button->SetIsSelected(true);
  EXPECT_FALSE(button->MainImage()->Enabled());
  EXPECT_TRUE(button->Host().Active());
  button->SetIsSelected(false);
  EXPECT_TRUE(button->MainImage()->Enabled());
}

class ColourButton : public MivoUIDataButton<Colour, ColourButton> {};

TEST_F(ButtonsTest, CarriesWhatItStandsFor) {
  const auto button = Add<ColourButton>();
  button->SetButtonData({1, 0, 0, 1});
  Colour chosen;
  button->OnClickAction = [&](const Ref<ColourButton>& one) { chosen = one->ButtonData(); };
  Play::Tap(button->Host());
  EXPECT_EQ(chosen, Colour(1, 0, 0, 1));
  EXPECT_EQ(clicked.size(), 1);
}

TEST_F(ButtonsTest, SoundButtonSwitchesTheSoundAndTellsNobody) {
  const auto object = Instantiate(Template::FromJson(R"({
    "name": "Sound", "rect": {},
    "components": [{"Image": {}}, {"MivoScoundButton": {
      "onSprite": "ui/buttons/white-88-sound", "offSprite": "ui/buttons/white-88-mute",
      "pressSprite": "ui/buttons/white-88-sound-pressed"}}]})",
                                                     "sound"));
  object->SetParent(canvas, Keep::Local);
  const auto button = object->Get<MivoScoundButton>();
  Frames(1);
  EXPECT_EQ(Picture(*button), "ui/buttons/white-88-sound");
  Play::Tap(object);
  EXPECT_FALSE(MivoAudio::IsOn());
  EXPECT_EQ(Picture(*button), "ui/buttons/white-88-mute");
  // A finger that changes its mind.
  Play::Press(Play::PointOf(*object));
  Play::Move({10, 10});
  Play::Release({10, 10});
  EXPECT_EQ(Picture(*button), "ui/buttons/white-88-mute");
  Play::Tap(object);
  EXPECT_TRUE(MivoAudio::IsOn());
  EXPECT_THAT(clicked, testing::IsEmpty());
}

TEST_F(ButtonsTest, StartButtonPopsUpAndLeadsToTheMap) {
  const auto button = Add<MivoStartButton>();
  button->Host().SetActive(false);
  button->Show();
  EXPECT_FLOAT_EQ(SizeOf(*button), 0);
  RunFor(0.8);
  EXPECT_FLOAT_EQ(SizeOf(*button), 1);
  RunFor(1);
  EXPECT_NEAR(SizeOf(*button), 1.1f, 0.005f);
  button->OnButtonClick();
  EXPECT_FLOAT_EQ(SizeOf(*button), 1);
  EXPECT_TRUE(HasLogged("EnterScene is Map"));
  button->Hide();
  EXPECT_FALSE(button->Host().Active());
  EXPECT_THAT(clicked, testing::IsEmpty());
}

TEST_F(ButtonsTest, OtherGamesComeIntoViewOnceThereAreAny) {
  const auto object = Instantiate(Template::FromJson(R"({
    "name": "More games", "rect": {},
    "components": [{"TextureImage": {}}, {"MivoMoreAppButton": {
      "iconPathPrefix": "ui/battle_0", "targetTransform": ".",
      "showPosVec": [0, 50, 0], "hidePosVec": [0, -900, 0]}}]})",
                                                     "more games"));
  object->SetParent(canvas, Keep::Local);
  const auto icons = object->Get<TextureImage>();
  RunFor(2);
  EXPECT_EQ(object->Transform().LocalPosition().y, -900);
  EXPECT_TRUE(icons->Texture());
  ads->isReady = true;
  RunFor(2);
  EXPECT_EQ(object->Transform().LocalPosition().y, 50);

  // It shows one after another, also when it was away for a while.
  object->SetActive(false);
  object->SetActive(true);
  std::set<const Texture*> shown;
  for (int second = 0; second < 10; ++second) {
    shown.insert(icons->Texture().get());
    RunFor(1);
  }
  EXPECT_GT(shown.size(), 1);

  int asked = 0;
  Get<RequestAppShelfSignal>().AddListener([&asked] { ++asked; });
  Play::Tap(object);
  EXPECT_EQ(asked, 1);
  EXPECT_THAT(clicked, testing::IsEmpty());
  EXPECT_FALSE(HasLogged("DisplayImage")) << "it must not begin before it has its icons";
}

// ---- In a list

TEST_F(ButtonsTest, ScrollingAListByItsButtonsSelectsNothing) {
  const auto list = Show("ui/ItemList");
  const auto grid = list->FindNamed("Grid");
  UiRect::Of(*grid)->SetHeight(2000);
  const auto button = Show<MivoUINormalButton>("ui/TextButton", Vector2(0), grid);
  Frames(1);
  const Vector2 point = Play::PointOf(button->Host());
  const float before = grid->Transform().LocalPosition().y;
  Play::Drag(point, point + Vector2(0, 50));
  EXPECT_GT(grid->Transform().LocalPosition().y, before + 30);
  EXPECT_THAT(clicked, testing::IsEmpty());
  Play::Tap(button->Host());
  EXPECT_EQ(clicked.size(), 1);
}

}  // namespace
}  // namespace Tamsel
