#include "studio/MivoPageButtons.h"

#include "studio/MivoMainController.h"
#include "studio/MivoPluginManager.h"

namespace Tamsel {

void MivoPrivacyPolicyButton::OnClick() {
  MivoUINormalButton::OnClick();
  MivoMainController::PluginManager()->showPrivacyPolicy();
}

void MivoTermsOfUseButton::OnClick() {
  MivoUINormalButton::OnClick();
  MivoMainController::PluginManager()->showTermsOfUse();
}

}  // namespace Tamsel
