#include <algorithm>

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleEntity.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/tutorial/MivoStoryDialogDB.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "game/tutorial/MivoStoryDialogManager.h"
#include "studio/resources/MivoLoad.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/game/tutorial/TutorialTest.h"

namespace Game {
namespace {

using engine::Play;

class TalkTest : public TutorialTest {
 protected:
  using Dialog = std::shared_ptr<MivoStoryDialogDataModel>;

  // What nobody has in the table is shown as it is.
  static Dialog Say(const std::vector<std::string>& texts) {
    return MivoStoryDialogDB::GeneralCenter("", texts, texts);
  }
  void Run(const std::vector<Dialog>& dialogs, const std::string& flag = "") {
    const auto event = std::make_shared<FTUEDoDialogEvent>();
    event->InitEvent(dialogs, flag);
    const auto step = std::make_shared<FTUEStep>(std::vector<FTUEEventGroup>{{event}});
    Start(std::make_shared<FTUEStory>(1, std::vector{step}));
  }
  static Image& Mask() { return *Scenes::Find("Mask canvas/Mask")->Get<Image>(); }
  static int Talks() { return static_cast<int>(Scenes::FindComponents<MivoStoryDialogItemControl>().size()); }
};

// Whether they talk to the end or are sent away, nobody stays behind.
TEST_F(TalkTest, WhoeverHearsOfALineFindsItsSpeaker) {
  OpenScene();
  const auto manager = MivoStoryDialogManager::Instance();
  for (const bool isToTheEnd : {true, false}) {
    const Dialog girl = MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, {"girl"}, {"girl"});
    const Dialog man = MivoStoryDialogDB::GeneralRight(GameRoleID::IntroMan, {"man"}, {"man"});
    std::vector<bool> isThere;
    Find("SceneManager")
        ->Transform()
        .Run(manager->ShowChatDialog(girl, man, [&](int, Dialog, Ref<MivoStoryDialogItemControl> speaker) {
          isThere.push_back(!!speaker->InFront());
        }));
    for (const std::size_t lines : {1u, 2u}) {
      WaitFor([&] { return isThere.size() == lines; });
      EXPECT_TRUE(isThere.back()) << lines;
      RunFor(0.5);
      isToTheEnd || lines == 1 ? TapMask() : manager->CleanAllDialog();
    }
    RunFor(1.5);
    EXPECT_EQ(Talks(), 0);
    EXPECT_FALSE(Scenes::Find("Stage"));
  }
}

TEST_F(TalkTest, EachTextIsClosedOnceByATapOrTheBackKey) {
  OpenScene();
  int closed = 0;
  const Dialog dialog = Say({"one", "two", "three"});
  dialog->m_action = [&](MivoSceneID scene) { closed += scene == MivoSceneID::Spa ? 1 : 0; };
  dialog->m_sceneID = MivoSceneID::Spa;
  Run({dialog});
  RunFor(0.4);
  EXPECT_EQ(Spoken(), "one");
  // It still grows: neither a tap nor the key counts, and the key leaves no scene.
  TapMask();
  Play::PressKey(Key::Escape);
  EXPECT_EQ(closed, 0);
  RunFor(0.15);
  TapMask();
  TapMask();
  EXPECT_EQ(closed, 1);
  RunFor(0.7);
  EXPECT_EQ(Spoken(), "two");
  Play::PressKey(Key::Escape);
  Play::PressKey(Key::Escape);
  EXPECT_EQ(closed, 2);
  RunFor(0.7);
  EXPECT_EQ(Spoken(), "three");
  TapMask();
  RunFor(1.3);
  EXPECT_EQ(closed, 3);
  EXPECT_EQ(Talks(), 0);
}

// The action of the intro's last text is the only way on: nothing on the screen may close it without.
TEST_F(TalkTest, EveryPlaceOfTheTalkLeadsOn) {
  OpenScene();
  int closed = 0;
  const std::vector<std::string> texts(5, "text");
  for (const Dialog& dialog : {MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, texts, texts),
                               MivoStoryDialogDB::GeneralRight(GameRoleID::IntroMan, texts, texts)}) {
    dialog->m_action = [&](MivoSceneID) { ++closed; };
    closed = 0;
    Run({dialog});
    RunFor(0.7);
    const Ref<SceneObject> bubble = Find("Bubble");
    const Vector2 middle = Play::PointOf(*bubble), corner = UiRect::Of(*bubble)->Size() * 0.5f - 16.0f;
    int taps = 0;
    for (const Vector2& point :
         {middle, middle + corner, middle + corner * Vector2(-1, 1), Play::PointOf(*bubble->Child("Next")),
          Play::PointOf(*bubble->Child("Name"))}) {
      Play::Tap(point);
      EXPECT_EQ(closed, ++taps);
      RunFor(0.7);
    }
    RunFor(1.3);
  }
}

TEST_F(TalkTest, HintsAndClosesByItselfWhenAskedTo) {
  OpenScene();
  const Dialog dialog = Say({"one"});
  dialog->tipEnable = dialog->autoClose = true;
  Run({dialog});
  RunFor(4.5);
  EXPECT_FALSE(Scenes::Find("Next/Tip"));
  RunFor(0.3);
  const Ref<SceneObject> hand = Find("Next/Tip");
  const UiRect& next = *UiRect::Of(*Find("Bubble/Next"));
  EXPECT_TRUE(next.Area().Contains(Vector2(next.ToLocal(hand->Transform().Position()))));
  RunFor(3.7);
  EXPECT_TRUE(FTUEDoDialogEvent::m_isRunning);
  RunFor(1.5);
  EXPECT_FALSE(FTUEDoDialogEvent::m_isRunning);
}

// The way on is at the right edge of narrow screens.
TEST_F(TalkTest, AllOfTheHandIsSeenOnEachScreen) {
  UseUsualScreen();
  OpenScene();
  const Dialog dialog = MivoStoryDialogDB::GeneralRight(GameRoleID::IntroMan, {"text"}, {"text"});
  dialog->tipEnable = true;
  Run({dialog});
  WaitFor([] { return !!Scenes::Find("Next/Tip"); });
  for (const int width : {1366, 1024}) {
    Screen::Simulate(width, 768);
    Frames(2);
    EXPECT_LT(Find("Next/Tip")->Transform().ToWorld({85, -110, 0}).x, width);
  }
}

TEST_F(TalkTest, OneMaskServesAllTalksOfAnEvent) {
  OpenScene();
  const Dialog clear = Say({"clear"}), black = Say({"black"});
  clear->hasBlackMask = false;
  Run({clear, black});
  WaitForText();
  EXPECT_TRUE(Mask().Touchable());
  EXPECT_EQ(Mask().Colour().a, 0);
  TapMask();
  WaitFor([] { return Spoken() == "black"; });
  EXPECT_EQ(Mask().Colour().a, 0);
  RunFor(0.7);
  TapMask();
  RunFor(2);
  EXPECT_FALSE(Mask().Touchable());
  Run({black});
  WaitForText();
  EXPECT_FLOAT_EQ(Mask().Colour().a, 164 / 255.0f);
}

// The ranking shows itself first, and goes on after the talk.
TEST_F(TalkTest, WaitsForABusyScene) {
  OpenScene();
  const Ref<SceneObject> flag = Place("Rank/Flag");
  Run({Say({"one"})}, "Rank/Flag");
  RunFor(1);
  EXPECT_EQ(Talks(), 0);
  EXPECT_TRUE(FTUEDoDialogEvent::m_isRunning);
  flag->SetActive(false);
  WaitForText();
  TapMask();
  RunFor(2);
  EXPECT_TRUE(flag->Active());
}

// A battle leaves for the map in the middle of a word. Nothing of it may stay there and keep the fingers off.
TEST_F(TalkTest, AnEndingSceneTakesItsTalkAlong) {
  OpenScene();
  Run({MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, {"one"}, {"one"})});
  WaitForText();
  EXPECT_EQ(Mask().Colour().a, 164 / 255.0f);
  OpenScene();
  EXPECT_FALSE(FTUEDoDialogEvent::m_isRunning);
  EXPECT_EQ(Talks(), 0);
  EXPECT_EQ(Mask().Colour().a, 0);
  EXPECT_FALSE(Mask().Touchable());
  EXPECT_FALSE(Scenes::Find("Stage/Camera")) << "the speaker still stands there";
  // The next one is heard as usual.
  Run({Say({"two"})});
  WaitForText();
  EXPECT_EQ(Spoken(), "two");
}

TEST_F(TalkTest, ThePlayersCharacterSpeaksUnderItsNameAndLooksAsEver) {
  OpenScene();
  Global().recordStateModel()->SetRecordRoleName(GameRoleID::Mivo, "<b>Chris</b>");
  for (const auto& [player, name] :
       {std::pair(GameRoleID::Mivo, "<b>Chris</b>"), std::pair(GameRoleID::Vade, "Vade")}) {
    Global().SetCurGameRoleId(player);
    const bool isGirl = player == GameRoleID::Mivo;
    Global().AddMakeupItem(
        {isGirl ? MivoMakeupCategory::GirlSkinColor : MivoMakeupCategory::BoySkinColor, 5});
    Run({MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, {"one"}, {"one"})});
    WaitForText();
    const Ref<Label> label = Find("Bubble/Name/Text")->Get<Label>();
    EXPECT_EQ(label->Text(), name);
    EXPECT_EQ(label->Lines().Glyphs().size(), label->Text().size()) << "taken for marks";
    EXPECT_EQ(label->Lines().LineCount(), 1) << "it leaves its plate";
    const Ref<SceneObject> speaker = Find("Stage")->Child(EnumName(player));
    ASSERT_TRUE(speaker) << "nobody stands there";
    const auto head = speaker->Get<MivoRoleEntity>()->Body()->GetRenderer(MivoRoleRendererID::Head);
    EXPECT_LT(head->OwnMaterial()->Colour().b, 0.3f) << "the skin is another one";
    TapMask();
    RunFor(2);
    EXPECT_FALSE(Scenes::Find("Stage/Camera"));
  }
}

// Where there are no blanks, a word may go on in the next line, but not with its last letter alone.
bool LeavesALetterBehind(const std::string& words, const TextLayout& lines) {
  for (std::string_view rest = words; !rest.empty();) {
    const std::size_t start = words.size() - rest.size();
    engine::TakeCharacter(rest);
    const bool isFirst = start > 0 && lines.Cursor(start).y < lines.Cursor(start - 1).y;
    for (const char* mark : {"！", "？", "。", "、"})
      if (isFirst && rest.starts_with(mark)) return true;
  }
  return false;
}

TEST_F(TalkTest, EveryTextFitsItsBubbleInEveryLanguage) {
  OpenScene();
  const auto bubble = [this](const std::string& name) {
    return MivoLoad::Instantiate(name, Find("Interface")->Transform())
        ->FindNamed("Bubble")
        ->FindNamed("Text");
  };
  const Ref<SceneObject> large = bubble("StoryDialogLeft"), opponent = bubble("StoryDialogLeftOpponent"),
                         map = bubble("StoryDialogCenter"), note = bubble("StoryDialogCenterDU"),
                         hint = bubble("StoryDialogLeftDU");
  int count = 0;
  for (const auto& [key, texts] : MivoLocalization::GetDictionary()) {
    const bool isStory = key.starts_with("txt_ftue_intro_") || key.starts_with("txt_ftue_mission") ||
                         key.starts_with("txt_battle4_");
    if (!isStory || key.ends_with("_coach")) continue;
    const auto isOneOf = [&key](std::initializer_list<const char*> parts) {
      return std::ranges::any_of(parts, [&key](const char* part) { return key.find(part) + 1 > 0; });
    };
    const Ref<SceneObject>& text = isOneOf({"talk13", "talk14"})                               ? opponent
                                   : isOneOf({"talk5", "talk9b", "talk10", "hint1", "talk12"}) ? map
                                   : isOneOf({"mission1_talk7", "mission1_talk8"})             ? note
                                   : isOneOf({"hint3"})                                        ? hint
                                                                                               : large;
    const Vector2 room = UiRect::Of(*text)->Size();
    EXPECT_GE(text->Get<Label>()->FontSize(), 40);
    for (const std::string& words : texts) {
      const TextLayout lines(words, {text->Get<Label>()->FontSize(), room.x});
      EXPECT_LE(lines.Size().y, room.y) << key << ": " << words;
      EXPECT_LE(lines.LineCount(), 2) << key << ": " << words;
      EXPECT_FALSE(LeavesALetterBehind(words, lines)) << key << ": " << words;
      ++count;
    }
  }
  EXPECT_GT(count, 400);
}

TEST_F(TalkTest, PartsOfATextAreComputedWhenItIsShown) {
  OpenScene();
  int count = 0;
  const auto number = [&] { return std::to_string(++count); };
  const Dialog dialog =
      MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, {"{0}"}, {"{0} and {1}", "{0}"}, {{number, number}});
  EXPECT_EQ(count, 0);
  dialog->FreshText();
  EXPECT_THAT(dialog->girlTexts, testing::ElementsAre("1 and 2", "{0}"));
  EXPECT_THAT(dialog->boyTexts, testing::ElementsAre("{0}"));
}

TEST_F(TalkTest, TwoSpeakersTakeTurns) {
  OpenScene();
  std::vector<std::string> lines;
  const auto both = [](GameRoleID role) {
    return std::vector<std::string>{std::string(EnumName(role)), "more"};
  };
  const Dialog girl =
      MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, both(GameRoleID::Mivo), both(GameRoleID::Mivo));
  const Dialog man = MivoStoryDialogDB::GeneralRight(GameRoleID::IntroMan, {"man"}, {"man"});
  const auto manager = MivoStoryDialogManager::Instance();
  Find("SceneManager")->Transform().Run(manager->ShowChatDialog(girl, man));
  for (int i = 0; i < 3; ++i) {
    WaitFor([] { return static_cast<bool>(Scenes::Find("Bubble")); });
    RunFor(1.1);
    for (const auto& talk : Scenes::FindComponents<MivoStoryDialogItemControl>()) {
      const auto bubble = talk->Host().FindNamed("Bubble");
      if (bubble->Transform().LocalScale().x > 0.5f)
        lines.push_back(bubble->FindNamed("Text")->Get<Label>()->Text());
    }
    TapMask();
  }
  EXPECT_THAT(lines, testing::ElementsAre("Mivo", "man", "more"));
  RunFor(2);
  EXPECT_EQ(Talks(), 0);
}

}  // namespace
}  // namespace Game
