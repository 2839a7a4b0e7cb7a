// What a battle shows over the stage, each panel for itself.
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/common/RoleScorePanelControl.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ContestPlayDanceUIControl.h"
#include "game/contest/ContestResult.h"
#include "game/contest/GameTalkControl.h"
#include "game/contest/ScorePanelControl.h"
#include "game/contest/TrophyPopupControl.h"
#include "game/contest/VSPanelControl.h"
#include "game/map/GameMapSceneManager.h"
#include "studio/resources/MivoLoad.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class PanelsTest : public ActivityTest {
 protected:
  static ContestData& Battle() { return *MivoRoot::GetInstance<ContestData>(); }

  void EnterBattle(GameRoleID role, int battlesBefore) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    Record().SetShowCompleteTimes(battlesBefore);
    Enter(MivoSceneID::Contest, "Contest", role, kAfterTutorial);
    RunFor(1);
  }
  template <class T>
  static T& The() {
    return *Scenes::FindComponents<T>().at(0);
  }
  // A descendant by its path.
  static Ref<SceneObject> Below(Ref<SceneObject> object, const std::string& path) {
    for (std::size_t from = 0; from < path.size();) {
      const std::size_t end = std::min(path.find('/', from), path.size());
      object = object->Child(path.substr(from, end - from));
      from = end + 1;
    }
    return object;
  }
  static float Width(const SceneObject& object) { return UiRect::Of(object)->Width(); }
};

TEST_F(PanelsTest, TheRefereeWaitsForTheirAnswerOrCountsToTheResult) {
  EnterBattle(GameRoleID::Mivo, 3);
  auto& talk = The<GameTalkControl>();
  talk.ShowTalk("Look!", DanceDialogType::DanceDialog_DanceVideo);
  RunFor(0.3);
  EXPECT_EQ(Below(talk.Host(), "People/Bubble")->Transform().LocalScale().x, 0) << "he speaks on his way";
  RunFor(7.7);
  EXPECT_TRUE(talk.DialogIsShow());
  Play::Tap(Below(talk.Host(), "People/Bubble/Ok"));
  RunFor(1.2);
  EXPECT_FALSE(talk.DialogIsShow());
  EXPECT_EQ(Record().ShowCompleteTimes(), 3);

  talk.ShowTalk("The winner is", DanceDialogType::DanceDialog_DanceResult);
  RunFor(1.2);
  Picture("talk");
  RunFor(3.7);
  EXPECT_EQ(Record().ShowCompleteTimes(), 3);
  RunFor(0.4);
  EXPECT_FALSE(talk.DialogIsShow());
  EXPECT_EQ(Record().ShowCompleteTimes(), 4);  // with his leaving the result stands
}

TEST_F(PanelsTest, EffectsAreKeptWithTheirFrameDuringThePlayersTurnOnly) {
  EnterBattle(GameRoleID::Vade, 3);
  const auto& moves = MivoRoot::GetInstance<ContestGlobalData>()->GameSkillsConfigDatas(RoleGender::Male);
  Battle().AddSelectSkill(moves.at(0));
  Battle().AddSelectSkill(moves.at(1));
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  RunFor(1);
  auto& panel = The<ContestPlayDanceUIControl>();
  auto& effects = The<ContestEffectControl>();
  EXPECT_FALSE(effects.OnSelectEffect);

  panel.ShowProgress();
  effects.OnSelectEffect(ContestCategory::BodyEffect, 2);
  FrameLoop::Step();
  // A pause does not count.
  Time::SetScale(0);
  Frames(5);
  Time::SetScale(1);
  FrameLoop::Step();
  effects.OnSelectEffect(ContestCategory::SceneLight, 1);
  effects.OnSelectEffect(ContestCategory::SceneEffect, 3);
  panel.SetProgress(0, 0.9f);
  panel.SetProgress(1, 0.4f);
  panel.SetProgress(7, 1);  // there is no such cell
  RunFor(1);
  Picture("moves");
  panel.HideProgress();
  EXPECT_FALSE(effects.OnSelectEffect);

  std::vector<std::array<int, 3>> kept;
  for (const auto& effect : *Battle().CurPlayerEffectData) {
    kept.push_back({effect->m_Time, effect->m_EffectCategory, effect->m_Index});
  }
  EXPECT_EQ(kept, (std::vector<std::array<int, 3>>{{0, 10, 2}, {2, 12, 1}, {2, 11, 3}}));
  const Ref<SceneObject> bar = Below(panel.Host(), "Safe/Top/Progress");
  std::string looks;
  for (int i = 0; i < bar->ChildCount(); ++i) {
    for (const char* look : {"grey", "done", "now"}) {
      if (bar->Child(i)->Child(look)->Active()) looks += look + std::string(" ");
    }
  }
  EXPECT_EQ(looks, "done now grey grey grey ");
}

TEST_F(PanelsTest, ThreeTwoOneGo) {
  EnterBattle(GameRoleID::Mivo, 3);
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  RunFor(0.1);
  auto& panel = The<ContestPlayDanceUIControl>();
  panel.Run(panel.ShowCountDown());
  const Ref<SceneObject> word = panel.Host().Child("CountDown");
  RunFor(3.4);
  Picture("go");
  EXPECT_TRUE(word->Active());
  RunFor(0.8);
  EXPECT_FALSE(word->Active());
}

// A panel shows one battle after the other. Each banner reaches to its own edge of the screen.
TEST_F(PanelsTest, BannersPointOutwardsWhoeverStandsThere) {
  EnterBattle(GameRoleID::Mivo, 3);
  const auto panel =
      MivoLoad::Instantiate<VSPanelControl>("contest/VsPanel", MivoMainController::Canvas_UI()->Transform());
  const auto side = [](RoleGender gender) {
    GameChallengerData data;
    data.Init();
    data.roleGender = gender;
    return data;
  };
  GameChallengerData girl = side(RoleGender::Female), boy = side(RoleGender::Male);
  girl.SetName(RoleGender::Female, "WMWMWMWMWMWM");
  const auto isMirrored = [&](const char* name) {
    return panel->Host().Child(name)->Child("Banner")->Transform().LocalScale().x < 0;
  };
  for (const bool isGirlLeft : {true, false, true}) {
    panel->ShowCountry(isGirlLeft ? girl : boy, isGirlLeft ? boy : girl);
    EXPECT_EQ(isMirrored("Mine"), !isGirlLeft);
    EXPECT_EQ(isMirrored("Theirs"), !isGirlLeft);
    const Label& name =
        *Below(panel->Host(), isGirlLeft ? "Mine/Plate/Name" : "Theirs/Plate/Name")->Get<Label>();
    EXPECT_LE(name.PreferredWidth(), UiRect::Of(name.Host())->Width() + 0.5f) << "it breaks";
    RunFor(1.2);
    Picture(isGirlLeft ? "vs-girl-left" : "vs-boy-left");
  }
}

TEST_F(PanelsTest, TheFansOfABattleStandInOneLine) {
  constexpr int kMostFans = 208000;
  EnterBattle(GameRoleID::Mivo, 20);
  for (const int fans : {471, 205479, kMostFans, 1234567}) {
    const auto bar = MivoLoad::Instantiate<ScoreEffectControl>("contest/ScoreBar",
                                                               MivoMainController::Canvas_UI()->Transform());
    bar->AddScore(fans);
    WaitFor([&] { return !Tween::Running(bar->Host()); }, 500);
    const Label& number = *bar->FlyCenter()->Host().Get<Label>();
    EXPECT_EQ(number.Text(), MivoLocalization::Number(fans));
    EXPECT_LE(number.PreferredWidth(), Width(number.Host()) + 0.5f) << fans << " breaks";
    if (fans <= kMostFans) EXPECT_EQ(number.FontSize(), 44) << "it changes its size while it counts";
  }
}

// The first battle is always lost, with 471 fans to 734.
TEST_F(PanelsTest, TheWinnersTowerIsHigherAndCrowned) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    SCOPED_TRACE(EnumName(role));
    const bool isGirl = role == GameRoleID::Mivo;
    if (!MivoMainController::Instance()) Open("CoverPage");
    Global().SetCurGameRoleId(role);  // now, as the fans change sides with the player
    Record().SetGirlFans(100);
    Record().SetBoyFans(300);
    EnterBattle(role, 0);
    Global().AddFans(25);  // as a new move brings them
    The<GameTalkControl>().HideTalk();
    MivoRoot::GetInstance<GameTalkDialogCloseSignal>()->Dispatch(DanceDialogType::DanceDialog_DanceResult);
    const auto& panel = The<ScorePanelControl>();
    const auto& bar = The<RoleScorePanelControl>().Host();
    const std::string girlFans = isGirl ? "596" : "834", boyFans = isGirl ? "1,034" : "796";
    const auto shows = [&bar](const char* number, const std::string& fans) {
      return bar.Child(number)->Get<Label>()->Text() == fans;
    };
    int tenthsToRead = 0;
    for (int i = 0; i < 90; ++i) {
      RunFor(0.1);
      const float height = bar.Transform().LocalPosition().y;
      const bool hasFans = bar.Child("Girl number")->Transform().LocalScale().x > 0.1f;
      const bool areFansIn = hasFans && height < -50;
      tenthsToRead += areFansIn && shows("Girl number", girlFans) && shows("Boy number", boyFans);
      const float plate = Below(panel._myScore->Host(), "Column/Top/Plate")->Transform().LocalScale().x;
      EXPECT_FALSE(areFansIn && plate > 0.9f) << "two pairs of numbers at " << i;
      const bool hasTrophy = bar.Child(isGirl ? "Boy crown" : "Girl crown")->Active();
      EXPECT_FALSE(hasFans && height < 30 && hasTrophy) << "a winner may have fewer fans in all, at " << i;
    }
    EXPECT_GE(tenthsToRead, 6) << "nobody can read the fans in all";
    Picture(isGirl ? "result-girl" : "result-boy");

    const auto tower = [](const Ref<ScoreEffectControl>& side) {
      return UiRect::Of(*side->Host().Child("Column"))->Height();
    };
    const auto isCrowned = [](const Ref<ScoreEffectControl>& side) {
      return Below(side->Host(), "Column/Top/Crown")->Active();
    };
    EXPECT_NEAR(tower(panel._myScore), 600 * 471 / 1205.0, 1);
    EXPECT_NEAR(tower(panel._opponentScore), 600 * 734 / 1205.0, 1);
    EXPECT_FALSE(isCrowned(panel._myScore));
    EXPECT_TRUE(isCrowned(panel._opponentScore));

    EXPECT_EQ(girlFans, MivoLocalization::Number(Record().GirlFans()));
    EXPECT_EQ(boyFans, MivoLocalization::Number(Record().BoyFans()));
    const auto across = [&bar](const char* part) { return Play::PointOf(*bar.Child(part)).x; };
    for (const auto& [girls, boys] : {std::pair{"Girl face", "Boy face"}, {"Girl number", "Boy number"}}) {
      EXPECT_EQ(across(girls) < across(boys), isGirl) << "the towers stand the other way round";
    }
    EXPECT_EQ(bar.Child("Girl crown")->Active(), !isGirl);
    EXPECT_EQ(bar.Child("Boy crown")->Active(), isGirl);
    for (const auto& side : {Battle().MineChallengeData, Battle().OpponentChallengeData}) {
      const bool isGirlSide = side->roleGender == RoleGender::Female;
      const auto head = side->challengerHead(side->roleGender, false);
      EXPECT_TRUE(head);
      const auto face = bar.Child(isGirlSide ? "Girl face" : "Boy face");
      EXPECT_EQ(face->Child("Head")->Get<Image>()->Sprite(), head);
      const auto& column = isGirlSide == isGirl ? panel._myScore : panel._opponentScore;
      EXPECT_EQ(Below(column->Host(), "Column/Top/Portrait/Frame/Head")->Get<Image>()->Sprite(), head);
    }
    WaitForScene("Map");
  }
}

TEST_F(PanelsTest, TheMapShowsTheFansOnceThereWasABattle) {
  Open("CoverPage");
  Record().SetShowCompleteTimes(0);
  Enter(MivoSceneID::Map, "Map", GameRoleID::Mivo, kAfterTutorial);
  RunFor(1);
  const auto height = [] { return The<RoleScorePanelControl>().Host().Transform().LocalPosition().y; };
  EXPECT_EQ(height(), 60);  // above the screen
  const auto hasPortrait = [] {
    const auto head = The<RoleScorePanelControl>().Host().Child("Boy face")->Child("Head")->Get<Image>();
    return head->Sprite()->AssetPath().empty();
  };
  EXPECT_FALSE(hasPortrait()) << "nobody sees it";

  Record().SetShowCompleteTimes(5);
  Record().SetLastContesGirltWin(true);
  MivoMainController::EnterScene(MivoSceneID::DressUp);
  WaitForScene("Dressup");
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  RunFor(1);
  EXPECT_EQ(height(), -60);
  EXPECT_TRUE(hasPortrait());

  struct Share {
    int girls, boys;
    float girlWidth;
  };
  auto& panel = The<RoleScorePanelControl>();
  for (const Share& share :
       {Share{0, 0, 175}, {700, 0, 220}, {0, 700, 120}, {12480, 9310, 200.46f}, {1234567, 7654321, 120}}) {
    // They change sides with the player.
    Record().SetGirlFans(share.boys);
    Record().SetBoyFans(share.girls);
    const auto hasCrown = [&panel](const char* crown) { return panel.Host().Child(crown)->Active(); };
    const bool girlHadIt = hasCrown("Girl crown");
    The<GameMapSceneManager>().SwitchCharacter();
    RunFor(0.4);
    EXPECT_GT(height(), -60);
    RunFor(1);
    EXPECT_EQ(height(), -60);
    EXPECT_NE(hasCrown("Girl crown"), girlHadIt);
    EXPECT_EQ(hasCrown("Boy crown"), girlHadIt);
    EXPECT_NEAR(Width(*panel.Host().Child("Girls")), share.girlWidth, 0.1);
    EXPECT_NEAR(Width(*panel.Host().Child("Boys")), 350 - share.girlWidth, 0.1);
    const Ref<SceneObject> number = panel.Host().Child("Girl number");
    EXPECT_EQ(number->Get<Label>()->Text(), MivoLocalization::Number(share.girls));
    EXPECT_LE(number->Get<Label>()->PreferredWidth(), Width(*number) + 0.5f) << "it breaks";
  }
  Picture("map-fans");
}

// How many wins are lit, and whether a trophy flies.
TEST_F(PanelsTest, TheWayOfTrophiesGoesOnWithEachWin) {
  const auto lit = [] {
    int count = 0;
    for (const auto& node : Scenes::FindComponents<NodeControl>()) {
      count += Below(node->Host(), "Link/Fill")->Get<Image>()->Fill() == 1;
    }
    return count;
  };
  const auto close = [this] {
    Play::PressKey(Key::Escape);
    RunFor(0.25);
    const auto panel = The<TrophyPopupControl>().Host().Child("Panel");
    const Vector2 way(panel->Child("Way")->Transform().LocalPosition());
    EXPECT_TRUE(UiRect::Of(*panel)->Area().Contains(way)) << "it falls out of its panel";
    RunFor(1);
    EXPECT_TRUE(Scenes::FindComponents<TrophyPopupControl>().empty());
  };

  constexpr int kLast = ContestResult::kTrophies.back();
  Open("CoverPage");
  Record().SetShowCompleteTimes(kLast + 1);
  Enter(MivoSceneID::Map, "Map", GameRoleID::Mivo, kAfterTutorial);
  for (const int wins : {0, 7, kLast + 1}) {
    Record().SetContestWinCount(wins);
    Play::Tap(FindByKey<MivoUINormalButton>("Trophy")->Host());
    RunFor(2);
    Picture("trophies-" + std::to_string(wins));
    EXPECT_EQ(lit(), std::min(wins, kLast));
    EXPECT_FALSE(Global().GetTrophySign);
    close();
  }

  struct Win {
    int number, before, after;
    bool bringsTrophy;
  };
  EnterBattle(GameRoleID::Mivo, kLast + 1);
  for (const Win& win : {Win{3, 2, 3, true},
                         {4, 3, 4, false},
                         {kLast, kLast - 1, kLast, true},
                         {kLast + 1, kLast, kLast, false}}) {
    SCOPED_TRACE(win.number);
    Battle().WinNumber = win.number - 1;
    Record().SetContestWinCount(win.number);
    Global().GetTrophySign = false;
    MivoMainController::ShowPopup("Popup/TrophyPopup");
    Frames(1);
    const Transform& way = Below(The<TrophyPopupControl>().Host(), "Panel/Way/Window/Track")->Transform();
    const float place = way.LocalPosition().x;
    RunFor(0.1);
    EXPECT_NEAR(way.LocalPosition().x, place, 1) << "it jumps";
    EXPECT_EQ(lit(), win.before);
    EXPECT_EQ(Global().GetTrophySign, win.bringsTrophy) << "lost by a player who closes the popup at once";
    RunFor(3);
    Picture("win-" + std::to_string(win.number));
    EXPECT_EQ(The<TrophyPopupControl>().Host().Child("Prize")->Active(), win.bringsTrophy);
    RunFor(3);
    EXPECT_EQ(lit(), win.after);
    WaitFor(IsGuided, 6);  // out of it, beside the trophy that is won next
    const auto guide = The<TrophyPopupControl>().Host().Find<KvGuideManager>();
    const auto trophy = UiRect::Of(*Below(The<TrophyPopupControl>().Host(), "Panel/Next/Spot"));
    const Vector3 palm = guide->HandClick()->Transform().ToWorld({30, -60, 0});
    EXPECT_FALSE(trophy->Area().Contains(Vector2(trophy->ToLocal(palm))));
    close();
  }
}

}  // namespace
}  // namespace Game
