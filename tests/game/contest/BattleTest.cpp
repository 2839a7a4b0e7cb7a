// Whole battles, played by taps as a child does.
#include "engine/scene/Time.h"
#include "game/contest/ContestData.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/contest/GameVideoRecordModel.h"
#include "game/contest/PausePopup.h"
#include "game/tutorial/FTUEEvents.h"
#include "kernel/IRateUsService.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

const std::string kInterface = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/";

class BattleTest : public ActivityTest {
 protected:
  static ContestData& Battle() { return *MivoRoot::GetInstance<ContestData>(); }

  void Enter(GameRoleID role, int battlesBefore, int mission = kAfterTutorial) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    // The map shows a new trophy.
    if (MivoMainController::isPopupShowing()) Play::PressKey(Key::Escape);
    RunFor(1);
    Record().SetShowCompleteTimes(battlesBefore);
    ActivityTest::Enter(MivoSceneID::Contest, "Contest", role, mission);
    RunFor(1);
  }
  void WaitForStep(ContestStep step, double seconds,
                   std::source_location place = std::source_location::current()) {
    WaitFor([&] { return Battle().curDanceStep == step; }, seconds, place);
  }

  // From the stage to the moves.
  void DesignStage() {
    Play::Tap(Find(kInterface + "StageDesign/Right/Panel/Items/Window/Grid/_Decorate_003"));
    RunFor(2);
    Play::Tap(Find(kInterface + "StageDesign/Next"));
    WaitForStep(ContestStep::DesignDance, 1);
    RunFor(1);
  }
  void CloseTalk() {
    Play::Tap(Vector2(500, 400));
    WaitFor([] { return !FTUEDoDialogEvent::m_isRunning; }, 5);
    RunFor(0.5);
  }
  void ChooseMoves() {
    for (std::size_t i = 0; i < 4; ++i) {
      Play::Tap(Scenes::FindComponents<GameDanceSkillListItemButton>().at(i)->Host());
      RunFor(0.5);
    }
    RunFor(1);
  }
  void StartShow() {
    Play::Tap(Find(kInterface + "MovePicker/Right/Done/Next"));
    WaitForStep(ContestStep::PlayDance, 1);
  }
  // From the show to the map. Popups and stories are closed as they come; the names of the popups are told.
  std::vector<std::string> WatchToTheEnd(const std::string& name = "") {
    std::vector<std::string> popups;
    Ref<MivoGenericPopupBase> last;
    for (int i = 0; i < 150 && Scenes::Name() == "Contest"; ++i) {
      RunFor(1);
      if (!name.empty()) Picture(name + "-" + std::to_string(100 + i));
      if (FTUEDoDialogEvent::m_isRunning) Play::Tap(Vector2(500, 400));
      const auto open = Scenes::FindComponents<MivoGenericPopupBase>();
      if (open.empty() || open.front() == last) continue;
      last = open.front();
      popups.push_back(last->Host().Name());
      if (popups.back().starts_with("SaveVideo")) continue;
      RunFor(5);
      Play::PressKey(Key::Escape);
    }
    WaitForScene("Map");
    return popups;
  }
};

struct Fans {
  int mine, mineMost, theirs;
  int missionBefore, missionIfWon, missionIfLost;
};

// The first four, as the tutorial leads through them.
TEST_F(BattleTest, TheFirstBattlesGoAsTheyAreTold) {
  constexpr Fans kBattles[] = {{471, 471, 734, 4, 0, -5},
                               {978, 978, 512, -5, -6, 0},
                               {1600, 1699, 1622, -6, -11, -11},
                               {2630, 2736, 2526, -11, 12, 12}};
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const bool isGirl = role == GameRoleID::Mivo;
    if (!MivoMainController::Instance()) Open("CoverPage");
    Record().SetGirlFans(0);
    Record().SetBoyFans(0);
    Record().SetContestWinCount(0);
    Record().SetHintBattle(false);
    int finished = 0, wins = 0;
    for (const Fans& battle : kBattles) {
      SCOPED_TRACE(EnumName(role) + ", battle " + std::to_string(finished + 1));
      const std::size_t records = MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size();
      Enter(role, finished, battle.missionBefore);
      if (finished == 0) EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::Contest);
      if (finished > 0) DesignStage();
      if (finished == 1) CloseTalk();
      ChooseMoves();
      StartShow();
      // New moves have brought some already.
      const int girlFans = Record().GirlFans(), boyFans = Record().BoyFans();
      const auto popups = WatchToTheEnd();

      const int mine = isGirl ? Record().GirlFans() - girlFans : Record().BoyFans() - boyFans;
      const int theirs = isGirl ? Record().BoyFans() - boyFans : Record().GirlFans() - girlFans;
      EXPECT_GE(mine, battle.mine);
      EXPECT_LE(mine, battle.mineMost);
      EXPECT_EQ(theirs, battle.theirs);
      const bool isWon = mine >= theirs;
      wins += isWon;
      EXPECT_EQ(Record().LastContestWin(), isWon);
      EXPECT_EQ(Record().LastContesGirltWin(), isGirl == isWon);
      EXPECT_EQ(Record().contestWinCount(), wins);
      EXPECT_EQ(Record().ShowCompleteTimes(), ++finished);
      EXPECT_EQ(Record().MissionID(), isWon ? battle.missionIfWon : battle.missionIfLost);
      EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::Map);
      EXPECT_EQ(popups.size(), isWon ? 2u : 1u);  // the record, and the trophies for a winner
      EXPECT_EQ(MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(), records + 1);
      EXPECT_EQ(Time::Scale(), 1);
    }
  }
}

class AskingService : public Object, public IRateUsService {
 public:
  bool SmallSatisfactionPointReached() override { return true; }
  bool LargeSatisfactionPointReached() override { return true; }
  bool ShouldShowRateUs() override { return true; }
  void Show(bool) override {}
  void DialogResultEvent(RateUsDialogResult, bool, bool) override {}
  void SetActive(bool) override {}
};

// One popup at a time, and the map only after the last.
TEST_F(BattleTest, AWinnerSeesTrophiesThenIsAskedThenLeaves) {
  Open("CoverPage");
  MivoRoot::BindType<IRateUsService, AskingService>();
  Enter(GameRoleID::Mivo, 3, -11);
  DesignStage();
  ChooseMoves();
  StartShow();
  const auto popups = WatchToTheEnd("asked");
  ASSERT_EQ(popups.size(), 3u);
  EXPECT_TRUE(popups[1].starts_with("TrophyPopup")) << popups[1];
  EXPECT_TRUE(popups[2].starts_with("Panel_RateUSPop")) << popups[2];
  // Nothing is left of the last story.
  EXPECT_FALSE(FTUEDoDialogEvent::m_isRunning);
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

TEST_F(BattleTest, APauseStopsTheShowAndCanEndIt) {
  Enter(GameRoleID::Vade, 5);
  DesignStage();
  ChooseMoves();
  StartShow();
  RunFor(12);
  Play::PressKey(Key::Escape);
  RunFor(1);
  Picture("pause");
  ASSERT_TRUE(PausePopup::HaveOpen());
  EXPECT_EQ(Time::Scale(), 0);
  const float stopped = Time::Now();
  RunFor(3);
  EXPECT_EQ(Time::Now(), stopped);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_FALSE(PausePopup::HaveOpen());
  EXPECT_EQ(Time::Scale(), 1);

  PausePopup::CreatePapupPopup();
  RunFor(1);
  const auto home = Scenes::FindComponents<PausePopup>().at(0)->Host().Child("Panel")->Child("Home");
  Play::Tap(home);
  WaitForScene("Map");
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_EQ(Record().ShowCompleteTimes(), 5);  // it does not count
}

// The first battle begins with the moves, and there is no way out.
TEST_F(BattleTest, TheFirstBattleCannotBeLeft) {
  Enter(GameRoleID::Mivo, 0, 4);
  EXPECT_EQ(Battle().curDanceStep, ContestStep::DesignDance);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_EQ(Battle().curDanceStep, ContestStep::DesignDance);
  ChooseMoves();
  StartShow();
  PausePopup::CreatePapupPopup();
  RunFor(1);
  Play::Tap(Scenes::FindComponents<PausePopup>().at(0)->Host().Child("Panel")->Child("Home"));
  RunFor(1);
  EXPECT_TRUE(PausePopup::HaveOpen());
  EXPECT_EQ(Scenes::Name(), "Contest");
}

// The way back keeps what was chosen.
TEST_F(BattleTest, TheStageCanBeChangedOnceMore) {
  Enter(GameRoleID::Mivo, 2);
  DesignStage();
  ChooseMoves();
  Play::PressKey(Key::Escape);
  WaitForStep(ContestStep::DesignStage, 1);
  RunFor(1);
  const std::vector<std::string> stage = Battle().m_CurDanceStageData;
  EXPECT_EQ(stage,
            (std::vector<std::string>{"Contest_Scene/day_graffiti_ground_001", "Contest_Scene/speaker_003",
                                      "Contest_Scene/day_graffiti_wall_001", "Contest_Scene/audio_001"}));
  Play::Tap(Find(kInterface + "StageDesign/Next"));
  RunFor(1.5);
  StartShow();
  EXPECT_EQ(Battle().m_SelectSkills.size(), 4u);
}

}  // namespace
}  // namespace Game
