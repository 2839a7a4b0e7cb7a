#include "game/common/CommonGenericPopup.h"

#include "engine/core/Members.h"
#include "kernel/IRateUsService.h"
#include "studio/MivoMainController.h"
#include "studio/MivoUINormalButton.h"

namespace Game {

// ---- CommonGenericPopup

void CommonGenericPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("backButton", backButton);
}

bool CommonGenericPopup::OnBackButtonPress() {
  if (!MivoMainController::Instance() || !MivoMainController::Instance()->TouchEnable()) return true;
  CloseBtnClick();
  uiButtonClickSignal->Dispatch(backButton);
  return true;
}

// ---- GameRateUsPopup

void GameRateUsPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("askTick", m_AskTrue);
  list("askStatus", mAskStatus);
}

void GameRateUsPopup::OnStarted() {
  SetAskStatus(mAskStatus);
  MivoGenericPopupBase::OnStarted();
}

void GameRateUsPopup::SetAskStatus(bool isTicked) {
  mAskStatus = isTicked;
  if (m_AskTrue) m_AskTrue->SetActive(isTicked);
}

void GameRateUsPopup::CloseBtnClick() {
  if (!IsClosing()) rateUsService->DialogResultEvent(RateUsDialogResult::Close, mAskStatus, false);
  MivoGenericPopupBase::CloseBtnClick();
}

void GameRateUsPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  MivoGenericPopupBase::OnButtonClickWithButtonName(buttonName);
  if (buttonName == "Later") CloseBtnClick();
  if (buttonName == "RateNow") rateUsService->DialogResultEvent(RateUsDialogResult::Rate, true, false);
  if (buttonName == "AskMe") SetAskStatus(!mAskStatus);
}

}  // namespace Game
