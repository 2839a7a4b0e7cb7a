#include "game/activities/CategoryButton.h"

#include "engine/core/Members.h"

namespace Game {

void CategoryButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("categoryIcon", categoryIcon_);
  list("selectedColour", selectedColour_);
}

void CategoryButton::Select(bool isSelect) {
  isSelect_ = isSelect;
  if (chosenBackground_) chosenBackground_->Host().SetActive(isSelect);
  if (MainImage()) MainImage()->Host().SetActive(!isSelect);
  if (categoryIcon_) categoryIcon_->SetColour(isSelect ? selectedColour_ : Colour(1, 1, 1, 1));
}

void CategoryButton::InitLockState(bool needRV) {
  buttonState_ = Host().Find<GameButtonStateControl>(Scope::All);
  if (!buttonState_) return;
  if (!needRV) {
    buttonState_->Host().SetActive(false);
    buttonState_ = nullptr;
    return;
  }
  buttonState_->InitState({.itemId = CategoryName(), .lockType = MivoLockType::RV}, rvStateModel_);
  buttonState_->OnReleased = {this, &CategoryButton::OnClick};
}

void CategoryButton::OnClick() {
  if (buttonState_ && buttonState_->Work()) return;
  if (isSelect_) return;
  OnChosen();
  if (buttonState_) buttonState_->OnBounsWork();
}

}  // namespace Game
