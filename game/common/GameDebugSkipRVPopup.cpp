#include "game/common/GameDebugSkipRVPopup.h"

#include "engine/core/Members.h"
#include "scenes-ui/AppModalView.h"
#include "studio/motion/MivoTweenShowOrHide.h"

namespace Game {

void GameDebugSkipRVPopup::Members(MemberList& list) {
  GameView::Members(list);
  list("entity", entity_);
  list("yesButton", yesButton_);
  list("noButton", noButton_);
}

void GameDebugSkipRVPopup::OnStarted() {
  GameView::OnStarted();
  const Ref<GameDebugSkipRVPopup> self = this;
  if (yesButton_) yesButton_->Clicked().Add([self] { self->OnButtonClicked(true); });
  if (noButton_) noButton_->Clicked().Add([self] { self->OnButtonClicked(false); });
}

void GameDebugSkipRVPopup::OnButtonClicked(bool isYes) {
  if (!entity_ || !entity_->IsShowed()) return;
  entity_->Hide([self = Ref(this), isYes] {
    if (!self) return;
    if (self->onButtonClicked) self->onButtonClicked(isYes);
    if (const auto popup = self->Host().FindAbove<AppModalView>()) popup->Close();
  });
}

}  // namespace Game
