#include "scenes-ui/AppModalView.h"

#include "engine/core/Members.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Pointers.h"

namespace Orvane {

void AppModalView::Members(MemberList& list) {
  Component::Members(list);
  list.Operation("Open", &AppModalView::Open);
  list.Operation("Close", &AppModalView::Close);
}

void AppModalView::Open() {
  if (state_ == States::Opening || state_ == States::Open) return;
  Host().SetActive(true);
  state_ = States::Opening;
  Pointers::LetPlayerLook();  // a button of it may come to where a finger taps
  openEvent_.Raise();
  OnOpen();
}

void AppModalView::OnOpenComplete() {
  state_ = States::Open;
  openCompleteEvent_.Raise();
}

void AppModalView::Close() {
  if (state_ == States::Closing) return;
  if (state_ == States::Opening) return OnCloseComplete();
  state_ = States::Closing;
  if (isInBackground_) {
    OnCloseComplete();
  } else {
    OnClose();
  }
}

void AppModalView::OnCloseComplete() {
  state_ = States::Closed;
  Host().SetActive(false);
  closeCompleteEvent_.Raise();
}

void AppModalView::MoveToBackground() {
  if (state_ == States::Closing) return OnCloseComplete();
  isInBackground_ = true;
  Host().SetActive(false);
}

void AppModalView::RetunToForeground() {
  if (state_ == States::Closing) return;
  isInBackground_ = false;
  Host().SetActive(true);
}

void AppModalView::OnDestroyed() {
  // Destroyed by itself, an open popup still has to report, or its mask would stay for ever.
  const Ref<SceneObject> parent = Host().Parent();
  if (!IsOpen() || !parent || parent->Going()) return;
  state_ = States::Closed;
  closeCompleteEvent_.Raise();
}

void AnimatorModalView::Members(MemberList& list) {
  AppModalView::Members(list);
  list.Operation("OnOpenAnimationComplete", &AnimatorModalView::OnOpenAnimationComplete);
  list.Operation("OnCloseAnimationComplete", &AnimatorModalView::OnCloseAnimationComplete);
}

void AnimatorModalView::OnCreated() {
  animator_ = Host().Get<Animator>();
}

void AnimatorModalView::OnActivated() {
  // Covered in the middle of its opening, it begins anew.
  if (State() == States::Opening) OnOpen();
}

void AnimatorModalView::Open(std::string trigger) {
  openTrigger_ = std::move(trigger);
  Open();
}

void AnimatorModalView::Close(std::string trigger) {
  closeTrigger_ = std::move(trigger);
  Close();
}

void AnimatorModalView::OnOpen() {
  animator_->SetTrigger(openTrigger_);
}

void AnimatorModalView::OnClose() {
  animator_->SetTrigger(closeTrigger_);
}

}  // namespace Orvane
