#include "game/contest/GamePauseButtonView.h"

#include "engine/core/Members.h"
#include "engine/scene/Time.h"

namespace Game {

void GamePauseButtonView::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("pauseState", m_PauseState);
  list("playState", m_PlayState);
}

void GamePauseButtonView::changeStatus(bool isPause) {
  m_PauseState->SetActive(!isPause);
  m_PlayState->SetActive(isPause);
  Time::SetScale(isPause ? 0 : 1);
}

}  // namespace Game
