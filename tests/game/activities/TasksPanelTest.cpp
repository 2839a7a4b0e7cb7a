#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleEntity.h"
#include "engine/ui/Groups.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "game/activities/team-club/GameTeamClubManager.h"
#include "game/common/ChallengePanel.h"
#include "game/progress/GameChallengeControl.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class TasksPanelTest : public Both<ActivityTest> {
 protected:
  // Three tasks with long names; that of this activity is done just now.
  static void OpenPanel(MivoSceneID activity) {
    const MivoSceneID next = activity == MivoSceneID::Makeup ? MivoSceneID::DressUp : MivoSceneID::Makeup;
    const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
    challenge->m_taskDatas.clear();
    for (const auto& [scene, name] :
         {std::pair(activity, "txt_missions3_1"), std::pair(next, "txt_missions5_2"),
          std::pair(next, "txt_missions8_2")}) {
      const auto task = std::make_shared<GameTaskData>();
      task->m_sceneID = scene;
      task->m_taskName = name;
      challenge->m_taskDatas.push_back(task);
    }
    const auto panel = Scenes::FindComponent<ChallengePanel>();
    panel->ShowPopup(
        Vector3(0), 0.4f, [=] { GameChallengeControl::Instance()->OnSceneComplete(activity); }, true);
  }
  static bool Covers(const SceneObject& part, Vector2 point) {
    constexpr float kShadow = 10;
    const Rect area = UiRect::Of(part)->Area();
    const auto corner = [&](Vector2 place) {
      return Vector2(MivoMainController::UICamera()->WorldToScreen(part.Transform().ToWorld({place, 0})));
    };
    const Vector2 low = corner(area.Low() + kShadow), high = corner(area.High() - kShadow);
    return point.x > low.x && point.x < high.x && point.y > low.y && point.y < high.y;
  }
};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, TasksPanelTest, kBoth);

// The moment of success belongs to the player, on the narrowest screen too.
TEST_P(TasksPanelTest, LeavesFaceAndOutfitInView) {
  const std::pair<MivoSceneID, std::string> kActivities[] = {{MivoSceneID::DanceStudio, "DanceStudio"},
                                                             {MivoSceneID::DressUp, "Dressup"},
                                                             {MivoSceneID::Photo, "Photo"},
                                                             {MivoSceneID::TeamClub, "TeamClub"},
                                                             {MivoSceneID::Makeup, "Makeup"},
                                                             {MivoSceneID::Spa, "Spa"},
                                                             {MivoSceneID::Clinic, "Clinic"}};
  Screen::Simulate(1024, 768);
  for (const auto& [id, name] : kActivities) {
    SCOPED_TRACE(name);
    Enter(id, name, GetParam(), kAfterTutorial);
    RunFor(1);
    OpenPanel(id);
    RunFor(2.5);
    Picture("tasks-" + name);

    const auto panel = Scenes::FindComponent<ChallengePanel>();
    const auto expectSeen = [&](Vector3 place, bool isInView) {
      const Vector2 point(Camera::Main()->WorldToScreen(place));
      if (isInView) EXPECT_GT(point.x, 0) << "somebody has left the screen";
      for (const char* part : {"Panel", "Banner"})
        EXPECT_FALSE(Covers(*panel->Host().FindNamed(part), point))
            << part << " at " << point.x << ", " << point.y;
    };
    int count = 0;
    for (const auto& role : Scenes::FindComponents<MivoRoleEntity>()) {
      if (!role->Host().ActiveInHierarchy()) continue;
      ++count;
      const bool isPlayer = role == MivoRoot::GetInstance<MivoRoleControl>()->CurRole;
      const bool isInView = isPlayer || id == MivoSceneID::DanceStudio;  // the coach belongs to the lesson
      const Vector3 hip = role->Body()->GetBone(MivoRoleBoneID::Body)->Position();
      expectSeen(role->Body()->GetBone(MivoRoleBoneID::Head)->Position(), isInView);
      expectSeen(hip, isInView);
      expectSeen(glm::mix(hip, role->Host().Transform().Position(), 0.85f), isInView);
    }
    EXPECT_GT(count, 0);
  }
}

// A hand that shows what to tap next goes while the card covers that, and comes back.
TEST_P(TasksPanelTest, HidesTheHandThatPointsBelowIt) {
  Enter(MivoSceneID::Makeup, "Makeup", GetParam(), kAfterTutorial);
  WaitFor(IsGuided, 8);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  const auto guide = Scenes::FindComponent<KvGuideManager>();
  const auto isSeen = [&] { return guide->HandClick()->Get<FadeGroup>()->Opacity() > 0; };
  guide->ShowHandClick(*panel->Host().FindNamed("Panel"));
  const Vector3 below = guide->HandClick()->Transform().Position();
  EXPECT_TRUE(isSeen());
  OpenPanel(MivoSceneID::Makeup);
  RunFor(1);
  guide->ShowHandClick(below);
  Frames(2);
  EXPECT_FALSE(isSeen());
  guide->ShowHandClick(panel->Host().FindNamed("Trophy")->Transform().Position());
  Frames(2);
  EXPECT_TRUE(isSeen()) << "beside the card";
  guide->ShowHandClick(below);
  panel->HidePopup();
  Frames(2);
  EXPECT_TRUE(isSeen());
}

// It opens by itself, over the clothes that a finger is about to tap.
TEST_P(TasksPanelTest, ATapMeantForClothesLeadsNowhere) {
  Enter(MivoSceneID::DressUp, "Dressup", GetParam(), kAfterTutorial);
  RunFor(1);
  for (const auto& [wait, held] : {std::pair(0.7f, 0.0f), std::pair(0.7f, 0.5f), std::pair(1.2f, 0.0f)}) {
    OpenPanel(MivoSceneID::DressUp);
    RunFor(wait);
    const Vector2 task = Play::PointOf(*Scenes::FindComponent<ChallengePanel>()->Host().FindNamed("Task1"));
    Play::Press(task);
    RunFor(held);
    Play::Release(task);
    RunFor(0.3);
    EXPECT_EQ(HasLogged("EnterScene is Makeup"), wait > 1) << wait << " and " << held;
  }
}

// A tap on the task of this place closes the panel. What lies below it may ask for a video.
TEST_P(TasksPanelTest, AFingerThatTapsOnAndOnReachesNothingBelow) {
  Enter(MivoSceneID::Makeup, "Makeup", GetParam(), kAfterTutorial);
  AskFor(MivoSceneID::Makeup);
  RunFor(1);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  Play::Tap(panel->Host().FindNamed("Trophy"));
  RunFor(1);
  TapOnAndOn(Play::PointOf(*panel->Host().FindNamed("Task")));
  EXPECT_FALSE(panel->Show());
  EXPECT_EQ(phone.Count("RewardedAds.show"), 0);
}

// Whoever goes on at once has not seen the last tick land.
TEST_P(TasksPanelTest, WhatWasDoneElsewhereHasItsTickAtOnce) {
  Enter(MivoSceneID::DanceStudio, "DanceStudio", GetParam(), kAfterTutorial);
  const auto expectTick = [&](MivoSceneID done, const std::string& card) {
    GameChallengeControl::Instance()->OnSceneComplete(done);
    Enter(MivoSceneID::Makeup, "Makeup", GetParam(), kAfterTutorial);
    RunFor(1);
    const auto panel = Scenes::FindComponent<ChallengePanel>();
    if (!panel->Show()) Play::Tap(panel->Host().FindNamed("Trophy"));
    RunFor(1);
    EXPECT_TRUE(panel->Host().FindNamed(card)->FindNamed("Tick")->ActiveInHierarchy()) << card;
  };
  expectTick(MivoSceneID::DanceStudio, "Task");
  expectTick(MivoSceneID::DressUp, "Task1");  // the panel opens by itself: the battle is ready
}

// It lands before the player's eyes; whoever opens the panel anew finds it there.
TEST_P(TasksPanelTest, TheTickOfATaskLandsWhereItWasDone) {
  Enter(MivoSceneID::Makeup, "Makeup", GetParam(), kAfterTutorial);
  RunFor(1);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  const auto isTicked = [&] { return panel->Host().FindNamed("Task2")->FindNamed("Tick")->Active(); };
  for (const bool isClosedEarly : {false, true}) {
    OpenPanel(MivoSceneID::Makeup);
    // On the last card.
    std::ranges::reverse(GameChallengeControl::Instance()->CurrentChallengeData()->m_taskDatas);
    GameChallengeControl::Instance()->OnSceneComplete(MivoSceneID::Makeup);
    panel->FreshTask();
    RunFor(0.7);
    EXPECT_FALSE(isTicked());
    if (isClosedEarly) {
      for (int i = 0; i < 2; ++i) {
        Play::Tap(panel->Host().FindNamed("Trophy"));
        RunFor(0.6);
      }
    } else {
      WaitFor(isTicked, 1);
    }
    EXPECT_TRUE(panel->Show());
    EXPECT_TRUE(isTicked()) << isClosedEarly;
    panel->HidePopup();
    RunFor(1);
  }
}

// It would open by itself once the hands rest. Whoever was quicker may be about to tap the battle.
TEST_P(TasksPanelTest, StaysOpenForWhoeverLooksAtTheNewTick) {
  Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  AskFor(MivoSceneID::DressUp);
  Enter(MivoSceneID::DressUp, "Dressup", GetParam(), kAfterTutorial);
  RunFor(1);
  MivoRoot::GetInstance<GoldSocreBarCompleteSignal>()->Dispatch();
  RunFor(0.5);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  Play::Tap(panel->Host().FindNamed("Trophy"));
  RunFor(1);
  EXPECT_TRUE(panel->Host().FindNamed("Task")->FindNamed("Tick")->Active());
  const Transform& card = panel->Host().FindNamed("Scale")->Transform();
  for (int i = 0; i < 30; ++i) {
    EXPECT_EQ(card.LocalScale().x, 1) << i;
    RunFor(0.1);
  }
}

// All three of them, with their arms: on the narrowest screen, and beside the card with words.
TEST_P(TasksPanelTest, LeavesTheWholeCrewInView) {
  for (const auto& [width, height, position] :
       {std::tuple(1024, 768, TeamPosition::Left), std::tuple(1024, 768, TeamPosition::Right),
        std::tuple(1280, 720, TeamPosition::Right)}) {
    Screen::Simulate(width, height);
    const std::string side = Format("{0}-{1}", EnumName(position), width);
    Enter(MivoSceneID::TeamClub, "TeamClub", GetParam(), kAfterTutorial);
    RunFor(1);
    const auto club = Scenes::FindComponent<GameTeamClubManager>();
    club->CreateTeamRole(position, position == TeamPosition::Left ? 2 : 4);
    OpenPanel(MivoSceneID::TeamClub);
    RunFor(2.5);
    Picture("new-friend-" + side);
    const auto panel = Scenes::FindComponent<ChallengePanel>();
    const auto friends = Find("Crew")->FindAll<MivoRoleEntity>();
    for (const auto& dancer : friends) {
      const Vector2 head(
          Camera::Main()->WorldToScreen(dancer->Body()->GetBone(MivoRoleBoneID::Head)->Position()));
      EXPECT_GT(head.x, 60) << side;
      EXPECT_FALSE(Covers(*panel->Host().FindNamed("Panel"), head)) << side;
      for (const char* name : {"Bip001 L Hand", "Bip001 R Hand", "Bip001 L Forearm", "Bip001 R Forearm"}) {
        const Vector2 joint(
            Camera::Main()->WorldToScreen(dancer->Host().FindNamed(name)->Transform().Position()));
        EXPECT_GT(joint.x, 20) << side;
        EXPECT_FALSE(Covers(*panel->Host().FindNamed("Panel"), joint)) << side;
      }
    }
  }
}

}  // namespace
}  // namespace Game
