#include "game/contest/GameMusicPopups.h"

#include "engine/core/Members.h"
#include "scenes-ui/AppModalView.h"
#include "studio/MivoMainController.h"

namespace Game {

// ---- MivoUIPopupView

void MivoUIPopupView::Members(MemberList& list) {
  Component::Members(list);
  list("handleDisappear", handleDisappear);
  list("ignoreTimeScale", ignoreTimeScale);
  list("uiScaleParent", uiScaleParent);
  list("grayBgObj", grayBgObj);
  list("reparentUis", reparentUis);
  list("events", events);
  list("popupRoot", popupRoot);
  list.Operation("DisappearPopupView", &MivoUIPopupView::DisappearPopupView);
}

void MivoUIPopupView::OnCreated() {
  if (!uiScaleParent) uiScaleParent = Host();
  if (!popupRoot) popupRoot = Host();
}

void MivoUIPopupView::OnStarted() {
  for (const auto& object : reparentUis) object->SetParent(uiScaleParent);
  AppearSelfView();
}

void MivoUIPopupView::OnDestroyed() {
  if (MivoMainController::Instance()) MivoMainController::CleanResources();
}

Tween MivoUIPopupView::Scale(float size) const {
  const Tween tween = Tween::Scale(uiScaleParent, Vector3(size), 0.3f);
  return ignoreTimeScale ? tween.RealTime() : tween;
}

void MivoUIPopupView::AppearSelfView() {
  if (grayBgObj) grayBgObj->SetActive(true);
  uiScaleParent->Transform().SetLocalScale(Vector3(0));
  Scale(1).Ease(Ease::BackOut);
}

void MivoUIPopupView::DisappearPopupView() {
  if (handleDisappear) DisappearSelfView();
}

void MivoUIPopupView::DisappearSelfView() {
  if (grayBgObj) grayBgObj->SetActive(false);
  Scale(0).Ease(Ease::BackIn).OnEnd(this, &MivoUIPopupView::ClosePopup);
}

// Whoever manages popups hears of it before the object goes.
void MivoUIPopupView::ClosePopup() {
  events.Raise();
  const Ref<SceneObject> self = Host(), root = popupRoot;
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
  list("selfName", selfName);
}

void GameMusicPopupButton::OnClick() {
  MivoUINormalButton::OnClick();
  musicButtonSignal->Dispatch(selfName);
}

}  // namespace Game
