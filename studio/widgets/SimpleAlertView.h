// An alert that looks like the phone's, from the template "native/SimpleAlertView".
#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/ui/Label.h"
#include "studio/motion/MivoTweenShowOrHide.h"
#include "studio/widgets/BackButtonListenHelper.h"

namespace Tamsel {

class SimpleAlertView : public Component, public IBackButtonOwner {
 public:
  // The action gets the caption of the pressed button, once the alert has gone. An empty "otherButton" makes
  // an alert with one button.
  static void Show(const std::string& title, const std::string& message, const std::string& button,
                   const std::string& otherButton, Callback<std::string> buttonAction);

  // For the two buttons of the template.
  void OnButtonClick() { ClickButton(buttonText_->Text()); }
  void OnOtherButtonClick() { ClickButton(otherButtonText_->Text()); }

  bool IsShowed() const override { return entity_->IsShowed(); }
  bool IsBackButtonHeld() const override { return true; }
  // Presses the last button.
  void TriggerCloseButton() override;
  void Members(MemberList& list) override;

 private:
  void ClickButton(const std::string& buttonText);
  void Finish();

  Ref<MivoTweenShowOrHide> entity_;
  Ref<Label> titleText_, messageText_, buttonText_, otherButtonText_;
  Callback<std::string> onButtonClickEvent_;
  std::string clickedButtonText_;
};

}  // namespace Tamsel
