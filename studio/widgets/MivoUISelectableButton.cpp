#include "studio/widgets/MivoUISelectableButton.h"

#include "engine/core/Members.h"

namespace Tamsel {

void MivoUISelectableButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("isSelected", isSelected_);
  list("hideMainOnSelected", hideMainOnSelected_);
  list("selectGo", selectGo_);
  list("selectPressSprite", selectPressSprite_);
  list("selectImage", selectImage_);
}

void MivoUISelectableButton::OnRegister() {
  MivoUINormalButton::OnRegister();
  if (selectGo_ && !selectImage_) selectImage_ = Host().Find<Image>(Scope::All);
  if (selectImage_) originSelectSprite_ = selectImage_->Sprite();
  SetIsSelected(isSelected_);
}

void MivoUISelectableButton::SetIsSelected(bool selected) {
  isSelected_ = selected;
  if (selectGo_) selectGo_->SetActive(selected);
  if (!hideMainOnSelected_ || !MainImage()) return;
  SceneObject& owner = MainImage()->Host();
  if (&owner == &Host()) {
    MainImage()->SetEnabled(!selected);
  } else {
    owner.SetActive(!selected);
  }
}

void MivoUISelectableButton::SwitchSpriteOnPress(bool press) {
  if (!isSelected_) return MivoUINormalButton::SwitchSpriteOnPress(press);
  if (!selectPressSprite_.Used() || !selectImage_) return;
  selectImage_->SetSprite(press ? selectPressSprite_.Value() : originSelectSprite_);
}

}  // namespace Tamsel
