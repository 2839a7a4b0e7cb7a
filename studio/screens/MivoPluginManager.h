// What the game asks of the phone: permissions, with a word to the player first, the publisher's pages, and
// which way round the camera's picture comes. It stands on the main controller.
#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/device/PhoneNames.h"
#include "engine/scene/Routine.h"
#include "kernel/IModalityManager.h"
#include "scenes-ui/GameView.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoPluginManager : public GameView {
 public:
  static constexpr const char* PERMISSION_CAMERA = PhoneNames::kCameraPermission;
  static constexpr const char* PERMISSION_READ_EXTERNAL_STORAGE = PhoneNames::kReadPermission;
  static constexpr const char* PERMISSION_WRITE_EXTERNAL_STORAGE = PhoneNames::kWritePermission;

  // Asks for one of these, to be run on a component or awaited. Who has refused before is shown the way to
  // the phone's settings, since the phone would not ask him again. "endAction" gets the answer.
  Routine RequestPermission(std::string permission, std::string requestRationale, Callback<bool> endAction);

  // An alert in the game's own look, with one button when "buttonTwo" is empty. "endAction" gets whether it
  // was the first one.
  Routine ShowAlert(std::string title, std::string message, std::string buttonOne, std::string buttonTwo,
                    Callback<bool> endAction);

  // 1, or -1 where the phone's camera gives its picture mirrored along this axis.
  static float FrontCamScaleXReverse();
  static float FrontCamScaleYReverse();
  static float BackCamScaleXReverse();
  static float BackCamScaleYReverse();

  static void ShowURL(const std::string& url);
  void showPrivacyPolicy() { ShowURL(privacyPolicyURL_); }
  void showTermsOfUse() { ShowURL(termsOfUseURL_); }

  void OnPause(bool isPaused) override;
  void OnQuit() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;

 private:
  Inject<IModalityManager> modalityManager_{this};

  std::string privacyPolicyURL_, termsOfUseURL_;
};

}  // namespace Tamsel
