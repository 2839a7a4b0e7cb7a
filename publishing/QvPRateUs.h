#pragma once

#include <string>

#include "publishing/SocialNotConnectedCanvas.h"

namespace Orvane {

// Leads to the game's page in the phone's shop, where players rate it.
class QvPRateUs : public Component {
 public:
  void Button();
  // Closes the word that there is no internet, whoever said it; false when it is not open.
  bool HandleAndroidBackPressed() { return SocialNotConnectedCanvas::CloseShown(); }

 private:
  void LogPopUpEvent(bool isShown, const std::string& response);
  void GoToRate();
};

// Hands something to the phone, which lets the player choose where it goes.
class QvPShare : public Component {
 public:
  void ShareScreenshot();
  void ShareVideo(const std::string& pathToVideo);
  void ShareImage(const std::string& pathToImage);
  void ShareLink(const std::string& link);
  // The game's page in the phone's shop.
  void ShareAppLink();

 private:
  Routine ShareOnceThere(std::string path);
};

}  // namespace Orvane
