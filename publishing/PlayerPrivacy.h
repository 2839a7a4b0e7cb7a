// What the publisher's side has to know about the player: how old, and what may be done with the data. The
// phone keeps both.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/core/Object.h"
#include "publishing/IAudience.h"

namespace Orvane {

// What the player allows: personal ads, plain ones only, whatever holds for all, nothing to ask.
enum class ConsentType { PA, NPA, UA, NE, UNKNOWN };
BOOST_DESCRIBE_ENUM(ConsentType, PA, NPA, UA, NE, UNKNOWN)

class IHalvoAudience : public IAudience {};

class IHalvoConsent {
 public:
  virtual ~IHalvoConsent() = default;
  virtual ConsentType GetConsent() = 0;
  virtual void SetConsent(ConsentType consentType) = 0;
  virtual void ForgetUser() = 0;
  // Whether the player has to find a way to the privacy settings in the game.
  virtual bool ShouldShowPrivacyPolicyOption() = 0;
  virtual void ShowPrivacySettings() = 0;
};

class HalvoAudience : public Object, public IHalvoAudience {
 public:
  void SetBirthYear(int birthYear) override;
  int GetAge() override;
  HalvoAudienceMode GetAudienceMode() override;
};

// What is injected. It asks the one that HalvoMgr has.
class HalvoAudienceProvider : public Object, public IAudience {
 public:
  void SetBirthYear(int birthYear) override;
  int GetAge() override;
  HalvoAudienceMode GetAudienceMode() override;
};

class HalvoConsent : public Object, public IHalvoConsent {
 public:
  ConsentType GetConsent() override;
  void SetConsent(ConsentType consentType) override;
  void ForgetUser() override;
  bool ShouldShowPrivacyPolicyOption() override;
  void ShowPrivacySettings() override;
};

}  // namespace Orvane
