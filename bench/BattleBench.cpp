// A dance battle with full crews: seven characters on the stage, lights, effects and the interface.
#include "bench/FrameFigure.h"
#include "bench/Game.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "game/contest/ContestData.h"
#include "game/contest/VSPanelControl.h"
#include "studio/modules/MivoRoot.h"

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
const Figure contest("contest", [](benchmark::State& state) {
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

bool StartShow() {
  SetCrews();
  if (!EnterBattle()) return false;
  const auto data = MivoRoot::GetInstance<ContestData>();
  for (const auto& move :
       MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 4)) {
    data->AddSelectSkill(move);
  }
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  return true;
}

// Up to when the card with both leaders covers the stage, for two seconds and a half.
bool ShowCard() {
  constexpr int kLatest = 1200, kClosing = 40;  // frames
  if (!StartShow()) return false;
  const auto isShown = [] {
    const auto card = Scenes::FindComponent<VSPanelControl>();
    return card && card->Host().ActiveInHierarchy();
  };
  for (int i = 0; i < kLatest && !isShown(); ++i) FrameLoop::Step();
  for (int i = 0; i < kClosing; ++i) FrameLoop::Step();
  return isShown();
}

// Both crews dance; then the card lies over them.
const FrameFigure battle("battle", {{44000, 3.8}, StartShow});
const FrameFigure versus("versus", {{44000, 3.8}, ShowCard});

}  // namespace
}  // namespace Game
