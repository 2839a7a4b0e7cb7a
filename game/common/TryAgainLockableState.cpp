#include "game/common/TryAgainLockableState.h"

#include "engine/core/Members.h"
#include "studio/MivoMainController.h"

namespace Game {

void TryAgainLockableState::Members(MemberList& list) {
  GameView::Members(list);
  list("getFree", m_GetFree);
  list("buttonUnable", m_buttonUnable);
  list("buttonV", m_buttonV);
}

void TryAgainLockableState::AddListeners() {
  GameView::AddListeners();
  refreshRvSignal->AddListener(this, &TryAgainLockableState::UpdateState);
}

void TryAgainLockableState::RemoveListeners() {
  refreshRvSignal->RemoveListener(this, &TryAgainLockableState::UpdateState);
  GameView::RemoveListeners();
}

void TryAgainLockableState::UpdateState() {
  if (isRvReleased) return;
  const Ref<MivoAdsControl> ads = MivoMainController::AdsControl();
  const bool isReady = ads && ads->RVReady();
  Show(isReady, isReady);
}

void TryAgainLockableState::Show(bool hasVideo, bool isUsable) {
  if (m_GetFree) m_GetFree->SetActive(hasVideo);
  if (m_buttonUnable) m_buttonUnable->SetActive(!isUsable);
  if (m_buttonV) m_buttonV->SetActive(isUsable);
}

bool TryAgainLockableState::HasVideo() const {
  return m_GetFree && m_GetFree->Active();
}

void TryAgainLockableState::TryUnlock() {
  const Ref<MivoAdsControl> ads = MivoMainController::AdsControl();
  if (ads && HasVideo()) ads->RequesetRV(this);
}

void TryAgainLockableState::OnRvReleased() {
  isRvReleased = true;
  Show(false, true);
  if (onTempUnlocked) onTempUnlocked();
}

}  // namespace Game
