/*
 * Turns the sound on or off and shows the picture that fits. It keeps no state of its own:
 * UpdateSprite asks MivoAudio each time, at the start and after each click.
 */
#include "studio/widgets/MivoScoundButton.h"

#include "engine/core/Members.h"
#include "studio/sound/MivoAudio.h"

namespace Tamsel {

void MivoScoundButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("iconImage", iconImage_);
  list("onSprite", OnSprite);
  list("offSprite", OffSprite);
  list("onPressSprite", OnPressSprite);
  list("offPressSprite", OffPressSprite);
}

void MivoScoundButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  if (!iconImage_) iconImage_ = Host().Get<Image>();
  UpdateSprite();
}

void MivoScoundButton::UpdateSprite() {
  if (!iconImage_) return;
  const bool isOn = MivoAudio::IsOn();
  const std::shared_ptr<Sprite>& sprite = isOn ? OnSprite : OffSprite;
  const std::shared_ptr<Sprite>& pressed = isOn ? OnPressSprite : OffPressSprite;
  // Without a picture for this state, pressSprite stays as it was.
  if (pressed) pressSprite = pressed;
  iconImage_->SetSprite(sprite);
  iconImage_->UseSpriteSize();
  // A finger that lifts elsewhere brings back the picture from before the press.
  if (iconImage_ == MainImage()) SetOriginalSprite(sprite);
}

void MivoScoundButton::OnClick() {
  // The switch comes first, since UpdateSprite draws what MivoAudio says by then.
  MivoAudio::SetIsOn(!MivoAudio::IsOn());
  UpdateSprite();
}

}  // namespace Tamsel
