// A dance battle with full crews: seven characters on the stage, lights, effects and the interface.
#include "bench/Figure.h"
#include "bench/Game.h"
#include "engine/scene/FrameLoop.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"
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

// From the map's button to the stage, without a screen to draw. The curtain's own time does not count here:
// it passes in frames.
const Figure contest("contest", Milliseconds(1500), [](benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    const bool isStarted = StartWithCrews();
    state.ResumeTiming();
    if (!isStarted || !EnterBattle()) return state.SkipWithError("the battle does not open");
  }
  EndGame();
});

// A frame of the show, drawn.
const Figure battle("battle", Milliseconds(16), [](benchmark::State& state) {
  if (!StartWithCrews() || !EnterBattle()) return state.SkipWithError("the battle does not open");
  const auto data = MivoRoot::GetInstance<ContestData>();
  for (const auto& move :
       MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 4)) {
    data->AddSelectSkill(move);
  }
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  Screen::Simulate(1280, 720);
  // While one frame is drawn the next one is prepared; reading a pixel waits until all are there.
  Texture pixel;
  const auto draw = [&pixel](int frames) {
    for (int i = 0; i < frames; ++i) FrameLoop::Step();
    pixel.ReadActive(pixel.Whole());
  };
  constexpr int kBothCrewsDance = 60;
  draw(kBothCrewsDance);
  while (state.KeepRunningBatch(10)) draw(10);
  EndGame();
});

}  // namespace
}  // namespace Game
