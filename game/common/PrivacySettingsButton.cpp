#include "game/common/PrivacySettingsButton.h"

#include "engine/core/Members.h"
#include "publishing/HalvoMgr.h"
#include "publishing/IHalvoEventSystem.h"
#include "studio/modules/MivoRoot.h"

namespace Game {
namespace {

// None without the publisher's side.
Ref<IHalvoConsent> Consent() {
  const Ref<HalvoMgr> manager = HalvoMgr::Instance();
  return manager ? manager->GetConsentService() : nullptr;
}

}  // namespace

void PrivacySettingsButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("privacyPolicy", originPrivacyPolicy_);
  list("termsOfUse", originTermsofUes_);
}

void PrivacySettingsButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  const auto consent = Consent();
  ChangeBtnState(!consent || consent->ShouldShowPrivacyPolicyOption());
  if (const auto events = MivoRoot::GetInstance<IHalvoEventSystem>())
    events->onHalvoReady().Add(this, &PrivacySettingsButton::OnHalvoReady);
}

void PrivacySettingsButton::OnDestroyed() {
  if (const auto events = MivoRoot::GetInstance<IHalvoEventSystem>())
    events->onHalvoReady().Remove(this, &PrivacySettingsButton::OnHalvoReady);
  MivoUINormalButton::OnDestroyed();
}

void PrivacySettingsButton::OnHalvoReady() {
  MivoRoot::GetInstance<IHalvoEventSystem>()->onHalvoReady().Remove(this,
                                                                    &PrivacySettingsButton::OnHalvoReady);
  const auto consent = Consent();
  ChangeBtnState(consent && consent->ShouldShowPrivacyPolicyOption());
}

void PrivacySettingsButton::ChangeBtnState(bool isShown) {
  Host().SetActive(isShown);
  for (const auto& plain : {originPrivacyPolicy_, originTermsofUes_}) {
    if (plain) plain->SetActive(!isShown);
  }
}

// The game itself has nothing to do with it, so it is not told.
void PrivacySettingsButton::OnClick() {
  if (const auto consent = Consent()) consent->ShowPrivacySettings();
}

}  // namespace Game
