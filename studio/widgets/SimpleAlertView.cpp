#include "studio/widgets/SimpleAlertView.h"

#include <utility>

#include "scenes-ui/AppModalView.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

void SimpleAlertView::Show(const std::string& title, const std::string& message, const std::string& button,
                           const std::string& otherButton, Callback<std::string> buttonAction) {
  const auto view = MivoMainController::ShowPopup<SimpleAlertView>("native/SimpleAlertView");
  if (!view) return;
  view->titleText_->SetText(title);
  view->messageText_->SetText(message);
  view->buttonText_->SetText(button);
  view->otherButtonText_->SetText(otherButton);
  view->onButtonClickEvent_ = std::move(buttonAction);
  if (!otherButton.empty()) return;
  const SceneObject& caption = view->otherButtonText_->Host();
  const Ref<MivoUINormalButton> control = caption.FindAbove<MivoUINormalButton>();
  (control ? control->Host() : view->otherButtonText_->Host()).SetActive(false);
}

void SimpleAlertView::TriggerCloseButton() {
  otherButtonText_->Text().empty() ? OnButtonClick() : OnOtherButtonClick();
}

void SimpleAlertView::ClickButton(const std::string& buttonText) {
  if (!IsShowed()) return;
  clickedButtonText_ = buttonText;
  entity_->Hide({this, &SimpleAlertView::Finish});
}

void SimpleAlertView::Finish() {
  if (onButtonClickEvent_) onButtonClickEvent_(clickedButtonText_);
  if (const Ref<AppModalView> modal = Host().Get<AppModalView>()) {
    modal->Close();
  } else {
    Destroy(Host());
  }
}

void SimpleAlertView::Members(MemberList& list) {
  Component::Members(list);
  list("entity", entity_);
  list("titleText", titleText_);
  list("messageText", messageText_);
  list("buttonText", buttonText_);
  list("otherButtonText", otherButtonText_);
  list.Operation("OnButtonClick", &SimpleAlertView::OnButtonClick);
  list.Operation("OnOtherButtonClick", &SimpleAlertView::OnOtherButtonClick);
}

}  // namespace Tamsel
