#include "scenes-ui/BaseModalView.h"

#include "engine/core/Members.h"

namespace Orvane {

void BaseModalView::Members(MemberList& list) {
  BackButtonView::Members(list);
  list.Operation("CloseModalView", &BaseModalView::CloseModalView);
}

void BaseModalView::OnCreated() {
  appModalView_ = Host().Get<AppModalView>();
  BackButtonView::OnCreated();
}

void BaseModalView::AddListeners() {
  BackButtonView::AddListeners();
  appModalView_->OpenCompleteEvent().Add(this, &BaseModalView::SubscribeToBackButtonEvent);
  appModalView_->OpenCompleteEvent().Add(this, &BaseModalView::OnModalOpenComplete);
  appModalView_->CloseCompleteEvent().Add(this, &BaseModalView::UnSubscribeFromBackButtonEvent);
  appModalView_->CloseCompleteEvent().Add(this, &BaseModalView::OnModalCloseComplete);
}

bool BaseModalView::OnBackButtonPress() {
  CloseModalView();
  return true;
}

void BaseModalView::OnModalOpenComplete() {
  modalOpenedSignal_->Dispatch(GetId());
}

void BaseModalView::OnModalCloseComplete() {
  modalClosedSignal_->Dispatch(GetId());
}

std::string BaseModalView::GetId() {
  return Host().Name();
}

void BaseModalView::CloseModalView() {
  appModalView_->Close();
}

}  // namespace Orvane
