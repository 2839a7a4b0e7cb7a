#include "game/contest/ContestItemButton.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "studio/MivoLoad.h"
#include "studio/MivoSprite.h"

namespace Game {

void ContestItemButton::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("icon", m_Icon);
  list("selected", m_Selected);
}

Ref<ContestItemButton> ContestItemButton::Create(ContestCategory category, int index,
                                                 const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<ContestItemButton>("button/ContestItemButton", parent);
  if (button) button->InitInfo(category, index);
  return button;
}

void ContestItemButton::InitInfo(ContestCategory category, int index) {
  SetSelected(false);
  m_Category = category;
  m_index = index;
  Host().SetName(PartyCategoryExtensions::GetRVKey(category, index));
  MivoSprite::SetSprite(*m_Icon, PartyCategoryExtensions::GetItemSpritePath(category, index));
}

void ContestItemButton::SetLockState(MivoLockType lockType) {
  m_StateControl = Host().Find<GameButtonStateControl>(Scope::All);
  if (!m_StateControl) return;
  m_StateControl->InitState({.itemId = Host().Name(),
                             .lockType = lockType,
                             .flurryKey = Format("{0}_{1}", EnumName(m_Category), m_index)},
                            dressStateModel);
  m_StateControl->OnReleased = {this, &ContestItemButton::OnClick};
}

void ContestItemButton::OnClick() {
  if (m_StateControl && !m_StateControl->IsPurchased()) return m_StateControl->Work();
  MivoScrollDragButton::OnClick();
  onItemClick(this);
  if (m_StateControl) m_StateControl->OnBounsWork();
}

}  // namespace Game
