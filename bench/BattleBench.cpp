// A dance battle with full crews: seven characters on the stage, lights, effects and the interface.
#include "bench/FrameFigure.h"
#include "bench/Game.h"
#include "engine/scene/FrameLoop.h"
#include "game/contest/ContestData.h"
#include "studio/MivoRoot.h"

namespace Game {
namespace {

void SetCrews() {
  const auto global = MivoRoot::GetInstance<GameGlobalData>();
  global->gameRoleStateModel()->TeamData()->SetIndex(TeamPosition::Left, true, 1);
  global->gameRoleStateModel()->TeamData()->SetIndex(TeamPosition::Right, true, 4);
  global->recordStateModel()->SetShowCompleteTimes(5);
}

bool EnterBattle() {
  return EnterScene(MivoSceneID::Contest, "Contest");
}

// From the map's button to the stage's first picture.
const Figure contest("contest", Times(2.55), [](benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    const bool isStarted = StartGame();
    if (isStarted) SetCrews();
    state.ResumeTiming();
    if (!isStarted || !OpenScene(MivoSceneID::Contest, "Contest"))
      return state.SkipWithError("the battle does not open");
  }
  EndGame();
});

// The show, from the frame with that number.
std::function<bool()> Show(int first) {
  return [first] {
    SetCrews();
    if (!EnterBattle()) return false;
    const auto data = MivoRoot::GetInstance<ContestData>();
    for (const auto& move :
         MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 4)) {
      data->AddSelectSkill(move);
    }
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
    for (int i = 0; i < first; ++i) FrameLoop::Step();
    return true;
  };
}

// Both crews dance; then the card that shows both leaders lies over them.
const FrameFigure battle("battle", Times(1.28), {{44000, 3.8}, Show(0)});
const FrameFigure versus("versus", Times(0.68), {{44000, 3.8}, Show(350)});

}  // namespace
}  // namespace Game
