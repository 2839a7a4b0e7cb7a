/*
 * Opens and closes panels through triggers of their animator. In GameModalView, the open trigger
 * waits until the AppModalView reports itself open, and Close only starts the animation: the popup
 * itself closes when OnCloseAnimationComplete is called. InnerPopUpOpenClose has no such wait, as
 * its mask and its signal change in the same call that sets the trigger.
 */
#include "scenes-ui/PanelViews.h"

#include "engine/core/Members.h"
#include "engine/motion/Animator.h"

namespace Orvane {

void GameModalView::Members(MemberList& list) {
  MainView::Members(list);
  list.Operation("Close", &GameModalView::Close);
  list.Operation("OnCloseAnimationComplete", &GameModalView::OnCloseAnimationComplete);
}

void GameModalView::OnCreated() {
  appModalView_ = Host().Get<AppModalView>();
  animator_ = Host().Get<Animator>();
  // Its own view's event: needed without a context too, and gone with it.
  appModalView_->OpenCompleteEvent().Add(this, &GameModalView::OnOpenComplete);
  MainView::OnCreated();
}

void GameModalView::OnOpenComplete() {
  animator_->SetTrigger(OPEN_TRIGGER);
}

void GameModalView::Close() {
  animator_->SetTrigger(CLOSE_TRIGGER);
}

void GameModalView::OnCloseAnimationComplete() {
  appModalView_->Close();
}

void InnerPopUpOpenClose::Members(MemberList& list) {
  View::Members(list);
  list("maskObject", maskObject);
  list("hideHudElements", hideHudElements);
  list.Operation("OpenPanel", &InnerPopUpOpenClose::OpenPanel);
  list.Operation("ClosePanel", &InnerPopUpOpenClose::ClosePanel);
}

void InnerPopUpOpenClose::OnCreated() {
  View::OnCreated();
  animator_ = Host().Get<Animator>();
}

void InnerPopUpOpenClose::OpenPanel() {
  animator_->SetTrigger(GameModalView::OPEN_TRIGGER);
  Show(true);
}

void InnerPopUpOpenClose::ClosePanel() {
  animator_->SetTrigger(GameModalView::CLOSE_TRIGGER);
  Show(false);
}

void InnerPopUpOpenClose::Show(bool isOpen) {
  if (maskObject) maskObject->SetActive(isOpen);
  // Opening sends true, which means hide, and closing sends false. A panel without hideHudElements
  // sends nothing either way.
  if (hideHudElements) hideHudElementsSignal_->Dispatch(isOpen);
}

}  // namespace Orvane
