// The buttons that open the publisher's pages outside the game.
#pragma once

#include "studio/MivoUINormalButton.h"

namespace Tamsel {

class MivoPrivacyPolicyButton : public MivoUINormalButton {
 public:
  void OnClick() override;
};

class MivoTermsOfUseButton : public MivoUINormalButton {
 public:
  void OnClick() override;
};

}  // namespace Tamsel
