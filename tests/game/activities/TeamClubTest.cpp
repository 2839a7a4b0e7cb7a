#include <algorithm>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "game/activities/team-club/GameTeamClubManager.h"
#include "game/contest/ContestData.h"
#include "game/contest/TeamControl.h"
#include "game/progress/GameChallengeControl.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class TeamClubTest : public ActivityTest {
 protected:
  static GameTeamClubManager& Club() { return *Scenes::FindComponent<GameTeamClubManager>(); }
  static GameTeamClubUIControl& Row() { return *Scenes::FindComponent<GameTeamClubUIControl>(); }
  static GameRoleStateModel& Roles() { return *MivoRoot::GetInstance<GameRoleStateModel>(); }

  void Enter(GameRoleID role = GameRoleID::Mivo) {
    ActivityTest::Enter(MivoSceneID::TeamClub, "TeamClub", role, kAfterTutorial);
    RunFor(1);
  }
  void TapKey(const std::string& key) {
    Play::Tap(FindByKey<MivoUINormalButton>(key)->Host());
    RunFor(0.5);
  }
  void TapOutfit(int index) {
    const auto tiles = Scenes::FindComponents<GameTeamClubDressItem>();
    Play::Tap(tiles.at(static_cast<std::size_t>(index))->Host());
    RunFor(0.5);
  }
  // From the room and back to it.
  void Invite(const std::string& side, int steps, int outfit, const std::string& picture = "") {
    const auto show = [&](const std::string& what) {
      if (!picture.empty()) Picture(picture + "-" + what);
    };
    TapKey("showscroll_" + side);
    show("first-card");
    for (int i = 0; i < steps; ++i) TapKey("scrolleLeft");
    show("card");
    TapKey("RoleSelectNext");
    TapOutfit(outfit);
    show("outfit");
    TapKey("RoleSelectFinish");
    show("joined");
  }
};

// The whole road: from the map and back to it, and on to the battle.
class CrewRoadTest : public Both<TeamClubTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, CrewRoadTest, kBoth);

TEST_P(CrewRoadTest, WhoWasChosenDancesInTheBattle) {
  const std::string who(EnumName(GetParam()));
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  ActivityTest::Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->ResetTaskComplete();
  challenge->m_taskDatas[0]->m_sceneID = MivoSceneID::TeamClub;
  Play::Tap(FindByKey<MivoUINormalButton>("TeamClub")->Host());
  WaitForScene("TeamClub");
  RunFor(1);
  Picture(who + "-room");

  Invite("left", 2, 3, who + "-left");
  WaitFor([&] { return challenge->CheckTaskComplete(MivoSceneID::TeamClub); }, 5);
  RunFor(1.5);
  Picture(who + "-task");
  WaitFor([] { return !Scenes::FindComponent<ChallengePanel>()->Show(); }, 10);
  RunFor(0.5);
  Invite("right", 0, 6, who + "-right");
  RunFor(1);
  Picture(who + "-crew");
  EXPECT_EQ(Club().GetRolesIndex(), (std::vector{2, 0}));

  TapKey("deleteRight");
  Picture(who + "-one-left");
  Invite("right", 2, 7);
  EXPECT_EQ(Club().GetRolesIndex(), (std::vector{2, 3}));
  Play::PressKey(Key::Escape);
  WaitForScene("Map");

  for (const auto& task : challenge->Tasks()) challenge->SetComplete(task->m_sceneID);
  Global().m_curChallengeData = challenge;
  MivoMainController::EnterScene(MivoSceneID::Contest);
  WaitForScene("Contest");
  const auto& crew = MivoRoot::GetInstance<ContestData>()->MineTeamRoleDatas;
  ASSERT_EQ(crew.size(), 2u);
  for (const auto& [member, index, outfit] : {std::tuple(crew[0], 2, 3), std::tuple(crew[1], 3, 7)}) {
    EXPECT_EQ(member->teamIndex, index);
    for (const std::string& id : TeamData::GetDress(isGirl, outfit))
      EXPECT_THAT(member->dressItems, testing::Contains(id));
  }
}

}  // namespace
}  // namespace Game
