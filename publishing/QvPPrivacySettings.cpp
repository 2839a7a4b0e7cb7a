#include "publishing/QvPPrivacySettings.h"

#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "engine/core/Text.h"

namespace Orvane {
namespace {

struct FormMessage {
  std::string consentFormType;
  void Members(MemberList& list) { list("consentFormType", consentFormType); }
};

}  // namespace

std::optional<ConsentFormType> ReadConsentFormType(const std::string& message) {
  const auto parsed = FromJson<FormMessage>(message);
  if (!parsed) return std::nullopt;
  for (const auto type : {ConsentFormType::ANY, ConsentFormType::FULL}) {
    if (EqualsIgnoreCase(parsed.record->consentFormType, EnumName(type))) return type;
  }
  return ConsentFormType::NONE;
}

QvPPrivacySettings::QvPPrivacySettings()
    : QvPService("getPrivacySettings",
                 "QvPPrivacySettings::AndroidImpl: failed to get privacy settings native instance.") {}

bool QvPPrivacySettings::IsIncluded() const {
  return QvPCore::Instance()->IsIncluded(&QvPIncludedServicesScriptableObject::privacySettings, true);
}

void QvPPrivacySettings::Members(MemberList& list) {
  QvPService::Members(list);
  list.Operation("OnRemoteConsentModeReady", &QvPPrivacySettings::OnRemoteConsentModeReady);
  list.Operation("OnConsentProcessDone", &QvPPrivacySettings::OnConsentProcessDone);
  list.Operation("OnConsentUpdate", &QvPPrivacySettings::OnConsentUpdate);
  list.Operation("OnForgetMe", &QvPPrivacySettings::OnForgetMe);
  list.Operation("OnPrivacySettingsPopUpClosed", &QvPPrivacySettings::OnPrivacySettingsPopUpClosed);
}

void QvPPrivacySettings::Register(Callback<> action) {
  Log::Info("QvPPrivacySettings::Register");
  onConsentProcessDoneEvent_.Add(std::move(action));
}

// ---- Asked of the phone

void QvPPrivacySettings::CustomConsentSetConsent(ConsentType consentType) {
  Call("setConsent", EnumName(consentType));
}

QvPPrivacySettings::ConsentType QvPPrivacySettings::CustomConsentGetConsent() {
  const auto consent = Call<std::string>("getConsentStr");
  for (const auto type : {ConsentType::UA, ConsentType::NPA, ConsentType::PA, ConsentType::NE}) {
    if (EqualsIgnoreCase(consent, EnumName(type))) return type;
  }
  return ConsentType::UNKNOWN;
}

void QvPPrivacySettings::ShowPrivacySettings(Callback<> closeAction) {
  onPrivacySettingsClosedAction_ = std::move(closeAction);
  Call("showPrivacySettings");
}

// ---- Told by the phone

void QvPPrivacySettings::TriggerOnConsentModeReady() {
  Log::Info("TriggerOnConsentModeReady");
  OnRemoteConsentModeReadyEvent.Raise(ConsentFormType::NONE);
}

void QvPPrivacySettings::OnRemoteConsentModeReady(std::string message) {
  Log::Info("QvPPrivacySettings::OnRemoteConsentModeReady jsonMessage: " + message);
  const auto type = ReadConsentFormType(message);
  if (!type) Log::Error("QvPPrivacySettings::OnRemoteConsentModeReady failed to serialize message.");
  if (OnRemoteConsentModeReadyEvent.Empty())
    Log::Info("QvPPrivacySettings::OnRemoteConsentModeReadyEvent fired but no one is registered to it.");
  OnRemoteConsentModeReadyEvent.Raise(type.value_or(ConsentFormType::NONE));
}

void QvPPrivacySettings::OnConsentProcessDone() {
  Log::Info("PrivacySettingsDelegate::OnConsentProcessDone");
  onConsentProcessDoneEvent_.Raise();
}

void QvPPrivacySettings::OnConsentUpdate() {
  Log::Info("PrivacySettingsDelegate::OnConsentUpdate");
  OnConsentUpdateEvent.Raise();
}

void QvPPrivacySettings::OnForgetMe() {
  Log::Info("PrivacySettingsDelegate::OnForgetMe");
  if (OnForgetMeEvent.Empty())
    Log::Info("QvPPrivacySettings::OnForgetMe fired but no one is registered to it.");
  OnForgetMeEvent.Raise();
}

void QvPPrivacySettings::OnPrivacySettingsPopUpClosed() {
  Log::Info(std::string("OnPrivacySettingsPopUpClosed ") +
            (onPrivacySettingsClosedAction_ ? "NOT null" : "null"));
  onPrivacySettingsClosedAction_();
}

}  // namespace Orvane
