// Whole battles, played by taps as a child does.
#include <map>
#include <set>

#include "characters/KvCharacterAnimation.h"
#include "engine/core/Files.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/Camera.h"
#include "game/common/GameBounsView.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ContestSceneManager.h"
#include "game/contest/GameDanceSelectSkillItemButton.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/contest/PausePopup.h"
#include "game/contest/ResultViews.h"
#include "game/contest/ScorePanelControl.h"
#include "game/contest/TeamControl.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameVideoRecordModel.h"
#include "game/tutorial/FTUEEvents.h"
#include "publishing/IRateUsService.h"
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
    // These are in sight on each screen, also when the row has moved to one that glows.
    for (std::size_t i = 2; i < 6; ++i) {
      Play::Tap(Scenes::FindComponents<GameDanceSkillListItemButton>().at(i)->Host());
      RunFor(0.5);
    }
    RunFor(1);
  }
  void StartShow() {
    Play::Tap(Find(kInterface + "MovePicker/Right/Done/Next"));
    WaitForStep(ContestStep::PlayDance, 1);
  }
  // On the pause popup.
  static void TapHome() {
    Play::Tap(Scenes::FindComponent<PausePopup>()->Host().Child("Panel")->Child("Home"));
  }
  static void GoTo(ContestStep step) { MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(step); }
  // With one move on each side.
  static void ShortShow() {
    ContestData& battle = Battle();
    battle.m_SelectSkills =
        MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 1);
    battle.OppoentGameSkillsDatas.resize(1);
    GoTo(ContestStep::PlayDance);
  }
  // The opponent's music begins to fade.
  void WaitForLastSecond() {
    for (const bool isOn : {true, false, true, false}) {
      WaitFor(
          [&] {
            const auto music = Find("Stage/Parts")->Find<SoundSource>(Scope::All);
            return music && (music->Playing() && music->Volume() == 1) == isOn;
          },
          60);
    }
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
  Global().gameRoleStateModel()->TeamData()->SetIndex(TeamPosition::Left, true, 1);
  Enter(GameRoleID::Mivo, 3, -11);
  DesignStage();
  ChooseMoves();
  StartShow();
  const auto popups = WatchToTheEnd("asked");
  ASSERT_EQ(popups.size(), 3u);
  EXPECT_TRUE(popups[1].starts_with("TrophyPopup")) << popups[1];
  EXPECT_TRUE(popups[2].starts_with("Panel_RateUSPop")) << popups[2];
  EXPECT_EQ(GameCenterData::Instance()->ProgressOf(AchievementFamily::Crew).count, 1)
      << "who danced along counts";
  // Nothing is left of the last story.
  EXPECT_FALSE(FTUEDoDialogEvent::m_isRunning);
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

// A phone ends the game in the background, right after the referee's words. The map still celebrates the
// trophy.
TEST_F(BattleTest, AWinIsKeptFromItsFirstMoment) {
  Open("CoverPage");
  Record().SetContestWinCount(2);
  GameChallengeControl::Instance()->CurrentChallengeData()->SetAllComplete();
  Enter(GameRoleID::Mivo, 1);
  MivoRoot::GetInstance<GameTalkDialogCloseSignal>()->Dispatch(DanceDialogType::DanceDialog_DanceResult);
  FrameLoop::SetPaused(true);
  Remember("pause");
  const int fans = Record().GirlFans();
  StartFrom("pause");
  EXPECT_TRUE(Record().LastContestWin());
  EXPECT_EQ(Record().contestWinCount(), 3);
  EXPECT_EQ(Record().GirlFans(), fans);
  EXPECT_EQ(GameChallengeControl::Instance()->CurrentChallengeData()->m_id, 2);
  for (const bool isNew : {true, false}) {
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
    RunFor(2);
    Picture(isNew ? "trophy-new" : "trophy-old");
    EXPECT_EQ(MivoMainController::isPopupShowing(), isNew);
    if (isNew) Play::PressKey(Key::Escape);
    RunFor(1);
  }
}

// Or sooner, and without notice: both crews have danced.
TEST_F(BattleTest, ADanceCountsFromItsEnd) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const auto fans = [] { return std::pair(Record().GirlFans(), Record().BoyFans()); };
    Enter(role, 5);
    const auto before = fans();
    ShortShow();
    WaitForStep(ContestStep::SaveVideo, 90);
    Remember("end of the dance");
    const auto after = fans();
    EXPECT_GT(after, before);
    WatchToTheEnd();
    EXPECT_EQ(fans(), after) << "who stays sees what is decided already";
    EXPECT_EQ(Record().ShowCompleteTimes(), 6);
    StartFrom("end of the dance");
    EXPECT_EQ(fans(), after);
    EXPECT_EQ(Record().ShowCompleteTimes(), 6);
  }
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
  TapHome();
  WaitForScene("Map");
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_EQ(Record().ShowCompleteTimes(), 5);  // it does not count
}

// The popup is still closing when the next tap comes.
TEST_F(BattleTest, WhoGoesOnInAHurryKeepsTheBattle) {
  Enter(GameRoleID::Mivo, 5);
  ShortShow();
  RunFor(8);
  PausePopup::CreatePapupPopup();
  RunFor(0.5);
  Play::PressKey(Key::Escape);
  ASSERT_TRUE(PausePopup::HaveOpen());
  TapHome();
  RunFor(1);
  EXPECT_FALSE(MivoMainController::SceneSwitchControl());
  EXPECT_FALSE(PausePopup::HaveOpen());
  EXPECT_EQ(Time::Scale(), 1);
  WaitForStep(ContestStep::SaveVideo, 90);
}

// The curtain would close over the last word of the battle: it is said on the map.
TEST_F(BattleTest, ALoserIsSoonOnTheMapAndCanGoOn) {
  Enter(GameRoleID::Vade, 7);
  MivoRoot::GetInstance<GameTalkDialogCloseSignal>()->Dispatch(DanceDialogType::DanceDialog_DanceResult);
  while (Scenes::Name() == "Contest") {
    Frames(1);
    ASSERT_FALSE(FTUEDoDialogEvent::m_isRunning);
  }
  WaitForScene("Map");
  EXPECT_FALSE(Record().LastContestWin());
  WaitFor([] { return FTUEDoDialogEvent::m_isRunning; }, 3);
  RunFor(2);
  Picture("last-word");
  while (FTUEDoDialogEvent::m_isRunning) CloseTalk();
  Play::Tap(FindByKey<MivoUINormalButton>("Trophy")->Host());
  RunFor(1);
  EXPECT_TRUE(MivoMainController::isPopupShowing());
}

// A name of any length fits its ribbon.
TEST_F(BattleTest, AWinnerStandsAboveTheOwnName) {
  const std::string longest = "WMWMWMWMWMWM";
  for (const bool isWon : {true, false}) {
    // The first battle is always lost, the second one won.
    Enter(GameRoleID::Mivo, isWon ? 1 : 0);
    Battle().MineChallengeData->SetName(RoleGender::Female, longest);
    MivoRoot::GetInstance<GameTalkDialogCloseSignal>()->Dispatch(DanceDialogType::DanceDialog_DanceResult);
    const Ref<SceneObject> ribbon = Find(kInterface + "Winner name")->Child("Ribbon");
    const auto isShown = [&] { return ribbon && ribbon->Active(); };
    WaitFor([&] { return isShown() || Scenes::Name() == "Map"; }, 20);
    EXPECT_EQ(Record().LastContestWin(), isWon);
    ASSERT_EQ(isShown(), isWon);
    if (!isWon) continue;
    const Ref<Label> name = ribbon->Find<Label>(Scope::All);
    EXPECT_EQ(name->Text(), longest);
    EXPECT_LE(name->PreferredWidth(), UiRect::Of(name->Host())->Width());
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// By whatever way, at whatever moment: the map is whole, nothing counts, and the next battle begins.
TEST_F(BattleTest, ABattleIsLeftAtAnyMoment) {
  const auto homeByPause = [this] {
    PausePopup::CreatePapupPopup();
    RunFor(0.5);
    TapHome();
  };
  const auto home = [] { MivoMainController::EnterScene(MivoSceneID::Map); };
  const auto show = [this](double seconds) {
    return [this, seconds] {
      ShortShow();
      RunFor(seconds);
    };
  };
  struct Moment {
    const char* name;
    std::function<void()> come, leave;
  };
  const Moment kMoments[] = {
      {"the stage", [] {}, [] { Play::PressKey(Key::Escape); }},
      {"the choice of a crew",
       [this] {
         const auto button = Find(kInterface + "StageDesign/Left/Home/Button")->Get<MivoUINormalButton>();
         button->SetButtonKey("ToSelectTeam");
         button->OnClick();
         EXPECT_EQ(Battle().curDanceStep, ContestStep::SelectTournament);
       },
       [] { Play::PressKey(Key::Escape); }},
      {"another list comes",
       [this] { Play::Tap(Find(kInterface + "StageDesign/Right/Panel/Categories/Window/Grid/dance_Wall")); },
       home},
      {"a move flies",
       [this] {
         DesignStage();
         Play::Tap(Scenes::FindComponents<GameDanceSkillListItemButton>().at(0)->Host());
       },
       home},
      {"both crews come", show(0.1), homeByPause},
      {"the portraits clash", show(5), homeByPause},
      {"the player's turn", show(17), homeByPause},
      {"the application sleeps", show(17),
       [&] {
         homeByPause();
         RunFor(0.6);
         Scenes::FindComponent<ContestSceneManager>()->OnPause(true);
       }},
      {"the last moment",
       [this] {
         ShortShow();
         WaitForLastSecond();
         RunFor(0.3);
       },
       homeByPause},
      {"the referee comes", [] { GoTo(ContestStep::ShowFinalScore); }, home},
  };
  Open("CoverPage");
  const std::size_t records = MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size();
  for (const Moment& moment : kMoments) {
    SCOPED_TRACE(moment.name);
    Enter(GameRoleID::Mivo, 5);
    moment.come();
    moment.leave();
    WaitForScene("Map");
    RunFor(1);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
    EXPECT_FALSE(MivoMainController::isPopupShowing());
    EXPECT_FALSE(PausePopup::HaveOpen());
    EXPECT_EQ(Record().ShowCompleteTimes(), 5);
    EXPECT_EQ(MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(), records);
  }
}

// The time stands still, and with it the end of the show.
TEST_F(BattleTest, APauseInTheLastMomentHoldsTheEndBack) {
  Enter(GameRoleID::Mivo, 5);
  ShortShow();
  WaitForLastSecond();
  RunFor(0.5);
  const auto music = Find("Stage/Parts")->Find<SoundSource>(Scope::All);
  EXPECT_TRUE(music->Playing());
  EXPECT_NEAR(music->Volume(), 0.5f, 0.1f) << "it fades";
  RunFor(0.4);
  PausePopup::CreatePapupPopup();
  RunFor(3);
  EXPECT_EQ(Battle().curDanceStep, ContestStep::PlayDance);
  // However it goes.
  MivoRoot::GetInstance<IModalityManager>()->CloseAllModals();
  RunFor(0.5);
  EXPECT_FALSE(PausePopup::HaveOpen());
  EXPECT_EQ(Time::Scale(), 1);
  WaitForStep(ContestStep::ShowFinalScore, 5);
}

// The warning that nothing can be saved waits for its turn, and takes nothing away.
TEST_F(BattleTest, OnAFullDiskABattleEndsToo) {
  Enter(GameRoleID::Mivo, 5);
  ShortShow();
  RunFor(1);
  const auto database = Files::PersistentFolder() / "DB/game.db";
  std::string bytes = Files::ReadText(database).value();
  constexpr std::size_t kWriteVersion = 18;
  bytes[kWriteVersion] = 9;  // a file that can only be read
  Files::Write(database, bytes);
  WaitForStep(ContestStep::ShowFinalScore, 95);
  RunFor(1);
  Picture("full-disk");
  ASSERT_TRUE(Scenes::Find("GenericDialog(Clone)"));
  EXPECT_TRUE(Scenes::Find("Popups/Mask")) << "found only while it is shown";
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_FALSE(MivoMainController::isPopupShowing());
  WatchToTheEnd();
  EXPECT_EQ(Record().ShowCompleteTimes(), 6);
}

// Two bonuses before the first battle: 177 of its 471 fans are theirs, and come last.
TEST_F(BattleTest, BonusesBringTheLastFans) {
  if (!MivoMainController::Instance()) Open("CoverPage");
  Record().SetBounsCount(2);
  Enter(GameRoleID::Mivo, 0, 4);
  MivoRoot::GetInstance<GameTalkDialogCloseSignal>()->Dispatch(DanceDialogType::DanceDialog_DanceResult);
  EXPECT_EQ(Record().BounsCount(), 0);
  const auto counter = Scenes::FindComponent<GameBounsView>()->Host().Find<Label>(Scope::All);
  const auto fans = Scenes::FindComponent<ScorePanelControl>()->FlyCenter1()->Host().Get<Label>();
  WaitFor([&] { return fans->Text() == "294"; }, 6);
  EXPECT_EQ(counter->Text(), "2");
  for (const char* left : {"1", "0"}) WaitFor([&] { return counter->Text() == left; }, 3);
  EXPECT_EQ(fans->Text(), "294");
  Picture("bonus");
  WaitFor([&] { return fans->Text() == "471"; }, 3);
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
  TapHome();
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
  // Who taps twice dances once.
  const Ref<MivoUINormalButton> next =
      Find(kInterface + "MovePicker/Right/Done/Next")->Get<MivoUINormalButton>();
  next->OnClick();
  next->OnClick();
  EXPECT_EQ(Battle().curDanceStep, ContestStep::PlayDance);
  EXPECT_EQ(Battle().m_SelectSkills.size(), 4u);
}

// It pops up from nothing, and must not go back there under a finger that lands low and stays for a moment.
TEST_F(BattleTest, TheWayOnFeelsALongTap) {
  Enter(GameRoleID::Mivo, 5);
  Play::Tap(Find(kInterface + "StageDesign/Right/Panel/Items/Window/Grid/_Decorate_003"));
  RunFor(2);
  const auto next = Find(kInterface + "StageDesign/Next");
  const Vector2 point = Play::PointOf(*next) - Vector2(0, 0.25f * UiRect::Of(*next)->Height());
  Play::Press(point);
  RunFor(0.12);
  Play::Release(point);
  EXPECT_EQ(Battle().curDanceStep, ContestStep::DesignDance);
}

// Each step brings its buttons to where those of the other were.
TEST_F(BattleTest, AHastyFingerGoesOneStep) {
  Enter(GameRoleID::Mivo, 5);
  const auto tapOnAndOn = [this](const SceneObject& button) {
    TapOnAndOn(Play::PointOf(button));
    RunFor(1);
  };
  const auto filled = [] {
    return std::ranges::count_if(Scenes::FindComponents<GameDanceSelectSkillItemButton>(),
                                 [](const auto& place) { return place->IsFill(); });
  };
  Play::Tap(Find(kInterface + "StageDesign/Right/Panel/Items/Window/Grid/_Decorate_003"));
  RunFor(2);
  tapOnAndOn(*Find(kInterface + "StageDesign/Next"));
  EXPECT_EQ(Battle().curDanceStep, ContestStep::DesignDance);
  EXPECT_EQ(filled(), 0);
  EXPECT_EQ(phone.Count("RewardedAds.show"), 0);
  const auto moves = Scenes::FindComponents<GameDanceSkillListItemButton>();
  const Vector2 move = Play::PointOf(moves.at(2)->Host());
  TapOnAndOn(move, 2);
  EXPECT_EQ(filled(), 1) << "a finger that comes down twice means one place";
  RunFor(0.5);
  Play::Tap(move);
  RunFor(0.5);
  EXPECT_EQ(filled(), 2) << "whoever taps once more means it";
  tapOnAndOn(*Find(kInterface + "MovePicker/Left/Back/Button"));
  EXPECT_FALSE(MivoMainController::SceneSwitchControl());
  EXPECT_EQ(Scenes::Name(), "Contest");
}

// The music does not wait for frames that take too long, but for the player.
TEST_F(BattleTest, BothCrewsKeepTheBeatOnASlowMachine) {
  constexpr double kBeat = 0.5;
  Enter(GameRoleID::Mivo, 5);
  Battle().m_SelectSkills =
      MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 4);
  GoTo(ContestStep::PlayDance);
  // How far the music has come; less than 0 while there is none.
  double heard = -1, last = 0, worst = 0;
  std::map<const TeamControl*, std::set<std::string>> danced;
  for (int frame = 0; Battle().curDanceStep == ContestStep::PlayDance; ++frame) {
    if (frame % 50 == 0) Time::Skip(0.13);
    if (frame % 1400 == 1200) {
      PausePopup::CreatePapupPopup();
      RunFor(1);
      Play::PressKey(Key::Escape);
    }
    Frames(1);
    const double now = Time::FrameReal(), passed = now - std::exchange(last, now);
    if (PausePopup::HaveOpen()) continue;
    const auto music = Find("Stage/Parts")->Find<SoundSource>(Scope::All);
    heard = !music || !music->Playing() ? -1 : heard < 0 ? 0 : heard + passed;
    for (const auto& crew : Scenes::FindComponents<TeamControl>()) {
      const KvCharacterAnimation& dancer = *crew->MainDancerControl()->Role()->Animation();
      const auto move = dancer.CurrAnimData();
      // The closing poses are called "dance_end".
      if (heard < 0 || !move || !move->Key.starts_with("dance_") || move->Key[6] > '9') continue;
      const double beside = dancer.animator()->Part() * dancer.GetCurAnimationClipLength() - heard;
      worst = std::max(worst, std::abs(beside - kBeat * std::round(beside / kBeat)));
      danced[&*crew].insert(move->Key);
    }
  }
  EXPECT_LT(worst, 0.02);
  ASSERT_EQ(danced.size(), 2u);
  for (const auto& [crew, moves] : danced) EXPECT_GT(moves.size(), 1u);
}

// Only scenes that begin with it come here.
TEST_F(BattleTest, ThePrizeIsSeenFromTheFront) {
  Enter(GameRoleID::Mivo, 5);
  GoTo(ContestStep::GetPride);
  RunFor(2.1);
  const Transform& camera = MivoMainController::MainCamera()->Host().Transform();
  EXPECT_LT(glm::distance(camera.Position(), {0, 1.32f, 3.01f}), 0.01f);
  EXPECT_LT(camera.Forward().z, -0.99f);
  // The medal comes, and the player takes it to its place.
  RunFor(2.5);
  Picture("prize");
  const Ref<SceneObject> medal = Scenes::FindComponent<ShowDragMedalUIView>()->Host();
  Play::Drag(Play::PointOf(*medal), Play::PointOf(*medal->Parent()->Child("Target")) + Vector2(50, -50));
  EXPECT_FALSE(medal->Active());
}

TEST_F(BattleTest, EffectsWaitDuringAPause) {
  Enter(GameRoleID::Mivo, 5);
  Battle().OpponentEffectData = {std::make_shared<GameSceneEffectData>(5, ContestCategory::SceneEffect, 1),
                                 std::make_shared<GameSceneEffectData>(60, ContestCategory::SceneEffect, 2)};
  const Ref<SceneObject> effects = Find("Effects");
  ShortShow();
  WaitFor([&] { return effects->ChildCount() == 1; }, 90);
  PausePopup::CreatePapupPopup();
  RunFor(3);
  EXPECT_EQ(effects->ChildCount(), 1);
  Play::PressKey(Key::Escape);
  WaitFor([&] { return effects->ChildCount() == 2; }, 3);
}

// Recorded on one machine, replayed on another: they come at the same moment of the dance.
TEST_F(BattleTest, EffectsKeepTheirTimesAtAnyFrameRate) {
  constexpr double kApart = 1.5;
  for (const double slower : {0.0, 1 / 40.0}) {
    SCOPED_TRACE(slower);
    Enter(GameRoleID::Mivo, 5);
    Battle().OpponentEffectData = {
        std::make_shared<GameSceneEffectData>(30, ContestCategory::SceneEffect, 1),
        std::make_shared<GameSceneEffectData>(30 + 60 * kApart, ContestCategory::SceneEffect, 2)};
    const Ref<SceneObject> effects = Find("Effects");
    ShortShow();
    const auto panel = Scenes::FindComponent<ContestEffectControl>();
    std::vector<double> tapped, seen;
    while (seen.size() < 2 && !HasFailure()) {
      Time::Skip(slower);
      Frames(1);
      const double now = Time::FrameReal();
      if (panel->OnSelectEffect && tapped.size() < 2 && (tapped.empty() || now - tapped[0] > kApart)) {
        panel->OnSelectEffect(ContestCategory::SceneEffect, 1);
        tapped.push_back(now);
      }
      if (effects->ChildCount() > static_cast<int>(seen.size())) seen.push_back(now);
    }
    EXPECT_NEAR(seen[1] - seen[0], kApart, 0.05);
    const auto& recorded = *Battle().CurPlayerEffectData;
    EXPECT_NEAR((recorded[1]->m_Time - recorded[0]->m_Time) / 60.0, tapped[1] - tapped[0], 0.05);
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

TEST_F(BattleTest, EffectsOfOneMomentComeOneAfterAnother) {
  Enter(GameRoleID::Mivo, 5);
  Battle().OpponentEffectData.clear();
  for (const int index : {1, 2, 3}) {
    Battle().OpponentEffectData.push_back(
        std::make_shared<GameSceneEffectData>(30, ContestCategory::SceneEffect, index));
  }
  const Ref<SceneObject> effects = Find("Effects");
  ShortShow();
  std::vector<int> counts;  // frame by frame, from the first one on
  for (int frame = 0; frame < 4000 && counts.size() < 3; ++frame) {
    Frames(1);
    if (effects->ChildCount() > 0) counts.push_back(effects->ChildCount());
  }
  EXPECT_EQ(counts, (std::vector{1, 2, 3}));
}

}  // namespace
}  // namespace Game
