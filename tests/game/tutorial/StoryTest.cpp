#include <algorithm>

#include "engine/core/Text.h"
#include "game/tutorial/FTUEControl.h"
#include "game/tutorial/FTUEStepCondition.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "game/tutorial/MivoStoryDialogDB.h"
#include "publishing/PublishingSignals.h"
#include "scenes-ui/SoundManager.h"
#include "studio/screens/MivoMainController.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/game/tutorial/TutorialTest.h"

namespace Game {
namespace {

using engine::Play;
using testing::ElementsAre;

// ---- How stories go on

// Notes what happens, in its order.
class Note final : public FTUEEvent {
 public:
  Note(std::vector<std::string>& notes, std::string name, int frames = 0)
      : notes_(notes), name_(std::move(name)), frames_(frames) {}

  Routine DoEvent() override {
    notes_.push_back(name_);
    for (int i = 0; i < frames_; ++i) co_await NextFrame();
    if (frames_ > 0) notes_.push_back(name_ + " ends");
    DoEndAction();
  }

 private:
  std::vector<std::string>& notes_;
  std::string name_;
  int frames_;
};

class StoryTest : public TutorialTest {
 protected:
  std::shared_ptr<FTUEEvent> Event(const std::string& name, int frames = 0) {
    return std::make_shared<Note>(notes, name, frames);
  }
  static std::shared_ptr<FTUEStory> Story(std::vector<FTUEEventGroup> groups) {
    return std::make_shared<FTUEStory>(1, std::vector{std::make_shared<FTUEStep>(std::move(groups))});
  }

  std::vector<std::string> notes;
};

TEST_F(StoryTest, GroupsFollowEachOtherAndTheirEventsBeginTogether) {
  OpenScene();
  const auto story = Story(
      {{Event("a", 3), Event("b", 1)}, {Event("c")}, {Event("d")}, {nullptr, Event("e")}, {Event("never")}});
  EXPECT_TRUE(Start(story));
  EXPECT_THAT(notes, ElementsAre("a", "b"));
  EXPECT_FALSE(Start(story)) << "its only step runs already";
  Frames(10);
  // An empty place never reports: the story stops there.
  EXPECT_THAT(notes, ElementsAre("a", "b", "b ends", "a ends", "c", "d", "e"));
}

TEST_F(StoryTest, EndsWithTheObjectThatStartedIt) {
  OpenScene();
  Start(Story({{Event("a", 3)}, {Event("never")}}));
  Destroy(Find("SceneManager"));
  Frames(10);
  EXPECT_THAT(notes, ElementsAre("a"));
}

// ---- Events

std::shared_ptr<FTUEEvent> PointAt(FTUEHandRectEvent::Target target) {
  const auto event = std::make_shared<FTUEHandRectEvent>();
  event->InitEvent(std::move(target));
  return event;
}

// What a scene does for the tutorial's hand.
struct Hand : Object {
  std::vector<std::string> paths;
  void Show(std::string path, Vector2, Vector4, bool, float) { paths.push_back(std::move(path)); }
};

TEST_F(StoryTest, WithoutAHandNothingIsPointedAtAndTheStoryGoesOn) {
  OpenScene();
  const auto sounds = MivoRoot::GetInstance<SoundManager>();
  const auto play = [&] {
    Start(Story(
        {{PointAt({.path = "A", .audioName = "Go", .loop = true, .buttonName = "Go"})}, {Event("next")}}));
  };
  play();
  EXPECT_THAT(notes, ElementsAre("next"));
  EXPECT_EQ(Record().RecordFTUEButtonName, "Go");
  {
    // A scene that is gone shows no hand either.
    const auto hand = std::make_shared<Hand>();
    FTUEHandRectEvent::GuideHandToButton = {hand.get(), &Hand::Show};
  }
  play();
  EXPECT_THAT(notes, ElementsAre("next", "next"));
  EXPECT_FALSE(sounds->IsClipPlaying("Sounds/Go", SoundLayer::Main));
}

TEST_F(StoryTest, AHandIsHeardForAsLongAsItPoints) {
  const auto sounds = [] { return MivoRoot::GetInstance<SoundManager>(); };
  const auto hand = std::make_shared<Hand>();
  for (const bool isCutOff : {false, true}) {
    OpenScene();
    FTUEHandRectEvent::GuideHandToButton = {hand, &Hand::Show};
    Start(Story({{PointAt({.path = "A", .audioName = "Go", .loop = true})}, {Event("next")}}));
    RunFor(8);
    EXPECT_TRUE(sounds()->IsClipPlaying("Sounds/Go", SoundLayer::Main));
    if (isCutOff) {
      OpenScene();
    } else {
      FTUEHandRectEvent::EndRunning();
      Frames(2);
    }
    EXPECT_FALSE(sounds()->IsClipPlaying("Sounds/Go", SoundLayer::Main)) << "cut off: " << isCutOff;
  }
  EXPECT_THAT(notes, ElementsAre("next"));
}

TEST_F(StoryTest, WaitsKeepTheFingersOff) {
  OpenScene();
  const auto wait = std::make_shared<FTUEWaitTimeEvent>();
  wait->InitEvent(0.6f);
  const auto panel = std::make_shared<FTUEShowChallengePanel>();
  FTUEShowChallengePanel::m_showChallengePanel = [this] { notes.push_back("panel"); };
  Start(Story({{wait}, {panel}, {Event("next")}}));
  const auto isTouchable = [] { return MivoMainController::Instance()->TouchEnable(); };
  EXPECT_FALSE(isTouchable());
  RunFor(1.5);
  EXPECT_FALSE(isTouchable());
  EXPECT_THAT(notes, ElementsAre("panel"));
  RunFor(0.2);
  EXPECT_TRUE(isTouchable());
  EXPECT_THAT(notes, ElementsAre("panel", "next"));
}

// What a story can change, in the order in which it says so.
TEST_F(StoryTest, EventsChangeTheGame) {
  const auto make = [](auto event, auto... arguments) {
    event->InitEvent(arguments...);
    return std::shared_ptr<FTUEEvent>(event);
  };
  OpenScene();
  const auto popup = std::make_shared<FTUEShowPopupEvent>(),
             unwanted = std::make_shared<FTUEShowPopupEvent>();
  for (const auto& event : {popup, unwanted}) {
    event->SetShowPopupAction(
        [this](const std::string& name, IModalMaskType, MivoAudioID) { notes.push_back(name); });
  }
  unwanted->SetCheckShowPopupAction([] { return true; });
  Start(Story(
      {{make(std::make_shared<FTUEMaxStarEvent>(), 5), make(std::make_shared<FTUECurStarEvent>(), 2)},
       {make(std::make_shared<FTUEAudioEvent>(), "Go", 0.5f, true)},
       {make(unwanted, "unwanted", IModalMaskType::Masked), make(popup, "wanted", IModalMaskType::Masked)},
       {make(std::make_shared<FTUENotificationsEvent>())},
       {make(std::make_shared<FTUEEnterSceneEvent>(), MivoSceneID::Map)},
       {std::make_shared<FTUEEmptyEvent>()},
       {Event("never")}}));
  RunFor(1.5);
  EXPECT_EQ(Record().maxStar(), 5);
  EXPECT_EQ(Record().currentStar(), 2);
  EXPECT_TRUE(MivoRoot::GetInstance<SoundManager>()->IsClipPlaying("Sounds/Go", SoundLayer::Main));
  EXPECT_TRUE(Record().DoNotification());
  EXPECT_TRUE(HasLogged("EnterScene is Map"));
  EXPECT_THAT(notes, ElementsAre("wanted"));
}

TEST_F(StoryTest, AStepWaitsForItsConditions) {
  OpenScene();
  const auto story = std::make_shared<FTUEStory>(
      1, std::vector{std::make_shared<FTUEStep>(
             std::vector<FTUEEventGroup>{{Event("a")}},
             std::vector<std::shared_ptr<FTUEStepCondition>>{
                 std::make_shared<FTUEStepSceneCondition>(Global().CurSceneID()),
                 std::make_shared<FTUEStepSceneCompeteCondition>(MivoSceneID::DressUp, 2)})});
  Record().SetData("DressUp", 1);
  EXPECT_FALSE(Start(story));
  Record().SetData("DressUp", 2);
  EXPECT_TRUE(Start(story));
  EXPECT_THAT(notes, ElementsAre("a"));
}

// Steps that lie behind the player are not told again, but count as played.
TEST_F(StoryTest, AStoryOfSeveralStepsGoesOn) {
  OpenScene();
  const auto step = [&](int id, std::vector<FTUEEventGroup> groups) {
    return std::make_shared<FTUEStep>(std::move(groups), std::vector<std::shared_ptr<FTUEStepCondition>>(),
                                      FTUEStepPlace{id, MivoSceneID::Spa, id == 1, 1});
  };
  Record().SetCurStepID(2);
  Record().SetCurEventID(1);
  const auto control = Find("SceneManager")->Add<FTUEControl>();
  control->SetStory(std::make_shared<FTUEStory>(
      3,
      std::vector{step(1, {{Event("a")}}), step(2, {{Event("b")}, {Event("c")}}), step(3, {{Event("d")}})}));
  Frames(1);
  EXPECT_EQ(Record().GetInt("Spa"), 1);
  EXPECT_EQ(Record().currentStar(), 1);
  control->ProcessFTUE();
  EXPECT_THAT(notes, ElementsAre("c"));
  control->ToNextStep();
  EXPECT_EQ(Record().CurStepID(), 3);
  control->ProcessFTUE();
  EXPECT_NE(Record().MissionID(), 3);
  control->ToNextStep();
  EXPECT_EQ(Record().MissionID(), 3);
}

// ---- The catalogue

struct StoryCase {
  const char* name;
  std::shared_ptr<FTUEStory> (*make)();
  // "text", or the button that the hand points at.
  std::vector<std::string> events;
};

// Every story can be played to its end, by a girl and by a boy, and says something at each text.
TEST_F(StoryTest, EveryStoryHasItsTextsAndHands) {
  using F = FTUEStoryFactory;
  const StoryCase cases[] = {
      {"map", &F::GetMapSceneFTUE, {"text", "Trophy01", "text", "Go"}},
      {"dance studio", &F::GymSceneFTUE, {"Go"}},
      {"dress-up", &F::GameDUSceneFTUE, {"text"}},
      {"dress-up end", &F::GameDUSceneEndFTUE, {"text", "Battle"}},
      {"first battle", &F::GetContestStoryFTUE, {"text"}},
      {"map after it", &F::GetSecondMapSceneFTUE, {"text", "text", "Trophy01", "text", "Go"}},
      {"map after the second",
       &F::GetMapSceneAfterBattleTwoFTUE,
       {"text", "Profile", "text", "text", "text"}},
      {"hint in a battle", &F::GetHintBattleFTUE, {"text"}},
      {"hint in the dress-up", &F::GetHintDUFTUE, {"text"}},
      {"third battle won", &F::GetBattle3WinFTUE, {"text"}},
      {"third battle lost", &F::GetBattle3LoseFTUE, {"text"}},
      {"map after the third", &F::GetBattle3WinMapFTUE, {"Go"}},
      {"later battles", &F::GetBattle4FTUE, {"text"}},
      {"hint on the map", &F::GetHintMapFTUE, {"text", "Profile"}},
  };
  OpenScene();
  const auto hand = std::make_shared<Hand>();
  FTUEHandRectEvent::GuideHandToButton = {hand, &Hand::Show};
  for (const GameRoleID player : {GameRoleID::Mivo, GameRoleID::Vade}) {
    Global().SetCurGameRoleId(player);
    for (const StoryCase& story : cases) {
      SCOPED_TRACE(std::string(story.name) + (player == GameRoleID::Mivo ? ", girl" : ", boy"));
      Start(story.make());
      for (const std::string& event : story.events) {
        if (event == "text") {
          WaitForText();
          EXPECT_FALSE(Spoken().starts_with("txt_")) << Spoken();
          TapMask();
          hand->paths.clear();  // it may have shown what the text is about
          WaitFor([] { return Spoken().empty(); });
        } else {
          WaitFor([&] { return !hand->paths.empty(); });
          EXPECT_EQ(Record().RecordFTUEButtonName, event);
          hand->paths.clear();
          FTUEHandRectEvent::EndRunning();
        }
      }
      RunFor(1.5);
      EXPECT_FALSE(FTUEDoDialogEvent::m_isRunning);
      EXPECT_TRUE(hand->paths.empty());
    }
  }
  EXPECT_TRUE(Global().GuideSwitchCharacter);
}

// A task is lifted out of its list and above the mask, after the hand has found it there.
TEST_F(StoryTest, TheMapLiftsTheTaskAboveTheMask) {
  OpenScene();
  const std::string base = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/";
  const auto front = Place(base + "Parent");
  const auto task = Place(base + "ChallengesPopup/ScaleParent/Tasks/Task");
  Place(base + "ChallengesPopup/ScaleParent/Tasks/Task/Go");

  struct Finder : Object {
    int found = 0;
    void Show(std::string path, Vector2, Vector4, bool, float) { found += Scenes::Find(path) ? 1 : 0; }
  };
  const auto hand = std::make_shared<Finder>();
  FTUEHandRectEvent::GuideHandToButton = {hand, &Finder::Show};
  Start(FTUEStoryFactory::GetMapSceneFTUE());
  WaitForText();
  TapMask();
  RunFor(2);
  FTUEHandRectEvent::EndRunning();
  RunFor(0.6);
  WaitForText();
  TapMask();
  WaitFor([&] { return hand->found == 1; });
  Frames(2);
  EXPECT_EQ(task->Parent(), front);
}

// Whatever a story points at is there in its real scene, also what it has lifted above the mask before.
TEST_F(StoryTest, TheScenesHaveWhatTheStoriesPointAt) {
  struct Finder : Object {
    std::vector<std::string> missing;
    int hands = 0;
    static bool IsThere(const std::string& path) {
      const std::vector<std::string> names = engine::Split(path, "/");
      Ref<SceneObject> place;
      for (const auto& root : Scenes::Roots()) {
        if (root->Name() == names.front()) place = root;
      }
      for (std::size_t i = 1; i < names.size() && place; ++i) place = place->Child(names[i]);
      return static_cast<bool>(place);
    }
    void Show(std::string path, Vector2, Vector4, bool, float) {
      ++hands;
      if (!std::ranges::any_of(engine::Split(path, "|"), IsThere)) missing.push_back(path);
      FTUEHandRectEvent::EndRunning();
    }
  };
  struct Case {
    MivoSceneID scene;
    std::shared_ptr<FTUEStory> (*story)();
    int hands;
  };
  using F = FTUEStoryFactory;
  OpenScene();
  Record().SetMissionID(12);
  Record().SetHintMap(true);  // the profile is there
  for (const auto& [scene, story, hands] : {Case{MivoSceneID::Map, &F::GetMapSceneFTUE, 2},
                                            Case{MivoSceneID::Map, &F::GetMapSceneAfterBattleTwoFTUE, 1},
                                            Case{MivoSceneID::DanceStudio, &F::GymSceneFTUE, 1},
                                            Case{MivoSceneID::DressUp, &F::GameDUSceneEndFTUE, 1}}) {
    SCOPED_TRACE(EnumName(scene));
    if (Global().CurSceneID() != scene) {
      MivoMainController::EnterScene(scene);
      WaitFor([] { return !MivoMainController::SceneSwitchControl(); }, 30);
    }
    const auto finder = std::make_shared<Finder>();
    FTUEHandRectEvent::GuideHandToButton = {finder, &Finder::Show};
    Start(story());
    for (int i = 0; i < 60 && finder->hands < hands; ++i) {
      TapMask();
      RunFor(0.25);
    }
    EXPECT_EQ(finder->hands, hands);
    EXPECT_THAT(finder->missing, testing::IsEmpty());
    while (FTUEDoDialogEvent::m_isRunning) TapMask();
  }
}

// All else is under the mask there: without the hand, a child that has tapped beside the button would see a
// dead screen.
TEST_F(StoryTest, TheHandStaysAtTheFirstTaskWhereverSomebodyTaps) {
  const std::string base = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/", go = base + "Parent/Task/Go";
  OpenScene();
  Record().SetMissionID(2);
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  for (int i = 0; i < 60 && !Scenes::Find(go); ++i) {
    TapMask();
    RunFor(0.25);
  }
  for (int i = 0; i < 3; ++i) {
    TapMask();
    RunFor(1);
    EXPECT_TRUE(Scenes::Find(base + "Hand"));
  }
  Play::Tap(Find(go));
  WaitForScene("DanceStudio");
}

TEST_F(StoryTest, TheWordAfterABattleFitsItsResult) {
  OpenScene();
  for (const bool isWon : {true, false}) {
    Record().SetLastContestWin(isWon);
    Start(FTUEStoryFactory::GetBattle4FTUE());
    WaitForText();
    std::vector<std::string> words;
    for (int i = 1; i <= 6; ++i) {
      words.push_back(
          MivoLocalization::Get((isWon ? "txt_battle4_win" : "txt_battle4_lose") + std::to_string(i)));
    }
    EXPECT_THAT(words, testing::Contains(Spoken()));
    TapMask();
    RunFor(2);
  }
}

// The last word of the intro leads on to where the tutorial stands, and the session begins once.
TEST_F(StoryTest, TheIntroLeadsOn) {
  int sessions = 0;
  struct Case {
    int mission;
    MivoSceneID stored, expected;
  };
  OpenScene();
  RunFor(0.5);  // the phone's services are ready by then, which begins a session, too
  MivoRoot::GetInstance<HalvoSessionStartSignal>()->AddListener([&] { ++sessions; });
  for (const auto& [mission, stored, expected] :
       {Case{-2, MivoSceneID::Intro, MivoSceneID::Map}, Case{3, MivoSceneID::DressUp, MivoSceneID::DressUp},
        Case{12, MivoSceneID::Contest, MivoSceneID::Map}}) {
    Record().SetMissionID(mission);
    Record().SetFTUESceneID(stored);
    Start(FTUEStoryFactory::GetIntroSceneFTUE());
    for (int i = 0; i < 4; ++i) {
      EXPECT_EQ(Record().FTUESceneID(), stored) << "it leads on before its end";
      WaitForText();
      TapMask();
      if (i < 3) WaitFor([] { return Spoken().empty(); });
    }
    EXPECT_EQ(Record().FTUESceneID(), expected);
    WaitFor([] { return !MivoMainController::SceneSwitchControl(); }, 30);
    OpenScene();
  }
  EXPECT_EQ(sessions, 1);
}

}  // namespace
}  // namespace Game
