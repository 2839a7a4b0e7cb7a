#include "publishing/PlayerPrivacy.h"

#include <string>

#include "engine/core/DateTime.h"
#include "engine/device/Native.h"

namespace Orvane {
namespace {

NativeObject Settings() {
  return Native::FindClass("QvPCommunicationInterface")
      .CallStatic<NativeObject>("getInstance")
      .Call<NativeObject>("getServiceManager")
      .Call<NativeObject>("getPrivacySettings");
}

}  // namespace

// The phone wants the age.
void HalvoAudience::SetBirthYear(int year) {
  Settings().Call("setAge", DateTime::Now().Year() - year);
}

// Only where the player was asked for a consent there is one to change.
bool HalvoConsent::ShouldShowPrivacyPolicyOption() const {
  const auto consent = Settings().Call<std::string>("getConsentStr");
  return consent == "PA" || consent == "NPA";
}

void HalvoConsent::ShowPrivacySettings() {
  Settings().Call("showPrivacySettings");
}

}  // namespace Orvane
