#include "game/common/CommonGenericPopup.h"

#include "engine/core/Members.h"
#include "kernel/IRateUsService.h"
#include "studio/MivoMainController.h"
#include "studio/MivoUINormalButton.h"

namespace Game {

// ---- CommonGenericPopup

void CommonGenericPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("backButton", backButton_);
}

bool CommonGenericPopup::OnBackButtonPress() {
  if (!MivoMainController::Instance() || !MivoMainController::Instance()->TouchEnable()) return true;
  CloseBtnClick();
  uiButtonClickSignal_->Dispatch(backButton_);
  return true;
}

// ---- GameRateUsPopup

void GameRateUsPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("askTick", askTrue_);
  list("askStatus", askStatus_);
}

void GameRateUsPopup::OnStarted() {
  SetAskStatus(askStatus_);
  MivoGenericPopupBase::OnStarted();
}

void GameRateUsPopup::SetAskStatus(bool isTicked) {
  askStatus_ = isTicked;
  if (askTrue_) askTrue_->SetActive(isTicked);
}

void GameRateUsPopup::CloseBtnClick() {
  if (!IsClosing()) rateUsService_->DialogResultEvent(RateUsDialogResult::Close, askStatus_, false);
  MivoGenericPopupBase::CloseBtnClick();
}

void GameRateUsPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  MivoGenericPopupBase::OnButtonClickWithButtonName(buttonName);
  if (buttonName == "Later") CloseBtnClick();
  if (buttonName == "RateNow") rateUsService_->DialogResultEvent(RateUsDialogResult::Rate, true, false);
  if (buttonName == "AskMe") SetAskStatus(!askStatus_);
}

}  // namespace Game
