#pragma once

#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

// A button that shows whether it is chosen.
class MivoUISelectableButton : public MivoUINormalButton {
 public:
  bool IsSelected() const { return isSelected_; }
  void SetIsSelected(bool selected);

  void SwitchSpriteOnPress(bool press) override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;

 private:
  bool isSelected_ = false;
  bool hideMainOnSelected_ = true;
  Ref<SceneObject> selectGo_;  // shown while it is chosen
  MivoOptionalSpriteProperty selectPressSprite_;
  Ref<Image> selectImage_;
  std::shared_ptr<Sprite> originSelectSprite_;
};

}  // namespace Tamsel
