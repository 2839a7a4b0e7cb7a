// What the studio asks of the phone: what it is, where its files lie, and here the phone's own alerts and
// notes, which lie over the game. What needs a word to the player first, such as permissions and photos, is
// in screens/ (MivoPluginManager.h, AppServices.h).
#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Format.h"
#include "engine/scene/Routine.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoNative {
 public:
  // Ends when the player has answered; an empty "otherButton" makes an alert with one button. The back key
  // counts as the last of them.
  static Routine ShowAlertView(std::string title, std::string message, std::string button,
                               Callback<> buttonAction, std::string otherButton = "",
                               Callback<> otherButtonAction = nullptr);
  static void ShowPrompt(const std::string& message);
  // As an error line, so that it is seen among all others.
  static void Log(const std::string& message);
  template <class... Values>
  static void Log(std::string_view format, const Values&... values) requires(sizeof...(Values) > 0) {
    Log(engine::Format(format, values...));
  }
};

}  // namespace Tamsel
