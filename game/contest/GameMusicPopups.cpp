#include "game/contest/GameMusicPopups.h"

#include "engine/core/Members.h"
#include "scenes-ui/AppModalView.h"
#include "studio/screens/MivoMainController.h"

namespace Game {

// ---- MivoUIPopupView

void MivoUIPopupView::Members(MemberList& list) {
  Component::Members(list);
  list("handleDisappear", handleDisappear_);
  list("ignoreTimeScale", ignoreTimeScale_);
  list("uiScaleParent", uiScaleParent_);
  list("grayBgObj", grayBgObj_);
  list("reparentUis", reparentUis_);
  list("events", events_);
  list("popupRoot", popupRoot_);
  list.Operation("DisappearPopupView", &MivoUIPopupView::DisappearPopupView);
}

void MivoUIPopupView::OnCreated() {
  if (!uiScaleParent_) uiScaleParent_ = Host();
  if (!popupRoot_) popupRoot_ = Host();
}

void MivoUIPopupView::OnStarted() {
  for (const auto& object : reparentUis_) object->SetParent(uiScaleParent_);
  AppearSelfView();
}

void MivoUIPopupView::OnDestroyed() {
  if (MivoMainController::Instance()) MivoMainController::CleanResources();
}

Tween MivoUIPopupView::Scale(float size) const {
  const Tween tween = Tween::Scale(uiScaleParent_, Vector3(size), 0.3f);
  return ignoreTimeScale_ ? tween.RealTime() : tween;
}

void MivoUIPopupView::AppearSelfView() {
  if (grayBgObj_) grayBgObj_->SetActive(true);
  uiScaleParent_->Transform().SetLocalScale(Vector3(0));
  Scale(1).Ease(Ease::BackOut);
}

void MivoUIPopupView::DisappearPopupView() {
  if (handleDisappear_) DisappearSelfView();
}

void MivoUIPopupView::DisappearSelfView() {
  if (grayBgObj_) grayBgObj_->SetActive(false);
  Scale(0).Ease(Ease::BackIn).OnEnd(this, &MivoUIPopupView::ClosePopup);
}

// Whoever manages popups hears of it before the object goes.
void MivoUIPopupView::ClosePopup() {
  events_.Raise();
  const Ref<SceneObject> self = Host(), root = popupRoot_;
  if (const auto modal = self->Get<AppModalView>()) {
    modal->Close();
  } else {
    Destroy(self);
  }
  if (root) Destroy(root);
}

// ---- GameMusicMutePopupView

void GameMusicMutePopupView::OnButtonClickWithButtonId(MivoUIButtonID buttonID) {
  MivoGenericPopupBase::OnButtonClickWithButtonId(buttonID);
  if (buttonID == MivoUIButtonID::Popup_Close) ClosePopup();
}

// ---- GameMusicPopupButton

void GameMusicPopupButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("selfName", selfName_);
}

void GameMusicPopupButton::OnClick() {
  MivoUINormalButton::OnClick();
  musicButtonSignal_->Dispatch(selfName_);
}

}  // namespace Game
