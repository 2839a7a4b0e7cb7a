// A button for a kind of things: a part of the stage, or a sort of effect.
#pragma once

#include <memory>

#include "game/progress/ContestCategory.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

class ContestCategoryButton : public MivoUINormalButton {
 public:
  // None when there is no template.
  static Ref<ContestCategoryButton> Create(ContestCategory category, const Ref<Transform>& parent);

  ContestCategory category() const { return category_; }
  void SetSelected(bool isSelected);
  Callback<Ref<ContestCategoryButton>> onCategoryClick;

  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  void InitInfo(ContestCategory category);

  ContestCategory category_ = ContestCategory::None;
  Ref<Image> icon_, iconSelected_, bg_;
  std::shared_ptr<Sprite> bgSprite_, bgSpriteSelected_;
};

}  // namespace Game
