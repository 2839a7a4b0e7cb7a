/*
 * Wraps the device's alerts and toasts for game code. The alert's answer comes through global
 * events, which a short-lived listener turns into a flag that the routine polls once a frame.
 */
#include "studio/device/MivoNative.h"

#include <optional>

#include "engine/core/Log.h"
#include "engine/device/Device.h"

namespace Tamsel {
namespace {

// Listens while it lives.
class AlertAnswer : public Object {
 public:
  AlertAnswer() {
    Device::AlertClicked().Add(this, &AlertAnswer::OnClicked);
    Device::AlertCancelled().Add(this, &AlertAnswer::OnCancelled);
  }
  ~AlertAnswer() override {
    Device::AlertClicked().Remove(this, &AlertAnswer::OnClicked);
    Device::AlertCancelled().Remove(this, &AlertAnswer::OnCancelled);
  }

  bool isGiven = false;
  std::optional<std::string> caption;  // none when the alert was cancelled

 private:
  void OnClicked(const std::string& clicked) {
    isGiven = true;
    caption = clicked;
  }
  void OnCancelled() { isGiven = true; }
};

}  // namespace

Routine MivoNative::ShowAlertView(std::string title, std::string message, std::string button,
                                  Callback<> buttonAction, std::string otherButton,
                                  Callback<> otherButtonAction) {
  bool isOther = false;
  {
    // Lives only in this block, so it has left the events before the action runs, and an alert
    // opened by that action can't reach it.
    AlertAnswer answer;
    Device::ShowAlert(title, message, button, otherButton);
    while (!answer.isGiven) co_await EndOfFrame();
    // Buttons are told apart by caption, so the two need different ones. A cancelled alert has no
    // caption and counts as the other button if there is one.
    isOther = answer.caption ? *answer.caption == otherButton : !otherButton.empty();
  }
  const Callback<>& action = isOther ? otherButtonAction : buttonAction;
  if (action) action();
}

void MivoNative::ShowPrompt(const std::string& message) {
  Device::ShowToast(message);
}

void MivoNative::Log(const std::string& message) {
  engine::Log::Error(message);
}

}  // namespace Tamsel
