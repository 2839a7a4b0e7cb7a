#pragma once

#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

// Switches the game's sound on and off.
class MivoScoundButton : public MivoUINormalButton {
 public:
  std::shared_ptr<Sprite> OnSprite, OffSprite;
  // What it shows under a finger; without them its pressSprite.
  std::shared_ptr<Sprite> OnPressSprite, OffPressSprite;

  void UpdateSprite();

  void OnClick() override;
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Ref<Image> iconImage_;
};

}  // namespace Tamsel
