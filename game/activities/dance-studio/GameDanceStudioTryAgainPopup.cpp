#include "game/activities/dance-studio/GameDanceStudioTryAgainPopup.h"

#include "engine/core/Members.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {

void GameDanceStudioTryAgainPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("lockState", lockState_);
  list("title", title_);
  list("stars", stars_);
}

void GameDanceStudioTryAgainPopup::OnStarted() {
  MivoGenericPopupBase::OnStarted();
  lockState_->UpdateState();
  lockState_->onTempUnlocked.Add(this, &GameDanceStudioTryAgainPopup::OnTempUnlocked);
  if (title_)
    title_->SetText(
        MivoLocalization::Get(lockState_->HasVideo() ? "txt_studio_continue" : "txt_studio_tryagain"));
  for (std::size_t i = 0; i < stars_.size(); ++i)
    stars_[i]->SetActive(static_cast<int>(i) < studioData_->m_CurStarCount);
}

void GameDanceStudioTryAgainPopup::OnTempUnlocked() {
  studioData_->m_RVTryAgain = true;
  CloseBtnClick();
}

void GameDanceStudioTryAgainPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName == "tryagain_v") {
    studioData_->m_TryAgain = true;
    CloseBtnClick();
  } else if (buttonName == "RVtryagain_v") {
    if (lockState_->HasVideo()) {
      lockState_->TryUnlock();
    } else {
      OnTempUnlocked();
    }
  } else if (buttonName == "tryagain_x") {
    studioData_->m_TryAgain = studioData_->m_RVTryAgain = false;
    studioData_->ReduceLevel();
    CloseBtnClick();
  }
}

}  // namespace Game
