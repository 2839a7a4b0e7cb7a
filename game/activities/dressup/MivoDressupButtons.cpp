#include "game/activities/dressup/MivoDressupButtons.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "studio/motion/MivoSkinnedMeshEffect.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoMainController.h"

namespace Game {
namespace {

bool Contains(const std::vector<std::string>& ids, const std::string& id) {
  return std::ranges::count(ids, id) > 0;
}

}  // namespace

// ---- MivoDressupCategoryButton

void MivoDressupCategoryButton::Members(MemberList& list) {
  CategoryButton::Members(list);
  list("categoryActive", chosenBackground_);
  list("rewardTip", rewardTip_);
}

Ref<MivoDressupCategoryButton> MivoDressupCategoryButton::Create(GameRoleID roleID,
                                                                 const GameDressCategory& category,
                                                                 const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<MivoDressupCategoryButton>(DefaultDressupCategoryPath, parent);
  if (button) button->InitInfo(roleID, category);
  return button;
}

void MivoDressupCategoryButton::AddListeners() {
  CategoryButton::AddListeners();
  Listen(dressupCategoryBtnClick_, &MivoDressupCategoryButton::OnCategoryClick);
  Listen(dressupItemBtnClick_, &MivoDressupCategoryButton::OnItemClick);
}

void MivoDressupCategoryButton::InitInfo(GameRoleID roleID, const GameDressCategory& category) {
  dressupCategoryData_ = category;
  Host().SetName(GameDressupData::GetHolderKeyByRoleIdAndCategory(roleID, category.m_category));
  const bool isShirt = GenderOf(roleID) == RoleGender::Male && category.m_category == EDressupCategory::Tops;
  if (categoryIcon_) {
    MivoSprite::SetSprite(*categoryIcon_, isShirt ? "Sprite/UI/icon_shirt" : category.m_iconPath);
  }
  Select(false);
  InitTipStatus();
}

void MivoDressupCategoryButton::InitTipStatus() {
  if (!rewardTip_) return;
  const std::size_t count = gamecenterRecordModel_->UnreadRewards().size();
  rewardTip_->SetActive(count > 0 && dressupCategoryData_.m_category == EDressupCategory::Coat);
  if (const auto text = rewardTip_->Find<Label>(Scope::All)) text->SetText(std::to_string(count));
}

void MivoDressupCategoryButton::OnCategoryClick(Ref<MivoDressupCategoryButton> button) {
  Select(button && button->Category().m_category == dressupCategoryData_.m_category);
  InitTipStatus();
}

// ---- MivoDressupItemButton

void MivoDressupItemButton::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("icon", icon_);
  list("select", select_);
  list("achievementLock", achievementLock_);
  list("rewardEffect", rewardEffect_);
}

Ref<MivoDressupItemButton> MivoDressupItemButton::Create(const std::string& path, const Item& item,
                                                         Place place, const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<MivoDressupItemButton>(path, parent);
  if (button) button->InitInfo(item, place);
  return button;
}

void MivoDressupItemButton::AddListeners() {
  MivoScrollDragButton::AddListeners();
  Listen(dressupItemBtnClickSignal_, &MivoDressupItemButton::OnItemClick);
}

void MivoDressupItemButton::InitInfo(const Item& item, Place place) {
  dressItemData_ = item;
  place_ = place;
  Host().SetName(item->id);
  if (icon_ && item->LinkedDressItemHolder) item->LinkedDressItemHolder->LoadIconImage(*icon_, false);
  ChangeStatus();
  if (GameDressupData::IsPrize(item->id)) {
    InitAcievementLock();
  } else {
    InitStateControl();
  }
}

void MivoDressupItemButton::SetSpriteSize(float x, float y) {
  if (!icon_) return;
  UiRect& rect = *UiRect::Of(icon_->Host());
  rect.SetWidth(x);
  rect.SetHeight(y);
}

void MivoDressupItemButton::ChangeStatus() {
  const auto& role = roleControl_->CurRole;
  if (select_) select_->Host().SetActive(role && role->Dress()->ItemIsDressed(dressItemData_->id));
}

void MivoDressupItemButton::InitAcievementLock() {
  const bool isWon = Contains(recordModel_->ReceivedClothesList(), dressItemData_->id);
  if (achievementLock_) achievementLock_->SetActive(!isWon);
  if (rewardEffect_) {
    rewardEffect_->SetActive(isWon && Contains(recordModel_->UnreadRewards(), dressItemData_->id));
  }
  if (const auto state = Host().Find<GameButtonStateControl>(Scope::All)) state->Host().SetActive(false);
}

void MivoDressupItemButton::InitStateControl() {
  buttonState_ = Host().Find<GameButtonStateControl>(Scope::All);
  if (!buttonState_) return;
  const MivoRoleDressItemHolder& item = *dressItemData_;
  const auto idOf = [](const Ref<MivoHolderBase>& holder) { return holder ? holder->id : std::string(); };
  const std::string scene = idOf(item.ParentHolder());
  const std::string category =
      item.LinkedDressItemHolder ? idOf(item.LinkedDressItemHolder->ParentHolder()) : "";
  buttonState_->InitState({.itemId = item.id,
                           .price = item.price,
                           .lockType = Lock(),
                           .flurryKey = Format("{0}_{1}_{2:D3}", scene, category, place_.index + 1)},
                          dressStateModel_);
  buttonState_->OnReleased = {this, &MivoDressupItemButton::OnReleased};
}

// What a video has opened is put on at once. It may be on already: clothes stay on when they are locked
// again. The video brings the same then.
void MivoDressupItemButton::OnReleased() {
  const auto& role = roleControl_->CurRole;
  if (!role || !role->Dress()->ItemIsDressed(dressItemData_->id)) return OnClick();
  gameDB_->Batch([this] {
    dressupItemBtnClickSignal_->Dispatch(this);
    buttonState_->OnBounsWork();
  });
}

void MivoDressupItemButton::OnClick() {
  MivoScrollDragButton::OnClick();
  if (buttonState_ && buttonState_->Work()) return;
  if (HasToBeWon()) return ShowPrize();
  // The outfit, what counts it and its bonus are one save.
  gameDB_->Batch([this] {
    MarkAsRead();
    ChangeClothes();
    if (buttonState_) buttonState_->OnBounsWork();
  });
}

void MivoDressupItemButton::ShowPrize() const {
  const auto popup = MivoMainController::ShowPopup<MivoGenericPopupBase>("prefabs/ViewAchievementsPopup");
  const auto prize = popup ? popup->Host().FindNamed("Item") : nullptr;
  if (prize && icon_) prize->Get<Image>()->SetSprite(icon_->Sprite());
}

void MivoDressupItemButton::MarkAsRead() {
  auto unread = recordModel_->UnreadRewards();
  if (std::erase(unread, dressItemData_->id) == 0) return;
  recordModel_->SetUnreadRewards(unread);
  if (rewardEffect_) rewardEffect_->SetActive(false);
}

void MivoDressupItemButton::ChangeClothes() {
  const auto& role = roleControl_->CurRole;
  if (!role) return;
  if (role->Dress()->ItemIsDressed(dressItemData_->id)) {
    role->Dress()->RemoveDressItem(dressItemData_->id, {this, &MivoDressupItemButton::OnChanged});
  } else {
    role->Dress()->AddDressItem(dressItemData_->id, {this, &MivoDressupItemButton::OnAdded});
  }
}

void MivoDressupItemButton::OnAdded(std::shared_ptr<MivoDressItemModelSet> item) {
  OnChanged();
  if (!item) return;
  for (const auto& renderer : item->ItemRenderers) {
    if (renderer) MivoSkinnedMeshEffect::Create(*renderer);
  }
}

void MivoDressupItemButton::OnChanged() {
  if (const auto& role = roleControl_->CurRole) {
    GameDressupData::ReplaceDoubleMaterials(*role, gameGlobalData_->GetRoleId());
  }
  dressupItemBtnClickSignal_->Dispatch(this);
}

}  // namespace Game
