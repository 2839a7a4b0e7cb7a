// The plain services of the phone that the game runs on. What they show lies over everything, and while an
// alert or the pictures are open the game gets no touches and no keys.
//
// Nothing is answered inside a call: the events come in a later frame.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/core/Event.h"

namespace engine {

class Device {
 public:
  // One button, or two when "other" is not empty. Alerts that are asked for meanwhile wait for their turn.
  static void ShowAlert(std::string title, std::string message, std::string button, std::string other = "");
  // The caption of the pressed button; the back key cancels.
  static Event<std::string>& AlertClicked();
  static Event<>& AlertCancelled();

  // A few words that go away by themselves.
  static void ShowToast(std::string text);
  // Opens the address in the player's browser.
  static void ShowPage(const std::string& address);

  // True only when the picture lies in the player's pictures folder, under the title and never in place of
  // another one. False without the permission to write there.
  static bool SaveToGallery(const std::filesystem::path& file, std::string_view title);
  // Lets the player choose one of these pictures. Cancelled at once without the permission to read them.
  static void PickPicture();
  static Event<std::string>& PicturePicked();
  static Event<>& PickCancelled();
};

// Starts the phone: its messages, its cameras' permission, what it shows. Calling it again does nothing.
void RegisterDeviceTypes();

}  // namespace engine
