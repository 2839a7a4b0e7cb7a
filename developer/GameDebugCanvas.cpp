#include "developer/GameDebugCanvas.h"

#include "engine/core/Members.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/modules/MivoRoot.h"

namespace Game {
namespace {

// None when all are done, and before the game has begun.
std::shared_ptr<GameTaskData> NextTask() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  return challenge ? challenge->GetNextTask() : nullptr;
}

}  // namespace

void GameDebugCanvas::Members(MemberList& list) {
  Component::Members(list);
  list("taskText", taskText_);
  list.Operation("FinishTask", &GameDebugCanvas::FinishTask);
}

void GameDebugCanvas::OnFrame() {
  const auto task = NextTask();
  taskText_->SetText(task ? "Finish\n" + std::string(EnumName(task->m_sceneID)) : "All tasks\nare done");
}

void GameDebugCanvas::FinishTask() {
  if (const auto task = NextTask())
    MivoRoot::GetInstance<MivoSceneCompleteSignal>()->Dispatch(task->m_sceneID);
}

}  // namespace Game
