#include "game/contest/ContestCategoryButton.h"

#include "engine/core/Members.h"
#include "studio/MivoLoad.h"
#include "studio/MivoSprite.h"

namespace Game {

void ContestCategoryButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("category", m_Category);
  list("icon", m_Icon);
  list("iconSelected", m_IconSelected);
  list("bg", m_Bg);
  list("bgSprite", m_BgSprite);
  list("bgSpriteSelected", m_BgSpriteSelected);
}

Ref<ContestCategoryButton> ContestCategoryButton::Create(ContestCategory category,
                                                         const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<ContestCategoryButton>("button/ContestCategoryButton", parent);
  if (button) button->InitInfo(category);
  return button;
}

void ContestCategoryButton::InitInfo(ContestCategory category) {
  m_Category = category;
  Host().SetName(PartyCategoryExtensions::GetName(category));
  for (const auto& icon : {m_Icon, m_IconSelected}) {
    MivoSprite::SetSprite(*icon, PartyCategoryExtensions::GetCategorySpritePath(category));
  }
  SetSelected(false);
}

void ContestCategoryButton::SetSelected(bool isSelected) {
  m_Icon->Host().SetActive(!isSelected);
  m_IconSelected->Host().SetActive(isSelected);
  m_Bg->SetSprite(isSelected ? m_BgSpriteSelected : m_BgSprite);
  m_Bg->UseSpriteSize();
}

void ContestCategoryButton::OnClick() {
  MivoUINormalButton::OnClick();
  onCategoryClick(this);
}

}  // namespace Game
