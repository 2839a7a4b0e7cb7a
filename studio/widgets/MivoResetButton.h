#pragma once

#include "studio/screens/MivoUINormalButton.h"

namespace engine {
class Label;
}

namespace Tamsel {

// Wipes all that the player has on this device. Only in god mode, else it hides.
class MivoResetButton : public MivoUINormalButton {
 public:
  void OnClick() override;

 protected:
  void OnRegister() override;

 private:
  Ref<Label> nameText_;
};

}  // namespace Tamsel
