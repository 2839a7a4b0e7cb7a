#include "game/contest/GamePauseButtonView.h"

#include "engine/core/Members.h"
#include "engine/scene/Time.h"

namespace Game {

void GamePauseButtonView::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("pauseState", pauseState_);
  list("playState", playState_);
}

void GamePauseButtonView::changeStatus(bool isPause) {
  pauseState_->SetActive(!isPause);
  playState_->SetActive(isPause);
  Time::SetScale(isPause ? 0 : 1);
}

}  // namespace Game
