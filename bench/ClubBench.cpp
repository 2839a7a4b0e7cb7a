// The team club: six dressed friends, of whom up to three are in view beside each other, and a crew of three.
#include "bench/Figure.h"
#include "bench/Game.h"
#include "engine/view/Screen.h"
#include "game/activities/team-club/GameTeamClubUIControl.h"
#include "studio/MivoRoot.h"

namespace Game {
namespace {

bool EnterClub() {
  return EnterScene(MivoSceneID::TeamClub, "TeamClub");
}

// With a crew in the room.
bool StartWithCrew() {
  if (!StartGame()) return false;
  const auto team = MivoRoot::GetInstance<GameGlobalData>()->gameRoleStateModel()->TeamData();
  team->SetIndex(TeamPosition::Left, true, 1);
  team->SetIndex(TeamPosition::Right, true, 4);
  return true;
}

// From the map's button to the club's first picture.
const Figure opening("club-opening", Milliseconds(450), [](benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    const bool isStarted = StartWithCrew();
    state.ResumeTiming();
    if (!isStarted || !OpenScene(MivoSceneID::TeamClub, "TeamClub"))
      return state.SkipWithError("the club does not open");
  }
  EndGame();
});

void Draw(benchmark::State& state, bool isRow) {
  if (!StartWithCrew() || !EnterClub()) return state.SkipWithError("the club does not open");
  Screen::Simulate(1280, 720);
  if (isRow) Scenes::FindComponent<GameTeamClubUIControl>()->Open(TeamPosition::Left);
  MeasureFrames(state);
  EndGame();
}

// A frame of the room, and of the row of friends.
const FrameFigure room("club-room", Milliseconds(8), [](benchmark::State& state) { Draw(state, false); });
const FrameFigure row("club-row", Milliseconds(9), [](benchmark::State& state) { Draw(state, true); });

}  // namespace
}  // namespace Game
