// The team club: six dressed friends, of whom up to three are in view beside each other, and a crew of three.
#include "bench/FrameFigure.h"
#include "bench/Game.h"
#include "engine/view/Screen.h"
#include "game/activities/team-club/GameTeamClubUIControl.h"
#include "studio/modules/MivoRoot.h"

namespace Game {
namespace {

bool EnterClub() {
  return EnterScene(MivoSceneID::TeamClub, "TeamClub");
}

void SetCrew() {
  const auto team = MivoRoot::GetInstance<GameGlobalData>()->gameRoleStateModel()->TeamData();
  team->SetIndex(TeamPosition::Left, true, 1);
  team->SetIndex(TeamPosition::Right, true, 4);
}

// From the map's button to the club's first picture.
const Figure opening("club-opening", [](benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    const bool isStarted = StartGame();
    if (isStarted) SetCrew();
    state.ResumeTiming();
    if (!isStarted || !OpenScene(MivoSceneID::TeamClub, "TeamClub"))
      return state.SkipWithError("the club does not open");
  }
  EndGame();
});

bool EnterWithCrew() {
  SetCrew();
  return EnterClub();
}

bool OpenRow() {
  if (!EnterWithCrew()) return false;
  Screen::Simulate(1280, 720);
  Scenes::FindComponent<GameTeamClubUIControl>()->Open(TeamPosition::Left);
  return true;
}

// A frame of the room, and of the row of friends.
const FrameFigure room("club-room", {{26000, 2.6}, EnterWithCrew});
const FrameFigure row("club-row", {{26000, 2.6}, OpenRow});

}  // namespace
}  // namespace Game
