#include "game/activities/makeup/GameMakeupUIControl.h"

#include <algorithm>
#include <cstdio>

#include "characters/MivoRoleDress.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"
#include "game/activities/makeup/MakeupNewControl.h"
#include "game/progress/GameMakeupData.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

constexpr int kHatColours = 4;
constexpr float kRevealTime = 0.3f;

// The item behind a thing that is worn, such as "girl_hair_005" or "girl_hat_002_003".
int IndexOf(const std::string& dressId, C category) {
  int number = 0, colour = 0;
  std::sscanf(dressId.c_str(), "%*[^_]_%*[^_]_%d_%d", &number, &colour);
  const bool isHat = category == C::GirlHat || category == C::BoyHat;
  return isHat ? (number - 1) * kHatColours + colour - 1 : number - 1;
}

}  // namespace

void GameMakeupUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("makeupControl", makeupControl_);
  list("categoryGrid", categoryGrid_);
  list("itemScroll", itemScroll_);
}

void GameMakeupUIControl::AddListeners() {
  GameView::AddListeners();
  Listen(categoryClickSignal_, &GameMakeupUIControl::OnCategoryClick);
}

void GameMakeupUIControl::Init() {
  InitCategories();
  AlignRow();
  if (!categoryButtonList_.empty()) categoryClickSignal_->Dispatch(categoryButtonList_.front());
}

// ---- Categories

void GameMakeupUIControl::InitCategories() {
  categoryButtonList_.clear();
  for (const auto& category : makeupData_->GetCategoryList()) {
    if (GameMakeupData::IsGirlMakeupItem(category->Category) != gameGlobalData_->CurRoleIsGirl()) continue;
    const auto button = MakeupCategoryButton::Create(category, categoryGrid_->Transform());
    if (!button) continue;
    button->InitLockState(GameMakeupData::MakeupRVCategory(category->Category));
    categoryButtonList_.push_back(button);
  }
}

void GameMakeupUIControl::AlignRow() {
  UiRect& row = *UiRect::Of(*categoryGrid_);
  float width = 0;
  for (const auto& button : categoryButtonList_) width += UiRect::Of(button->Host())->Width();
  if (width <= row.Width()) return;
  row.SetAnchorHigh({0, 1});
  row.SetPivot({0, 0.5f});
  row.SetExtraSize({width, 0});
  row.SetOffset(Vector3(0));
}

// Where the row is longer than the screen, it moves on with what is chosen.
void GameMakeupUIControl::RevealCategory() {
  const auto row = categoryGrid_->FindAbove<ScrollView>();
  const auto chosen = std::ranges::find(categoryButtonList_, curCategoryButton_);
  if (!row || chosen == categoryButtonList_.end() || categoryButtonList_.size() < 2) return;
  const float part = static_cast<float>(chosen - categoryButtonList_.begin()) /
                     static_cast<float>(categoryButtonList_.size() - 1);
  Tween::Value(categoryGrid_, row->PartX(), part, kRevealTime, {row, &ScrollView::SetPartX})
      .Ease(Ease::QuadOut);
}

void GameMakeupUIControl::OnCategoryClick(Ref<MakeupCategoryButton> button) {
  if (button == curCategoryButton_) return;
  curCategoryButton_ = button;
  RevealCategory();
  Run(itemScroll_->LoadItemList({this, &GameMakeupUIControl::InitCategoryItems}));
  if (makeupControl_) makeupControl_->SetCategoryData(button->CategoryData());
}

// ---- Items

void GameMakeupUIControl::InitCategoryItems() {
  const MivoMakeupCategoryData& category = *curCategoryButton_->CategoryData();
  KvGridExtensions::SetInfo(*itemScroll_->GridGroup(), GameMakeupData::GetGridInfo(category.Category));
  const std::vector<int> worn = GetItemIndexs(category.Category);
  buttonList_.clear();
  for (const auto& item : makeupData_->GetItemList(category.Category)) {
    const auto button = MakeupItemButton::Create(category.m_ItemTemplatesPath, item,
                                                 itemScroll_->GridGroup()->Host().Transform());
    if (!button) return;
    buttonList_.push_back(button);
    if (makeupControl_ && std::ranges::count(worn, item->m_Index) > 0)
      makeupControl_->SetSelectButton(button);
  }
  itemScroll_->InitSize();
}

std::vector<int> GameMakeupUIControl::GetItemIndexs(MivoMakeupCategory category) const {
  if (const int index = makeupRoleData_->GetTextureIndex(category); index >= 0) return {index};
  const std::string dress = GameMakeupData::MakeupCategory2DressUpCategory(category);
  std::vector<int> worn;
  if (dress.empty() || !roleControl_->CurRole) return worn;
  for (const std::string& id : roleControl_->CurRole->Dress()->GetDressIdsByCategory(dress)) {
    worn.push_back(IndexOf(id, category));
  }
  return worn;
}

Ref<MakeupItemButton> GameMakeupUIControl::GetItemButton(MivoMakeupCategory category, int index) const {
  const auto found = std::ranges::find_if(buttonList_, [&](const auto& button) {
    return button && button->MakeupItemData()->Category == category &&
           button->MakeupItemData()->m_Index == index;
  });
  return found == buttonList_.end() ? nullptr : *found;
}

void GameMakeupUIControl::SetAccessaryEnable() {
  if (!curCategoryButton_) return;
  const C category = curCategoryButton_->CategoryData()->Category;
  if (category != C::Accessories && category != C::Accessories_Boy) return;
  const std::vector<int> worn = GetItemIndexs(category);
  for (const auto& button : buttonList_) {
    const bool isWorn = std::ranges::count(worn, button->MakeupItemData()->m_Index) > 0;
    isWorn ? button->SetSelected() : button->SetUnselected();
  }
}

}  // namespace Game
