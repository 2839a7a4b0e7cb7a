#include "game/activities/makeup/GameMakeupUIControl.h"

#include <algorithm>
#include <cstdio>

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "engine/core/Members.h"
#include "engine/ui/UiRect.h"
#include "game/activities/makeup/MakeupNewControl.h"
#include "game/progress/GameMakeupData.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

constexpr int kHatColours = 4;
constexpr float kCategoryStep = 98;                          // from one to the next
constexpr float kSmallestRow = 0.78f, kTwoRowsScale = 0.9f;  // of the usual size
constexpr Vector2 kTwoRowsStep(138, 93);
constexpr float kTwoRowsRise = 31;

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
  PlaceCategories();
  if (!categoryButtonList_.empty()) categoryClickSignal_->Dispatch(categoryButtonList_.front());
}

// A window may get another size, and a phone may be unfolded.
void GameMakeupUIControl::OnFrame() {
  GameView::OnFrame();
  const float room = UiRect::Of(*categoryGrid_->Parent())->Width();
  if (!categoryButtonList_.empty() && room != categoryRoom_) PlaceCategories();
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

// All are seen at once: a little smaller where a row is short, and in two rows where it is very short.
void GameMakeupUIControl::PlaceCategories() {
  const Ref<Transform> grid = categoryGrid_->Transform();
  categoryRoom_ = UiRect::Of(grid->Parent()->Host())->Width();
  const auto count = static_cast<int>(categoryButtonList_.size());
  const float fit = categoryRoom_ / (kCategoryStep * static_cast<float>(count));
  const bool isShort = fit < kSmallestRow;
  const int columns = isShort ? (count + 1) / 2 : count;
  const Vector2 step = isShort ? kTwoRowsStep : Vector2(kCategoryStep, 0);
  UiRect::Of(*categoryGrid_)->SetOffset({0, isShort ? kTwoRowsRise : 0, 0});
  grid->SetLocalScale(Vector3(isShort ? kTwoRowsScale : std::min(fit, 1.0f)));
  for (int i = 0; i < count; ++i) {
    const int row = i / columns, inRow = std::min(columns, count - row * columns);
    const float x = static_cast<float>(i % columns) - static_cast<float>(inRow - 1) / 2;
    const float y = isShort ? 0.5f - static_cast<float>(row) : 0;
    UiRect::Of(categoryButtonList_[i]->Host())->SetOffset(Vector3(step * Vector2(x, y), 0));
  }
}

void GameMakeupUIControl::OnCategoryClick(Ref<MakeupCategoryButton> button) {
  if (button == curCategoryButton_) return;
  curCategoryButton_ = button;
  Run(itemScroll_->LoadItemList({this, &GameMakeupUIControl::InitCategoryItems}));
  if (makeupControl_) makeupControl_->SetCategoryData(button->CategoryData());
}

// ---- Items

void GameMakeupUIControl::InitCategoryItems() {
  const MivoMakeupCategoryData& category = *curCategoryButton_->CategoryData();
  KvGridExtensions::SetInfo(*itemScroll_->GridGroup(), MakeupItemButton::GridOf(category.Category));
  const std::vector<int> worn = GetItemIndexs(category.Category);
  const Colour skin = SkinColour();
  buttonList_.clear();
  for (const auto& item : makeupData_->GetItemList(category.Category)) {
    const auto button = MakeupItemButton::Create(category.m_ItemTemplatesPath, item,
                                                 itemScroll_->GridGroup()->Host().Transform());
    if (!button) return;
    button->SetSkin(skin);
    buttonList_.push_back(button);
    if (makeupControl_ && std::ranges::count(worn, item->m_Index) > 0)
      makeupControl_->SetSelectButton(button);
  }
  itemScroll_->InitSize();
}

Colour GameMakeupUIControl::SkinColour() const {
  const auto& role = roleControl_->CurRole;
  const auto head = role ? role->Body()->GetRenderer(MivoRoleRendererID::Head) : nullptr;
  if (!head) return {};
  Colour skin = head->OwnMaterial()->Colour() * 2;  // the shader doubles it, too
  skin.a = 1;
  return skin;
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
  return FirstWhere(buttonList_, [&](const auto& button) {
    return button.MakeupItemData()->Category == category && button.MakeupItemData()->m_Index == index;
  });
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
