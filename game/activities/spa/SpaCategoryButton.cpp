#include "game/activities/spa/SpaCategoryButton.h"

#include "engine/core/Members.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void SpaCategoryButton::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("selectBgImage", selectBgImage_);
  list("unSelectBgImage", unSelectBgImage_);
  list("finishedObj", finishedObj_);
  list("icon", icon_);
}

Ref<SpaCategoryButton> SpaCategoryButton::Create(SpaCategory category, const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<SpaCategoryButton>("spa_category", parent);
  if (button) button->InitInfo(category);
  return button;
}

void SpaCategoryButton::InitInfo(SpaCategory category) {
  category_ = category;
  Select(false);
  // These two pictures have their weight elsewhere.
  Transform& icon = icon_->Host().Transform();
  if (category == SpaCategory::Nosestrip) icon.SetLocalPosition({-14, -5.3f, 0});
  if (category == SpaCategory::Concealer) icon.SetLocalPosition({-17, -7, 0});
}

void SpaCategoryButton::Select(bool isSelected) {
  inSelected_ = isSelected;
  unSelectBgImage_->SetActive(!isSelected);
  selectBgImage_->SetActive(isSelected);
  const std::string icon = SpaCategoryExtensions::GetSpriteName_Normal(category_);
  MivoSprite::SetSprite(*icon_, isSelected ? icon + "_xz" : icon);
  icon_->UseSpriteSize();
}

void SpaCategoryButton::SetFinished() {
  if (finishedObj_) finishedObj_->SetActive(true);
  isFinished_ = true;
}

bool SpaCategoryButton::IsTouchEnabled() const {
  return !inSelected_ && MivoScrollDragButton::IsTouchEnabled();
}

void SpaCategoryButton::OnClick() {
  MivoScrollDragButton::OnClick();
  uiButtonClickSignal_->Dispatch(this);
  if (onCategoryClick) onCategoryClick(this);
}

}  // namespace Game
