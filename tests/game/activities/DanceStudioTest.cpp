#include "game/activities/dance-studio/GameDanceStudioSceneManage.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "characters/KvCharacterAnimation.h"
#include "engine/scene/Time.h"
#include "game/progress/GameChallengeControl.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class DanceStudioTest : public ActivityTest {
 protected:
  static GameDanceStudioData& Data() { return *MivoRoot::GetInstance<GameDanceStudioData>(); }

  void Enter(GameRoleID role, int mission = 12) {
    ActivityTest::Enter(MivoSceneID::DanceStudio, "DanceStudio", role, mission);
  }
  // Active or not.
  static Ref<SceneObject> Part(std::string_view name) { return Scenes::Find("iphonexAdapt")->Child(name); }
  static SceneObject& ButtonOf(SkillIcon icon) {
    const auto buttons = Scenes::FindComponents<GameDanceStudioSkillIconButton>();
    return (*std::ranges::find(buttons, icon, [](const auto& button) { return button->Icon(); }))->Host();
  }
  static void TapMove(SkillIcon icon) { Play::Tap(ButtonOf(icon)); }
  void WaitForTurn() {
    WaitFor([] { return Data().m_SkillIconCanTouch; }, 40);
  }
  void RepeatSequence() {
    WaitForTurn();
    const auto moves = Data().m_CurStudioAnimationDatas;
    for (const auto& move : moves) TapMove(move.m_Skill);
    WaitFor([] { return !Data().m_SkillIconCanTouch; }, 40);
  }
  void TapWrongMove() {
    WaitForTurn();
    TapMove(Data().m_CurStudioAnimationDatas.front().m_Skill == SkillIcon::SkillIcon_Hand
                ? SkillIcon::SkillIcon_Foot
                : SkillIcon::SkillIcon_Hand);
  }
};

TEST_F(DanceStudioTest, ALevelSetsTheNumberOfRounds) {
  Enter(GameRoleID::Mivo);
  const struct {
    float level;
    int row, rounds;
  } cases[] = {{-3, 1, 2}, {1, 1, 2}, {1.49f, 1, 2}, {1.5f, 2, 3}, {20, 20, 6}, {25, 20, 6}};
  for (const auto& expected : cases) {
    Record().SetGYMLevel(expected.level);
    EXPECT_EQ(Data().GetStudioSkillData().m_skillLevel, expected.row) << expected.level;
    EXPECT_EQ(Data().GetStudioSkillData().m_sequenceLength, expected.rounds) << expected.level;
  }
}

// And nothing else changes: the mirrors are painted on the wall.
TEST_F(DanceStudioTest, TheDancersAreSeenFromBehindInTheMirrors) {
  Enter(GameRoleID::Mivo);
  RunFor(1);
  const auto seen = Play::Picture();
  Find("Mirrors")->SetActive(false);
  const auto plain = Play::Picture();
  int inside = 0, outside = 0;
  for (int y = 0; y < seen->Height(); ++y) {
    for (int x = 0; x < seen->Width(); ++x) {
      if (seen->Pixel(x, y) == plain->Pixel(x, y)) continue;
      const bool isMirror = y >= 768 - 492 && y <= 768 - 92;
      ++(isMirror ? inside : outside);
    }
  }
  EXPECT_GT(inside, 10000);
  EXPECT_EQ(outside, 0);
}

// The way of a new player: the teacher explains, a hand points at each move, and at the end at the way on.
class FirstTrainingTest : public Both<DanceStudioTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, FirstTrainingTest, kBoth);

TEST_P(FirstTrainingTest, TeachesTwoMoves) {
  Enter(GetParam(), 2);
  EXPECT_FALSE(Part("BackButton")->Active());
  RunFor(1.2);
  Picture("studio-coach");
  RunFor(3);
  Picture("studio-round");
  RunFor(2.6);
  Picture("studio-teacher");
  WaitForTurn();
  RunFor(0.6);
  Picture("studio-turn");
  // Only the move that the hand points at can be tapped.
  TapWrongMove();
  EXPECT_EQ(Data().m_CurStudioAnimationDatas.size(), 1u);
  RepeatSequence();
  RepeatSequence();
  WaitFor([] { return Record().GYMLevel() == 2; }, 10);
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::DressUp);
  EXPECT_TRUE(
      GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete(MivoSceneID::DanceStudio));
  const std::string go = "SceneManager/UI/Camera_UI/Canvas_DanceStudio/iphonexAdapt/Parent/Task1/Go";
  WaitFor([&] { return Scenes::Find(go) && Part("Hand")->Active(); }, 10);
  RunFor(1);
  Picture("studio-go");
  EXPECT_FALSE(Record().firstEnterScene(MivoSceneID::DanceStudio));
  Play::Tap(Find(go));
  WaitForScene("Dressup");
}

// However fast the moves are tapped, the frame calls for the next one, also when that was tapped just before.
TEST_F(DanceStudioTest, AFrameCallsForTheNextMove) {
  Enter(GameRoleID::Mivo, 2);
  WaitFor([] { return !Data().m_CurStudioAnimationDatas.empty(); }, 10);
  auto& moves = Data().m_CurStudioAnimationDatas;
  moves.resize(3, moves.front());
  const SkillIcon order[] = {SkillIcon::SkillIcon_Hand, SkillIcon::SkillIcon_Foot, SkillIcon::SkillIcon_Hand};
  for (std::size_t i = 0; i < moves.size(); ++i) moves[i].m_Skill = order[i];
  WaitForTurn();
  TapMove(SkillIcon::SkillIcon_Hand);
  TapMove(SkillIcon::SkillIcon_Foot);
  RunFor(0.8);
  EXPECT_TRUE(ButtonOf(SkillIcon::SkillIcon_Hand).Child("Select")->Active());
  EXPECT_FALSE(ButtonOf(SkillIcon::SkillIcon_Foot).Child("Select")->Active());
}

// A player who knows the studio: nobody points at anything any more.
class TrainingTest : public DanceStudioTest {
 protected:
  void Enter(float level) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    Record().SetFirstEnteredScene(MivoSceneID::DanceStudio, false);
    Record().SetGYMLevel(level);
    DanceStudioTest::Enter(GameRoleID::Vade);
  }
  static GameDanceStudioSceneManage& Studio() {
    return *Scenes::FindComponents<GameDanceStudioSceneManage>().front();
  }
  void TapPopup(const std::string& key) {
    WaitFor([] { return MivoMainController::isPopupShowing(); }, 10);
    RunFor(0.7);
    Play::Tap(FindByKey<MivoUINormalButton>(key)->Host());
    WaitFor([] { return !MivoMainController::isPopupShowing(); }, 5);
  }
};

// Both dance on the beat, which comes twice a second; each move once, however fast it was tapped. While the
// phone is in a pocket the music waits, and so does its beat.
TEST_F(TrainingTest, KeepsToTheBeat) {
  Enter(1);
  std::vector<double> steps;
  int danced = 0;
  constexpr double kPause = 3.3;
  double paused = 0;
  Studio().RoleTeacher()->Animation()->m_OnPlayAnimation = [&](const KvAnimation&) {
    steps.push_back(Time::Real() - paused);
  };
  Studio().CurRole()->Animation()->m_OnPlayAnimation = [&](const KvAnimation&) {
    steps.push_back(Time::Real() - paused);
    ++danced;
  };
  RepeatSequence();
  FrameLoop::SetPaused(true);
  Time::Skip(paused = kPause);
  FrameLoop::SetPaused(false);
  RepeatSequence();
  EXPECT_EQ(danced, 3);
  ASSERT_EQ(steps.size(), 6u);
  for (const double step : steps) {
    const double beats = (step - steps.front()) * 2;
    EXPECT_NEAR(beats, std::round(beats), 0.1);
  }
  WaitFor([] { return Record().GYMLevel() == 2; }, 10);
  EXPECT_TRUE(Part("NextButton")->Active());
}

// However many rounds there are, the last one fills the bar, and none before.
TEST_F(TrainingTest, TheLastRoundFillsTheBar) {
  for (const auto& [level, rounds] : {std::pair(2, 3), std::pair(6, 4)}) {
    Enter(static_cast<float>(level));
    for (int i = 0; i < rounds; ++i) {
      EXPECT_EQ(Record().GYMLevel(), level) << i << " of " << rounds;
      RepeatSequence();
      RunFor(1.5);  // for the gold to arrive
      EXPECT_EQ(Part("Rounds")->Child("Text")->Get<Label>()->Text(), std::to_string(i + 1));
    }
    EXPECT_EQ(Record().GYMLevel(), level + 1) << rounds;
  }
}

TEST_F(TrainingTest, AWrongTapLeavesThreeWays) {
  Enter(2);
  RepeatSequence();
  RepeatSequence();
  EXPECT_EQ(Data().m_CurRounds, 2);
  TapWrongMove();

  // After a video it goes on with the moves that were right, and a new one.
  TapPopup("RVtryagain_v");
  WaitForTurn();
  EXPECT_EQ(Data().m_CurStudioAnimationDatas.size(), 3u);
  EXPECT_EQ(Data().m_CurRounds, 2);

  const auto gold = Part("GoldScoreBar")->Child("Bar")->Child("Fill")->Get<Image>();
  const auto stars = Part("Tray")->Child("Stars")->Child("Fill")->Get<Image>();
  EXPECT_GT(gold->Fill(), 0.5f);
  EXPECT_GT(stars->Fill(), 0.5f);
  TapWrongMove();
  TapPopup("tryagain_v");
  WaitForTurn();
  EXPECT_EQ(Data().m_CurStudioAnimationDatas.size(), 1u);
  EXPECT_EQ(Data().m_CurRounds, 0);
  EXPECT_EQ(gold->Fill(), 0);
  EXPECT_EQ(stars->Fill(), 0);

  TapWrongMove();
  TapPopup("tryagain_x");
  EXPECT_EQ(Record().GYMLevel(), 1.5f);
}

// It offers the battle at first, and covers neither the round's number nor the dancers.
TEST_F(TrainingTest, TheTaskPanelGivesWayToTheLesson) {
  Open("CoverPage");
  const auto challenges = GameChallengeControl::Instance();
  const auto challenge = challenges->ChallengeDatas().front();
  while (const auto task = challenge->GetNextTask()) challenge->SetComplete(task->m_sceneID);
  challenges->SetChallengeData(challenge);
  Enter(1);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  RunFor(1.5);
  EXPECT_TRUE(panel->Show());
  Picture("studio-tasks");
  WaitFor([] { return Part("Round")->ActiveInHierarchy(); }, 10);
  EXPECT_FALSE(panel->Show());
  RunFor(0.7);
  Picture("studio-round");
}

TEST_F(TrainingTest, CanBeLeftInTheMiddleOfADance) {
  Enter(1);
  WaitForTurn();
  TapMove(Data().m_CurStudioAnimationDatas.front().m_Skill);
  MivoMainController::EnterScene(MivoSceneID::Intro);
  WaitForScene("Intro");
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  const auto role = MivoRoot::GetInstance<MivoRoleControl>()->CurRole;
  EXPECT_EQ(role->Host().Transform().Position(), Vector3(0));
  EXPECT_EQ(role->Host().Transform().Angles(), Vector3(0));
}

}  // namespace
}  // namespace Game
