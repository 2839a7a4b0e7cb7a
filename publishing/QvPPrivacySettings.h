#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "engine/core/Event.h"
#include "publishing/QvPCore.h"

namespace Orvane {

// What kind of question for a consent the player's country wants.
enum class ConsentFormType { NONE, ANY, FULL };
BOOST_DESCRIBE_ENUM(ConsentFormType, NONE, ANY, FULL)

// {"consentFormType":"ANY"}, in any case. None when the text is no such message; a form that nobody knows is
// NONE.
std::optional<ConsentFormType> ReadConsentFormType(const std::string& message);

// What may be done with the player's data. The phone asks, and keeps the answer.
class QvPPrivacySettings : public QvPService {
 public:
  enum class ConsentType { UA, NPA, PA, NE, UNKNOWN };
  BOOST_DESCRIBE_NESTED_ENUM(ConsentType, UA, NPA, PA, NE, UNKNOWN)

  QvPPrivacySettings();

  // Called whenever the phone has all the answers it needs.
  void Register(Callback<> action);
  Event<ConsentFormType> OnRemoteConsentModeReadyEvent;
  Event<> OnConsentUpdateEvent;
  // The phone has forgotten the player, as it was told to.
  Event<> OnForgetMeEvent;

  void SetAge(int age) { Call("setAge", age); }
  bool ShouldShowAgeGate() { return Call<bool>("shouldShowAgeGate"); }
  void CustomConsentSetConsent(ConsentType consentType);
  ConsentType CustomConsentGetConsent();
  void ForgetUser() { Call("forgetUser"); }
  // Opens the phone's page. The action runs when the player has closed it.
  void ShowPrivacySettings(Callback<> closeAction);
  // For a build without the phone, where nobody has to be asked.
  void TriggerOnConsentModeReady();

  void Members(MemberList& list) override;

 protected:
  bool IsIncluded() const override;

 private:
  void OnRemoteConsentModeReady(std::string message);
  void OnConsentProcessDone();
  void OnConsentUpdate();
  void OnForgetMe();
  void OnPrivacySettingsPopUpClosed();

  Event<> onConsentProcessDoneEvent_;
  Callback<> onPrivacySettingsClosedAction_;
};

}  // namespace Orvane
