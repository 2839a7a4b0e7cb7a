#include "game/activities/dance-studio/TryAgainLockableState.h"

#include "engine/core/Members.h"
#include "studio/screens/MivoMainController.h"

namespace Game {

void TryAgainLockableState::Members(MemberList& list) {
  GameView::Members(list);
  list("getFree", getFree_);
  list("buttonUnable", buttonUnable_);
  list("buttonV", buttonV_);
}

void TryAgainLockableState::AddListeners() {
  GameView::AddListeners();
  Listen(refreshRvSignal_, &TryAgainLockableState::UpdateState);
}

void TryAgainLockableState::UpdateState() {
  if (isRvReleased_) return;
  const Ref<MivoAdsControl> ads = MivoMainController::AdsControl();
  const bool isReady = studioData_->m_CurRounds > 0 && ads && ads->RVReady();
  Show(isReady, isReady);
}

void TryAgainLockableState::Show(bool hasVideo, bool isUsable) {
  if (getFree_) getFree_->SetActive(hasVideo);
  if (buttonUnable_) buttonUnable_->SetActive(!isUsable);
  if (buttonV_) buttonV_->SetActive(isUsable);
}

bool TryAgainLockableState::HasVideo() const {
  return getFree_ && getFree_->Active();
}

void TryAgainLockableState::TryUnlock() {
  const Ref<MivoAdsControl> ads = MivoMainController::AdsControl();
  if (ads && HasVideo()) ads->RequesetRV(this);
}

void TryAgainLockableState::OnRvReleased() {
  isRvReleased_ = true;
  Show(false, true);
  onTempUnlocked.Raise();
}

}  // namespace Game
