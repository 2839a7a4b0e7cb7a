// What the publisher's side has to know about the player: how old, and what may be done with the data. The
// phone keeps both.
#pragma once

#include "engine/core/Object.h"
#include "foundation/Foundation.h"

namespace Orvane {

class IHalvoAudience {
 public:
  virtual ~IHalvoAudience() = default;
  virtual void SetBirthYear(int year) = 0;
};

class IHalvoConsent {
 public:
  virtual ~IHalvoConsent() = default;
  // Whether the player has to find a way to the privacy settings in the game.
  virtual bool ShouldShowPrivacyPolicyOption() const = 0;
  virtual void ShowPrivacySettings() = 0;
};

class HalvoAudience : public Object, public IHalvoAudience {
 public:
  void SetBirthYear(int year) override;
};

class HalvoConsent : public Object, public IHalvoConsent {
 public:
  bool ShouldShowPrivacyPolicyOption() const override;
  void ShowPrivacySettings() override;
};

}  // namespace Orvane
