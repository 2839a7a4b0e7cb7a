// The first hours of a new player in one go, from a fresh install to the eighth battle, by taps alone. The
// program may end at any moment of it: what the disk held at some of them is started again.
//
// To look at it all, name a folder in PICTURES (see ProgramTest.h).
#include <algorithm>
#include <set>

#include "game/activities/dressup/MivoDressupUIControl.h"
#include "game/activities/makeup/MakeupButtons.h"
#include "game/activities/photo/PhotoStudioPhotoPrefabView.h"
#include "game/common/ChallengePanel.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/progress/GameChallengeControl.h"
#include "game/tutorial/FTUEEvents.h"
#include "tests/game/activities/ActivityTest.h"
#include "tests/game/activities/DanceMoves.h"
#include "tests/support/Ear.h"

namespace Game {
namespace {

const std::string kMap = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/";
const std::string kDressup = "SceneManager/UI/Camera_UI/Canvas_Dressup/iphonexAdapt/Anchor_BottomLeft/";
const std::string kFirstTask = kMap + "ChallengesPopup/ScaleParent/Tasks/Task/Go";

class WalkTest : public ActivityTest {
 protected:
  void Walk(bool isGirl);
  // From there through the tasks and the battle of the next two challenges.
  void WalkOn();
  // Then nobody shows the way any more.
  void WalkToBattle(int last);
  // Starts each remembered moment again, and sees whether the player gets on from there.
  void ExpectGoesOnFromEachMoment();

 private:
  struct Moment {
    std::string name, scene;
    int mission;
  };
  // Keeps what the disk holds now. The start button leads from it to the scene, with this mission.
  void Remember(const Moment& moment);
  void Restart(const Moment& moment);

  static bool Has(const std::string& key) {
    return std::ranges::any_of(Scenes::FindComponents<MivoUINormalButton>(),
                               [&](const auto& button) { return button->ButtonKey() == key; });
  }
  void TapKey(const std::string& key) { Play::Tap(FindByKey<MivoUINormalButton>(key)->Host()); }
  void See(const std::string& what) { Picture(who_ + "-" + std::to_string(100 + picture_++) + "-" + what); }
  // Waits until somebody speaks, and closes the text.
  void CloseTexts(int count) {
    for (int i = 0; i < count; ++i) {
      WaitFor([] { return MivoMainController::Instance()->TouchEnable() && FTUEDoDialogEvent::m_isRunning; },
              20);
      RunFor(1.9);
      See("talk");
      Play::Tap({30, 30});
    }
  }
  void WaitForHand(const std::string& hand) {
    WaitFor([&] { return Scenes::Find(hand) != nullptr; }, 20);
    RunFor(1);
    See("hand");
  }

  // Reads and closes what the game shows by itself, until nothing comes any more.
  void CloseWhatComes();

  void TapFirstOpponent() {
    const bool isGirl = Global().CurRoleIsGirl();
    Play::Tap(Find(kMap + (isGirl ? "Anchor_MiddleRight/Trophy01" : "Anchor_MiddleLeft/Trophy01")));
    RunFor(1);
  }

  // What the challenge asks for, one place after the other.
  void DoTasks();
  void DoTask(MivoSceneID scene, const std::function<bool()>& isDone);

  void FindNewFriend();

  void Pick(bool isGirl);
  void RepeatMoves();
  void Train();
  void DressUp();
  void Battle(int number);
  void ComeBackToMap();

  std::string who_;
  int picture_ = 0;
  std::vector<Moment> moments_;
};

void WalkTest::Pick(bool isGirl) {
  RunFor(1);
  TapKey(isGirl ? "Girl" : "Boy");
  RunFor(0.5);
  Remember({"the choice of a character", "Map", -2});
  TapKey("ButtonNext");
  RunFor(1.5);
  TapKey("Select2");
  RunFor(0.3);
  See("pick");
  TapKey("ButtonNext");
  WaitFor([] { return Record().MissionID() == 2; });
}

void WalkTest::RepeatMoves() {
  WaitFor([] { return DanceMoves::Data().m_SkillIconCanTouch; }, 40);
  DanceMoves::TapShownMoves();
  See("train");
  WaitFor([] { return !DanceMoves::Data().m_SkillIconCanTouch; }, 40);
}

void WalkTest::Train() {
  WaitFor([] { return Scenes::Find("Talk") && Scenes::Find("Talk")->Active(); }, 20);
  RunFor(1);
  See("coach");
  RepeatMoves();
  Remember({"the first training", "Map", 2});
  RepeatMoves();
  WaitFor([] { return Record().GYMLevel() == 2; }, 10);
  Remember({"the end of the first training", "Dressup", 3});
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::DressUp);
}

void WalkTest::DressUp() {
  CloseTexts(1);
  RunFor(2);
  EXPECT_EQ(Record().MissionID(), 3);
  for (const std::size_t item : {0, 1, 6}) {
    Play::Tap(Scenes::FindComponent<MivoDressupUIControl>()->ItemButtons().at(item)->Host());
    RunFor(1);
    if (item == 0) Remember({"dressing up", "Dressup", 3});
  }
  WaitFor([] { return Record().MissionID() == 4; }, 10);
  Remember({"the last word before the battle", "Dressup", 3});
  CloseTexts(1);
  WaitForHand(kDressup + "Hand");
  const Vector2 battle = Play::PointOf(FindByKey<MivoUINormalButton>("Contest")->Host());
  EXPECT_LT(glm::distance(Play::PointOf(*Find(kDressup + "Hand")), battle),
            0.11f * static_cast<float>(Screen::Height()))
      << "it points elsewhere";
  EXPECT_TRUE(GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete());
  TapKey("Contest");
}

void WalkTest::Battle(int number) {
  RunFor(1);
  if (number > 1) {
    const std::string design = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/StageDesign/";
    Play::Tap(Find(design + "Right/Panel/Items/Window/Grid/_Decorate_003"));
    RunFor(2);
    See("stage");
    Play::Tap(Find(design + "Next"));
    RunFor(1);
  }
  if (number == 2) {
    CloseTexts(1);
    RunFor(2);
  }
  See("moves");
  // These are in sight on each screen, also when the row has moved to one that glows.
  for (std::size_t i = 2; i < 6; ++i) {
    Play::Tap(Scenes::FindComponents<GameDanceSkillListItemButton>().at(i)->Host());
    RunFor(0.6);
  }
  RunFor(1);
  TapKey("ToDance");
  RunFor(1);
  if (number == 1) Remember({"the first battle", "Contest", 4});
  RunFor(12);
  See("dance");
  WaitFor([&] { return Record().ShowCompleteTimes() == number; }, 150);
  if (number == 1) Remember({"the end of the first battle", "Map", -5});
  RunFor(6);
  See("result");
}

void WalkTest::CloseWhatComes() {
  const std::string profile = kMap + "Parent/Profile";
  for (int quiet = 0; quiet < 4; ++quiet) {
    RunFor(1);
    if (FTUEDoDialogEvent::m_isRunning) {
      RunFor(1.9);
      if (!FTUEDoDialogEvent::m_isRunning) continue;  // the way back to the map has cut it off
      See("talk");
      Play::Tap({30, 30});
    } else if (MivoMainController::isPopupShowing()) {
      RunFor(2);
      See("popup");
      Play::PressKey(Key::Escape);
    } else if (Scenes::Find(profile) && Scenes::Find(kMap + "Hand")) {
      See("hand");
      Play::Tap(Find(profile));
    } else {
      continue;
    }
    quiet = 0;
  }
}

void WalkTest::DoTasks() {
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  MivoSceneID last = MivoSceneID::Map;
  while (!HasFailure()) {
    WaitFor([&] { return Global().CurSceneID() != last && !MivoMainController::SceneSwitchControl(); }, 20);
    last = Global().CurSceneID();
    DoTask(last, [&] { return challenge->CheckTaskComplete(last); });
    RunFor(2);
    See("task-done");
    if (challenge->CheckTaskComplete()) return;
    TapKey("ButtonNext");
  }
}

void WalkTest::DoTask(MivoSceneID scene, const std::function<bool()>& isDone) {
  // But for what opens with a video.
  const auto tryOn = [&](const auto& items) {
    for (const auto& item : items) {
      const auto video = item->Host().FindNamed("Video");
      if (isDone() || (video && video->ActiveInHierarchy())) continue;
      Play::Tap(item->Host());
      RunFor(1);
      See("try-on");
    }
  };
  if (scene == MivoSceneID::DressUp) {
    RunFor(1);
    if (FTUEDoDialogEvent::m_isRunning) CloseTexts(1);
    RunFor(3);
    tryOn(Scenes::FindComponent<MivoDressupUIControl>()->ItemButtons());
  } else if (scene == MivoSceneID::Makeup) {
    RunFor(1);
    tryOn(Scenes::FindComponents<MakeupItemButton>());
  } else if (scene == MivoSceneID::TeamClub) {
    RunFor(1);
    FindNewFriend();
  } else if (scene == MivoSceneID::Photo) {
    RunFor(1);
    See("photo");
    Play::Tap(Find("ScreenShot"));
    RunFor(1);
    See("photo");
    Play::Tap(Scenes::FindComponent<PhotoStudioPhotoPrefabView>()->Host().FindNamed("Close"));
  } else {
    while (!isDone() && !HasFailure()) {
      RepeatMoves();
      RunFor(2);
    }
  }
  WaitFor(isDone);
}

void WalkTest::FindNewFriend() {
  See("crew");
  const auto left = Scenes::Find("Add left"), place = left ? left : Scenes::Find("Add right");
  if (!place) {
    // Nobody can come before somebody has gone.
    EXPECT_TRUE(IsGuided());
    TapKey("deleteLeft");
    RunFor(1);
    EXPECT_TRUE(IsGuided());
    return FindNewFriend();
  }
  Play::Tap(place->Child("Button"));
  RunFor(1);
  See("friend");
  TapKey("RoleSelectNext");
  RunFor(1);
  // It opens with a video.
  while (!Has("RoleSelectFinish") && !HasFailure()) {
    TapKey("scrolleLeft");
    RunFor(1);
    TapKey("RoleSelectNext");
    RunFor(1);
  }
  See("friend");
  TapKey("RoleSelectFinish");
}

void WalkTest::WalkOn() {
  // The hand points at the first task.
  Play::Tap(Find(kFirstTask));
  DoTasks();
  // The card with the way to the battle lets fingers rest first, and then takes no hasty tap.
  WaitFor([] { return Scenes::FindComponent<ChallengePanel>()->Show(); });
  RunFor(1.5);
  TapKey("Contest");
  WaitForScene("Contest");
  Battle(2);
  ComeBackToMap();
  CloseWhatComes();
  EXPECT_EQ(Record().MissionID(), -6);
  EXPECT_EQ(Record().ChallengeDataList()->size(), 2u);

  // Now nobody shows the way.
  See("map");
  TapFirstOpponent();
  See("challenge");
  const auto lineWidth = [this] { return UiRect::Of(*Find(kMap + "ChallengesPopup/Line"))->Width(); };
  const float width = lineWidth();
  Play::Tap(Find(kFirstTask));
  DoTasks();
  TapKey("ButtonNext");
  WaitForScene("Contest");
  Battle(3);
  ComeBackToMap();
  CloseWhatComes();
  WaitForHand(kMap + "Hand");
  EXPECT_EQ(Record().MissionID(), -11);
  // The panel opened while its tab was still on its way in.
  EXPECT_EQ(lineWidth(), width);
}

void WalkTest::WalkToBattle(int last) {
  std::set<bool> ends;
  for (int number = 4; number <= last && !HasFailure(); ++number) {
    SCOPED_TRACE("battle " + std::to_string(number));
    if (number > 4) {
      See("map");
      TapFirstOpponent();
      See("challenge");
    }
    Play::Tap(Find(kFirstTask));
    DoTasks();
    TapKey("ButtonNext");
    WaitForScene("Contest");
    Battle(number);
    ends.insert(Record().LastContestWin());
    ComeBackToMap();
    CloseWhatComes();
  }
  EXPECT_EQ(ends.size(), 2u) << "each of them ended alike";
}

void WalkTest::ComeBackToMap() {
  while (Scenes::Name() != "Map" && !HasFailure()) CloseWhatComes();
}

void WalkTest::Walk(bool isGirl) {
  who_ = isGirl ? "walk-girl" : "walk-boy";
  Open("CoverPage");
  EXPECT_EQ(Record().MissionID(), 0);
  RunFor(1.3);
  See("cover");
  Remember({"the cover page", "Intro", 0});
  TapKey("tomap");
  WaitForScene("Intro");
  RunFor(3);
  Remember({"the intro's dance", "Intro", 0});
  CloseTexts(2);
  Remember({"the first story", "Intro", -2});
  CloseTexts(2);
  WaitForScene("Map");
  Pick(isGirl);

  Remember({"the story on the map", "Map", 2});
  CloseTexts(1);
  WaitForHand(kMap + "Hand");
  Play::Tap({30, 30});
  CloseTexts(1);
  WaitForHand(kMap + "Hand");
  Play::Tap(Find(kMap + "Parent/Task/Go"));
  WaitForScene("DanceStudio");
  Train();
  const std::string go = "SceneManager/UI/Camera_UI/Canvas_DanceStudio/iphonexAdapt/Parent/Task1/Go";
  WaitForHand(go);
  Play::Tap(Find(go));
  WaitForScene("Dressup");
  DressUp();
  WaitForScene("Contest");
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::Contest);
  Battle(1);
  WaitForScene("Map");

  // The second challenge is there, the profile and the player's own pictures too.
  EXPECT_EQ(Record().MissionID(), -5);
  EXPECT_EQ(Record().contestLoseCount(), 1);
  EXPECT_EQ(Record().GetInt("Contest"), 1);
  EXPECT_EQ(Record().BounsCount(), 0);
  EXPECT_EQ(Record().CurrAddChallengeID(), 3);
  ASSERT_EQ(Record().ChallengeDataList()->size(), 1u);
  EXPECT_EQ(Record().ChallengeDataList()->front()->m_id, 2);
  EXPECT_FALSE(Global().m_curChallengeData);
  CloseTexts(3);
  WaitForHand(kMap + "Hand");
  Play::Tap({30, 30});
  CloseTexts(1);
  WaitForHand(kMap + "Hand");
  EXPECT_TRUE(Scenes::Find(kMap + "Anchor_TopRight/Profile"));
  EXPECT_TRUE(Record().DoNotification());
  Remember({"the second challenge", "Map", -5});
}

// ---- The program ends

void WalkTest::Remember(const Moment& moment) {
  moments_.push_back(moment);
  ProgramTest::Remember(moment.name);
}

void WalkTest::Restart(const Moment& moment) {
  StartFrom(moment.name);
  RunFor(1.3);
  TapKey("tomap");
  WaitForScene(moment.scene);
}

void WalkTest::ExpectGoesOnFromEachMoment() {
  const GameRoleID chosen = Global().CurGameRoleId();
  const std::string name = Record().GetRoleNameByRoleID(chosen);
  for (const Moment& moment : moments_) {
    SCOPED_TRACE(moment.name);
    Restart(moment);
    EXPECT_EQ(Record().MissionID(), moment.mission);
    const bool hasChosen = moment.mission != 0 && moment.mission != -2;
    EXPECT_EQ(Global().CurGameRoleId(), hasChosen ? chosen : GameRoleID::Mivo);
    if (hasChosen) EXPECT_EQ(Record().GetRoleNameByRoleID(chosen), name);
    // Somebody speaks, or there is something to choose.
    const bool isBattle = moment.scene == "Contest", isChoice = moment.scene == "Map" && !hasChosen;
    WaitFor(
        [&] {
          if (isBattle) return !Scenes::FindComponents<GameDanceSkillListItemButton>().empty();
          if (moment.mission == -5) return Scenes::Find(kMap + "Anchor_MiddleLeft/Trophy01") != nullptr;
          return isChoice ? Scenes::Find("Pick/Hand") != nullptr : FTUEDoDialogEvent::m_isRunning;
        },
        20);
    See("again");
  }
}

TEST_F(WalkTest, ANewGirlDancesOneBattleAfterTheOther) {
  Ear ear;
  Walk(true);
  WalkOn();
  ear.Stop();  // from here on it hears nothing new
  WalkToBattle(8);
  ear.ExpectPleasant();
}

TEST_F(WalkTest, ANewBoyComesToHisFirstBattleAndBack) {
  Walk(false);
  ExpectGoesOnFromEachMoment();
}

TEST_F(WalkTest, ANewBoyGetsAsFarAsTheGirl) {
  if (!std::getenv("PICTURES")) GTEST_SKIP() << "a long way, for those who want to look at it";
  Walk(false);
  WalkOn();
  WalkToBattle(8);
}

}  // namespace
}  // namespace Game
