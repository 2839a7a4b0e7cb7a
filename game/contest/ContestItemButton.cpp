#include "game/contest/ContestItemButton.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void ContestItemButton::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("icon", icon_);
  list("selected", selected_);
}

Ref<ContestItemButton> ContestItemButton::Create(ContestCategory category, int index,
                                                 const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<ContestItemButton>("button/ContestItemButton", parent);
  if (button) button->InitInfo(category, index);
  return button;
}

void ContestItemButton::InitInfo(ContestCategory category, int index) {
  SetSelected(false);
  category_ = category;
  index_ = index;
  Host().SetName(PartyCategoryExtensions::GetRVKey(category, index));
  MivoSprite::SetSprite(*icon_, PartyCategoryExtensions::GetItemSpritePath(category, index));
}

void ContestItemButton::SetLockState(MivoLockType lockType) {
  stateControl_ = Host().Find<GameButtonStateControl>(Scope::All);
  if (!stateControl_) return;
  stateControl_->InitState({.itemId = Host().Name(),
                            .lockType = lockType,
                            .flurryKey = Format("{0}_{1}", EnumName(category_), index_)},
                           dressStateModel_);
  stateControl_->OnReleased = {this, &ContestItemButton::OnClick};
}

void ContestItemButton::OnClick() {
  if (stateControl_ && stateControl_->Work()) return;
  MivoScrollDragButton::OnClick();
  onItemClick(this);
  if (stateControl_) stateControl_->OnBounsWork();
}

}  // namespace Game
