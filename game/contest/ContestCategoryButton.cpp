#include "game/contest/ContestCategoryButton.h"

#include "engine/core/Members.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void ContestCategoryButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("category", category_);
  list("icon", icon_);
  list("iconSelected", iconSelected_);
  list("bg", bg_);
  list("bgSprite", bgSprite_);
  list("bgSpriteSelected", bgSpriteSelected_);
}

Ref<ContestCategoryButton> ContestCategoryButton::Create(ContestCategory category,
                                                         const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<ContestCategoryButton>("button/ContestCategoryButton", parent);
  if (button) button->InitInfo(category);
  return button;
}

void ContestCategoryButton::InitInfo(ContestCategory category) {
  category_ = category;
  Host().SetName(PartyCategoryExtensions::GetName(category));
  for (const auto& icon : {icon_, iconSelected_}) {
    MivoSprite::SetSprite(*icon, PartyCategoryExtensions::GetCategorySpritePath(category));
  }
  SetSelected(false);
}

void ContestCategoryButton::SetSelected(bool isSelected) {
  icon_->Host().SetActive(!isSelected);
  iconSelected_->Host().SetActive(isSelected);
  bg_->SetSprite(isSelected ? bgSpriteSelected_ : bgSprite_);
  bg_->UseSpriteSize();
}

void ContestCategoryButton::OnClick() {
  MivoUINormalButton::OnClick();
  onCategoryClick(this);
}

}  // namespace Game
