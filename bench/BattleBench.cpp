// A dance battle with full crews: seven characters on the stage, lights, effects and the interface.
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

const Figure contest = Opening("contest", MivoSceneID::Contest, "Contest", SetCrews);

bool StartShow() {
  SetCrews();
  if (!EnterScene(MivoSceneID::Contest, "Contest")) return false;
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
const Figure battle = Frames("battle", StartShow);
const Figure versus = Frames("versus", ShowCard);

}  // namespace
}  // namespace Game
