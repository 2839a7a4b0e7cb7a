#include "game/contest/PausePopup.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

void PausePopup::CreatePapupPopup() {
  if (HaveOpen()) return;
  popup_ = MivoMainController::ShowPopup<PausePopup>("Popup/PausePopup");
}

void PausePopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("homeButton", homeButton_);
}

void PausePopup::OnStarted() {
  MivoGenericPopupBase::OnStarted();
  if (contestData_->FirstTimeFlowFinished) return;
  constexpr Colour kOff(0.5f, 0.5f, 0.5f, 1);
  for (const auto& image : homeButton_->Host().FindAll<Image>(Scope::All)) image->SetColour(kOff);
  homeButton_->SetEnabled(false);
}

void PausePopup::ShowPopup() {
  isPausing_ = true;
  OnPopupOpen.Raise();
  Time::SetScale(0);
  MivoGenericPopupBase::ShowPopup();
}

void PausePopup::CloseBtnClick() {
  if (!IsClosing()) Tween::Alpha(Host(), 0, normalAniTime_).RealTime();  // the veil
  MivoGenericPopupBase::CloseBtnClick();
}

void PausePopup::ClosePopup() {
  Resume();
  MivoGenericPopupBase::ClosePopup();
}

void PausePopup::OnDestroyed() {
  Resume();
  MivoGenericPopupBase::OnDestroyed();
}

void PausePopup::Resume() {
  if (!std::exchange(isPausing_, false)) return;
  OnPopupClose.Raise();
  Time::SetScale(1);
  popup_ = nullptr;
}

void PausePopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  MivoGenericPopupBase::OnButtonClickWithButtonName(buttonName);
  if (buttonName != "homeBtn") return;
  CloseBtnClick();
  MivoMainController::EnterScene(MivoSceneID::Map);
}

}  // namespace Game
