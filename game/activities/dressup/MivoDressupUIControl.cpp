#include "game/activities/dressup/MivoDressupUIControl.h"

#include <algorithm>
#include <array>

#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Renderer.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr char kItemPath[] = "prefabs/Dressup_Item";
constexpr float kVeil = 164 / 255.0f;
constexpr float kLargeIcon = 125;  // hats and glasses are flat

}  // namespace

void MivoDressupUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("categoryScroll", categoryScroll_);
  list("itemScroll", itemScroll_);
  list("rails", rails_);
  list("drag", drag_);
  list("hand", hand_);
}

void MivoDressupUIControl::AddListeners() {
  GameView::AddListeners();
  Listen(dressupCategoryBtnClickSignal_, &MivoDressupUIControl::OnDressupCategoryBtnClick);
  Listen(loadFinishedSignal_, &MivoDressupUIControl::OnLoadingFinished);
  Listen(showEffectSignal_, &MivoDressupUIControl::OnShowEffect);
}

void MivoDressupUIControl::Init(const std::vector<GameDressCategory>& categories) {
  FTUEHandCircleEvent::GuideHandToButton = {this, &MivoDressupUIControl::ShowHand};
  FTUEHandRectEvent::GuideHandToButton = {this, &MivoDressupUIControl::ShowHandRect};
  if (drag_) drag_->SetActive(true);
  HangClothes();
  InitCategories(categories);
}

void MivoDressupUIControl::HangClothes() {
  if (!rails_) return;
  const std::array wardrobe = {ItemsOf(EDressupCategory::Coat), ItemsOf(EDressupCategory::Tops)};
  std::vector<Ref<Renderer>> hung;
  for (const auto& hook : rails_->Children()) {
    if (const auto garment = hook->FindNamed("Garment")) hung.push_back(garment->Get<Renderer>());
  }
  // Coats and shirts in turn, from the whole length of their lists: neighbours differ in shape and colour.
  for (std::size_t i = 0; i < hung.size(); ++i) {
    const RoleItems& items = wardrobe[i % wardrobe.size()];
    if (items.empty()) continue;
    const std::string& id = items[i * items.size() / hung.size()]->id;
    hung[i]->OwnMaterial()->SetTexture(Resources::Load<Texture>("role/icon/" + id));
  }
}

// ---- Tabs and their lists

void MivoDressupUIControl::InitCategories(const std::vector<GameDressCategory>& categories) {
  if (!categoryScroll_) return;
  for (const GameDressCategory& category : categories) {
    const auto button = MivoDressupCategoryButton::Create(gameGlobalData_->GetRoleId(), category,
                                                          categoryScroll_->Transform());
    if (!button) continue;
    button->InitLockState(GameDressupData::IsLockedAsWhole(category.m_category));
    categoryButtons_.push_back(button);
  }
  if (!categoryButtons_.empty()) dressupCategoryBtnClickSignal_->Dispatch(categoryButtons_.front());
}

void MivoDressupUIControl::OnDressupCategoryBtnClick(Ref<MivoDressupCategoryButton> button) {
  category_ = button->Category();
  UpdateItemList();
}

void MivoDressupUIControl::UpdateItemList() {
  if (itemScroll_) Run(itemScroll_->LoadItemList({this, &MivoDressupUIControl::InitCategoryItems}));
}

RoleItems MivoDressupUIControl::ItemsOf(EDressupCategory category) const {
  const auto& role = roleControl_->CurRole;
  const auto scene =
      role ? role->Dress()->GetDressSceneHolder(dressupData_->SceneIDOf(MivoSceneID::DressUp)) : nullptr;
  if (!scene) return {};
  const auto items = [&](EDressupCategory kind) {
    return scene->GetItemHolders(
        GameDressupData::GetHolderKeyByRoleIdAndCategory(gameGlobalData_->GetRoleId(), kind));
  };
  RoleItems all = items(category);
  if (all.empty() || category != EDressupCategory::Hat) return all;
  for (const EDressupCategory extra : {EDressupCategory::Bracelet, EDressupCategory::Glasses}) {
    std::ranges::copy(items(extra), std::back_inserter(all));
  }
  return all;
}

void MivoDressupUIControl::InitCategoryItems() {
  itemButtons_.clear();
  int i = 0;
  for (const auto& item : ItemsOf(category_.m_category)) {
    const auto button = MivoDressupItemButton::Create(kItemPath, item, {category_.m_category, i++},
                                                      itemScroll_->GridGroup()->Host().Transform());
    if (!button) return;
    const EDressupCategory kind = GameDressupData::CategoryOf(*item->LinkedDressItemHolder);
    if (kind == EDressupCategory::Hat || kind == EDressupCategory::Glasses)
      button->SetSpriteSize(kLargeIcon, kLargeIcon);
    itemButtons_.push_back(button);
    const auto state = button->Host().Find<GameBounsButtonStateControl>(Scope::All);
    if (showsBonuses_ && state && state->BounsObj()) state->Light(state->BounsObj()->Active());
  }
  itemScroll_->InitSize();
}

// ---- Panel, hints and hand

void MivoDressupUIControl::HideDrag() {
  if (drag_) drag_->SetActive(false);
}

void MivoDressupUIControl::OnLoadingFinished() {
  if (gamecenterRecordModel_->UnreadRewards().empty() ||
      !gamecenterRecordModel_->NeedAutoShowSuitCategory()) {
    return;
  }
  gamecenterRecordModel_->SetNeedAutoShowSuitCategory(false);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_15);
}

void MivoDressupUIControl::ShowHand(std::string path, Vector2 offset, bool /*showMask*/) {
  ShowHandRect(std::move(path), offset, {}, true, kVeil);
}

void MivoDressupUIControl::ShowHandRect(std::string path, Vector2 offset, Vector4 /*rect*/, bool showMask,
                                        float alpha) {
  if (const Ref<SceneObject> target = Scenes::Find(path)) hand_->PointAt(*target, offset, showMask, alpha);
}

}  // namespace Game
