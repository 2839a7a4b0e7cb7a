#include "publishing/PlayerPrivacy.h"

#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "publishing/HalvoMgr.h"
#include "publishing/QvPPrivacySettings.h"

namespace Orvane {
namespace {

using PhoneConsent = QvPPrivacySettings::ConsentType;

QvPPrivacySettings& Settings() {
  return *QvP<QvPPrivacySettings>();
}

}  // namespace

// ---- The age

// The phone wants the age.
void HalvoAudience::SetBirthYear(int birthYear) {
  Settings().SetAge(DateTime::Now().Year() - birthYear);
}

int HalvoAudience::GetAge() {
  return Settings().ShouldShowAgeGate() ? -1 : 0;
}

HalvoAudienceMode HalvoAudience::GetAudienceMode() {
  return Settings().ShouldShowAgeGate() ? HalvoAudienceMode::MIXED_UNKNOWN : HalvoAudienceMode::CHILDREN;
}

void HalvoAudienceProvider::SetBirthYear(int birthYear) {
  HalvoMgr::Instance()->GetAudience()->SetBirthYear(birthYear);
}
int HalvoAudienceProvider::GetAge() {
  return HalvoMgr::Instance()->GetAudience()->GetAge();
}
HalvoAudienceMode HalvoAudienceProvider::GetAudienceMode() {
  return HalvoMgr::Instance()->GetAudience()->GetAudienceMode();
}

// ---- The consent. The phone numbers the same answers in another order.

ConsentType HalvoConsent::GetConsent() {
  return ParseEnum<ConsentType>(EnumName(Settings().CustomConsentGetConsent()))
      .value_or(ConsentType::UNKNOWN);
}

void HalvoConsent::SetConsent(ConsentType consentType) {
  const std::string name = EnumName(consentType);
  const bool isKnown = consentType >= ConsentType::PA && consentType <= ConsentType::UNKNOWN;
  Settings().CustomConsentSetConsent(isKnown ? *ParseEnum<PhoneConsent>(name) : PhoneConsent::UNKNOWN);
}

void HalvoConsent::ForgetUser() {
  Settings().ForgetUser();
}

// Only where the player was asked for a consent there is one to change.
bool HalvoConsent::ShouldShowPrivacyPolicyOption() {
  const PhoneConsent consent = Settings().CustomConsentGetConsent();
  return consent == PhoneConsent::NPA || consent == PhoneConsent::PA;
}

void HalvoConsent::ShowPrivacySettings() {
  Settings().ShowPrivacySettings({});
}

}  // namespace Orvane
