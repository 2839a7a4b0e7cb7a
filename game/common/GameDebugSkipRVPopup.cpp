#include "game/common/GameDebugSkipRVPopup.h"

#include "engine/core/Members.h"
#include "scenes-ui/AppModalView.h"
#include "studio/MivoTweenShowOrHide.h"

namespace Game {

void GameDebugSkipRVPopup::Members(MemberList& list) {
  GameView::Members(list);
  list("entity", m_Entity);
  list("yesButton", m_YesButton);
  list("noButton", m_NoButton);
}

void GameDebugSkipRVPopup::OnStarted() {
  GameView::OnStarted();
  const Ref<GameDebugSkipRVPopup> self = this;
  if (m_YesButton) m_YesButton->Clicked().Add([self] { self->OnButtonClicked(true); });
  if (m_NoButton) m_NoButton->Clicked().Add([self] { self->OnButtonClicked(false); });
}

void GameDebugSkipRVPopup::OnButtonClicked(bool isYes) {
  if (!m_Entity || !m_Entity->IsShowed()) return;
  m_Entity->Hide([self = Ref(this), isYes] {
    if (!self) return;
    if (self->onButtonClicked) self->onButtonClicked(isYes);
    if (const auto popup = self->Host().FindAbove<AppModalView>()) popup->Close();
  });
}

}  // namespace Game
