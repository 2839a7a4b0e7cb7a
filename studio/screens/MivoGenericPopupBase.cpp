#include "studio/screens/MivoGenericPopupBase.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/UiRect.h"
#include "scenes-ui/AppModalView.h"
#include "scenes-ui/SoundManager.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {
namespace {

void Play(const Tween& change, bool isRealTime) {
  change.Ease(Ease::SineInOut);
  if (isRealTime) change.RealTime();
}

}  // namespace

void MivoGenericPopupBase::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("scaleParent", scaleParent_);
  list("origin", origin_);
  list("modalView", modalView_);
  list("normalAniTime", normalAniTime_);
  list("popupKey", popupKey_);
  list("needAudio", needsAudio_);
  list("ignoreTimeScale", isIgnoringTimeScale_);
}

// ---- Life

void MivoGenericPopupBase::AddListeners() {
  BackButtonView::AddListeners();
  Listen(uiButtonClickSignal_, &MivoGenericPopupBase::OnUIButtonClick);
  Listen(closeSignal_, &MivoGenericPopupBase::CloseBtnClick);
  SubscribeToBackButtonEvent();
}

void MivoGenericPopupBase::RemoveListeners() {
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

// From now on it can be told to close, though one that is covered at once does not start until it comes back.
void MivoGenericPopupBase::OnCreated() {
  if (!modalView_) modalView_ = Host().Get<AppModalView>();
  BackButtonView::OnCreated();
}

void MivoGenericPopupBase::OnStarted() {
  BackButtonView::OnStarted();
  Init();
  ShowPopup();
  popupShowSignal_->Dispatch(popupKey_);
}

void MivoGenericPopupBase::OnDestroyed() {
  Clean();
  BackButtonView::OnDestroyed();
}

void MivoGenericPopupBase::Init() {
  mainController_ = MivoMainController::Instance();
}

void MivoGenericPopupBase::Clean() {
  modalView_ = nullptr;
}

// ---- Showing and closing

void MivoGenericPopupBase::ShowPopup() {
  if (needsAudio_) soundManagerPop_->PlaySound({"showPopupAudio"}, SoundLayer::Main, false);
  if (scaleParent_) scaleParent_->Transform().SetLocalScale(Vector3(0));
  Host().SetActive(true);
  if (origin_) {
    // Where it hangs, not where that is now: the screen may get another size on the way.
    const Vector3 place = UiRect::Of(*scaleParent_)->Offset();
    scaleParent_->Transform().SetPosition(origin_->Transform().Position());
    Play(Tween::MoveOffset(scaleParent_, place, normalAniTime_), isIgnoringTimeScale_);
  }
  Scale(1, {this, &MivoGenericPopupBase::OnShowFinished});
}

void MivoGenericPopupBase::CloseBtnClick() {
  if (isClosing_) return;
  isClosing_ = true;
  // Whoever taps on would reach what lies below.
  Pointers::LetFingerRest();
  if (origin_)
    Play(Tween::Move(scaleParent_, origin_->Transform().Position(), normalAniTime_), isIgnoringTimeScale_);
  Scale(0, {this, &MivoGenericPopupBase::ClosePopup});
}

void MivoGenericPopupBase::Scale(float size, Callback<> then) {
  // A template without one still opens and closes.
  const Ref<SceneObject> content = scaleParent_ ? scaleParent_ : Ref<SceneObject>(Host());
  Play(Tween::Scale(content, Vector3(size), normalAniTime_).OnEnd(std::move(then)), isIgnoringTimeScale_);
}

void MivoGenericPopupBase::ClosePopup() {
  if (modalView_) modalView_->Close();
  popupClosedSignal_->Dispatch(popupKey_);
  onClose();
}

// ---- Buttons and the back key

void MivoGenericPopupBase::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (isClosing_ || !Host().ActiveInHierarchy()) return;
  if (button->UseButtonID()) {
    OnButtonClickWithButtonId(button->ButtonID());
  } else {
    OnButtonClickWithButtonName(button->ButtonKey());
  }
}

void MivoGenericPopupBase::OnButtonClickWithButtonId(MivoUIButtonID buttonID) {
  if (buttonID == MivoUIButtonID::Popup_Close) CloseBtnClick();
}

bool MivoGenericPopupBase::OnBackButtonPress() {
  if (!mainController_ || mainController_->TouchEnable()) CloseBtnClick();
  return true;
}

}  // namespace Tamsel

// ---- PermissionPopupControl

void PermissionPopupControl::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("defaultButton", defaultButton_);
}

bool PermissionPopupControl::OnBackButtonPress() {
  if (IsClosing() || (mainController_ && !mainController_->TouchEnable())) return true;
  const bool hasDefault = defaultButton_ && defaultButton_->Host().ActiveInHierarchy();
  const auto button = hasDefault ? defaultButton_ : Host().Find<Tamsel::MivoUINormalButton>();
  if (button) uiButtonClickSignal_->Dispatch(button);
  CloseBtnClick();
  return true;
}

void PermissionPopupControl::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName == "ShowAlertViewOne" || buttonName == "ShowAlertViewTwo") CloseBtnClick();
}
