#include "studio/screens/MivoUINormalButton.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"

namespace Tamsel {
namespace {

constexpr float kPressTime = 0.15f;

}  // namespace

void MivoUINormalButton::Members(MemberList& list) {
  GameView::Members(list);
  list("buttonId", buttonId_);
  list("pressScale", pressScale);
  list("pressSprite", pressSprite);
  list("mainImage", mainImage_);
  list("handleClick", handleClick);
  list("clickAudio", clickAudio);
  list("audioPlayType", audioPlayType);
  list("clicked", clickEvent_);
  list.Operation("OnButtonClick", &MivoUINormalButton::OnButtonClick);
}

void MivoUINormalButton::OnRegister() {
  GameView::OnRegister();
  originalScale_ = Host().Transform().LocalScale();
  if (!mainImage_) mainImage_ = Host().Find<Image>(Scope::All);
  if (mainImage_) originalSprite_ = mainImage_->Sprite();
}

// A scene that is shown by itself has no controller, and nobody who could lock it. Who has just closed a
// popup may tap once more, and as it shrinks it moves other buttons under the finger.
bool MivoUINormalButton::IsTouchEnabled() const {
  const Ref<MivoMainController>& controller = MivoMainController::Instance();
  const auto popup = Host().FindAbove<MivoGenericPopupBase>();
  return (!controller || controller->TouchEnable()) && !(popup && popup->IsClosing());
}

Ref<Camera> MivoUINormalButton::uiCamera() const {
  const Ref<Canvas> canvas = Canvas::Above(mainImage_ ? mainImage_->Host() : Host());
  return canvas ? canvas->Camera() : nullptr;
}

// ---- Press

void MivoUINormalButton::OnPointerDown(const PointerEvent&) {
  OnButtonPress(true);
}
void MivoUINormalButton::OnPointerUp(const PointerEvent&) {
  OnButtonPress(false);
}

void MivoUINormalButton::OnButtonPress(bool press) {
  if (press && !IsTouchEnabled()) return;
  if (press && audioPlayType == AudioPlayType::PressDown) PlayTapSound();
  isPressed_ = press;
  if (pressScale.Used()) {
    Tween::Cancel(pressTween_);
    Transform& transform = Host().Transform();
    const Vector3 target = originalScale_ * (press ? pressScale.Value() : 1.0f);
    // Its first step shows in this very frame, which a tween leaves out.
    const float step = std::min(Time::UnscaledDelta() / kPressTime, 1.0f);
    transform.SetLocalScale(Lerp(transform.LocalScale(), target, step));
    pressTween_ = Tween::Scale(Host(), target, kPressTime).RealTime().Id();
  }
  if (pressSprite.Used()) SwitchSpriteOnPress(press);
}

void MivoUINormalButton::SwitchSpriteOnPress(bool press) {
  if (mainImage_) mainImage_->SetSprite(press ? pressSprite.Value() : originalSprite_);
}

void MivoUINormalButton::SetOriginalSprite(std::shared_ptr<Sprite> sprite) {
  originalSprite_ = std::move(sprite);
}

// The finger that lifts later is not heard any more: without this the button would come back pressed.
void MivoUINormalButton::OnDeactivated() {
  GameView::OnDeactivated();
  if (!isPressed_) return;
  isPressed_ = false;
  Tween::Cancel(pressTween_);
  if (pressScale.Used()) Host().Transform().SetLocalScale(originalScale_);
  if (pressSprite.Used()) SwitchSpriteOnPress(false);
}

// ---- Click

void MivoUINormalButton::OnPointerClick(const PointerEvent&) {
  OnButtonClick();
}

void MivoUINormalButton::OnButtonClick() {
  if (IsTouchEnabled() && handleClick) OnClick();
}

void MivoUINormalButton::OnTriggerClick(MivoUIButtonIDProperty id) {
  if (handleClick && buttonId_ == id) OnClick();
}

void MivoUINormalButton::OnClick() {
  if (audioPlayType == AudioPlayType::Click) PlayTapSound();
  uiButtonClickSignal_->Dispatch(this);
  clickEvent_.Raise(this);
}

void MivoUINormalButton::PlayTapSound() {
  if (clickAudio.FirstUsed()) {
    MivoAudio::PlaySound(clickAudio.First());
  } else {
    MivoAudio::PlaySound(clickAudio.Second());
  }
}

}  // namespace Tamsel
