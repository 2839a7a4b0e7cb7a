// The team club: six dressed friends, of whom up to three are in view beside each other, and a crew of three.
#include "bench/Game.h"
#include "engine/scene/Scenes.h"
#include "game/activities/team-club/GameTeamClubUIControl.h"
#include "studio/modules/MivoRoot.h"

namespace Game {
namespace {

void SetCrew() {
  const auto team = MivoRoot::GetInstance<GameGlobalData>()->gameRoleStateModel()->TeamData();
  team->SetIndex(TeamPosition::Left, true, 1);
  team->SetIndex(TeamPosition::Right, true, 4);
}

const Figure opening = Opening("club-opening", MivoSceneID::TeamClub, "TeamClub", SetCrew);

bool EnterWithCrew() {
  SetCrew();
  return EnterScene(MivoSceneID::TeamClub, "TeamClub");
}

bool OpenRow() {
  if (!EnterWithCrew()) return false;
  Scenes::FindComponent<GameTeamClubUIControl>()->Open(TeamPosition::Left);
  return true;
}

// A frame of the room, and of the row of friends.
const Figure room = Frames("club-room", EnterWithCrew);
const Figure row = Frames("club-row", OpenRow);

}  // namespace
}  // namespace Game
