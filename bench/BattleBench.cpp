// A dance battle with full crews: seven characters on the stage, lights, effects and the interface.
#include "bench/Figure.h"
#include "bench/Game.h"
#include "engine/scene/FrameLoop.h"
#include "game/contest/ContestData.h"
#include "studio/MivoRoot.h"

namespace Game {
namespace {

// The game up to the opening scene, with full crews. False when it does not start.
bool StartWithCrews() {
  if (!StartGame()) return false;
  const auto global = MivoRoot::GetInstance<GameGlobalData>();
  global->gameRoleStateModel()->TeamData()->SetIndex(TeamPosition::Left, true, 1);
  global->gameRoleStateModel()->TeamData()->SetIndex(TeamPosition::Right, true, 4);
  global->recordStateModel()->SetShowCompleteTimes(5);
  return true;
}

bool EnterBattle() {
  return EnterScene(MivoSceneID::Contest, "Contest");
}

// From the map's button to the stage's first picture.
const Figure contest("contest", Milliseconds(300), [](benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    const bool isStarted = StartWithCrews();
    state.ResumeTiming();
    if (!isStarted || !OpenScene(MivoSceneID::Contest, "Contest"))
      return state.SkipWithError("the battle does not open");
  }
  EndGame();
});

// Frames of the show, from the one with that number.
void Draw(benchmark::State& state, int first) {
  if (!StartWithCrews() || !EnterBattle()) return state.SkipWithError("the battle does not open");
  const auto data = MivoRoot::GetInstance<ContestData>();
  for (const auto& move :
       MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 4)) {
    data->AddSelectSkill(move);
  }
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  for (int i = 0; i < first; ++i) FrameLoop::Step();
  MeasureFrames(state);
  EndGame();
}

// Both crews dance; then the card that shows both leaders lies over them.
const FrameFigure battle("battle", Milliseconds(8.5), [](benchmark::State& state) { Draw(state, 0); });
const FrameFigure versus("versus", Milliseconds(3.6), [](benchmark::State& state) { Draw(state, 350); });

}  // namespace
}  // namespace Game
