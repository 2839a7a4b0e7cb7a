#include "game/common/CommonGenericPopup.h"

#include <cmath>

#include "engine/core/Members.h"
#include "engine/ui/UiRect.h"
#include "publishing/IRateUsService.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

// ---- CommonGenericPopup

void CommonGenericPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("backButton", backButton_);
}

bool CommonGenericPopup::OnBackButtonPress() {
  if (!MivoMainController::Instance() || !MivoMainController::Instance()->TouchEnable()) return true;
  CloseBtnClick();
  if (backButton_) uiButtonClickSignal_->Dispatch(backButton_);
  return true;
}

// ---- GameRateUsPopup

void GameRateUsPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("askTick", askTrue_);
  list("askText", askText_);
  list("askStatus", askStatus_);
}

void GameRateUsPopup::OnStarted() {
  SetAskStatus(askStatus_);
  MivoGenericPopupBase::OnStarted();
  if (askText_) Run(FitAskField());
}

// As wide as it needs to be in the player's language.
Routine GameRateUsPopup::FitAskField() {
  co_await NextFrame();  // the text has been translated by then
  UiRect& field = *UiRect::Of(*askText_->Host().Parent());
  field.SetWidth(field.Width() + std::ceil(askText_->PreferredWidth()) -
                 UiRect::Of(askText_->Host())->Width());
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
