#include "game/activities/dressup/MivoDressupButtons.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "studio/MivoLoad.h"
#include "studio/MivoMainController.h"
#include "studio/MivoSkinnedMeshEffect.h"
#include "studio/MivoSprite.h"

namespace Game {
namespace {

bool Contains(const std::vector<std::string>& ids, const std::string& id) {
  return std::ranges::count(ids, id) > 0;
}

}  // namespace

// ---- MivoDressupCategoryButton

void MivoDressupCategoryButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("categoryIcon", m_CategoryIcon);
  list("categoryBG", m_CategoryBG);
  list("categoryActive", m_CategoryActive);
  list("rewardTip", m_RewardTip);
  list("selectedColour", selectedColour_);
}

Ref<MivoDressupCategoryButton> MivoDressupCategoryButton::Create(GameRoleID roleID,
                                                                 const GameDressCategory& category,
                                                                 const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<MivoDressupCategoryButton>(DefaultDressupCategoryPath, parent);
  if (button) button->InitInfo(roleID, category);
  return button;
}

void MivoDressupCategoryButton::AddListeners() {
  MivoUINormalButton::AddListeners();
  dressupCategoryBtnClick->AddListener(this, &MivoDressupCategoryButton::OnCategoryClick);
}

void MivoDressupCategoryButton::RemoveListeners() {
  dressupCategoryBtnClick->RemoveListener(this, &MivoDressupCategoryButton::OnCategoryClick);
  MivoUINormalButton::RemoveListeners();
}

void MivoDressupCategoryButton::InitInfo(GameRoleID roleID, const GameDressCategory& category) {
  m_DressupCategoryData = category;
  Host().SetName(GameDressupData::GetHolderKeyByRoleIdAndCategory(roleID, category.m_category));
  const bool isShirt = GenderOf(roleID) == RoleGender::Male && category.m_category == EDressupCategory::Tops;
  if (m_CategoryIcon) {
    MivoSprite::SetSprite(*m_CategoryIcon, isShirt ? "Sprite/UI/icon_shirt" : category.m_iconPath);
  }
  ChangeStatus();
}

void MivoDressupCategoryButton::ChangeStatus() {
  if (m_CategoryActive) m_CategoryActive->Host().SetActive(m_IsSelect);
  if (m_CategoryBG) m_CategoryBG->Host().SetActive(!m_IsSelect);
  if (m_CategoryIcon) m_CategoryIcon->SetColour(m_IsSelect ? selectedColour_ : Colour(1, 1, 1, 1));
  InitTipStatus();
}

void MivoDressupCategoryButton::InitTipStatus() {
  if (!m_RewardTip) return;
  const std::size_t count = gamecenterRecordModel->UnreadRewards().size();
  m_RewardTip->SetActive(count > 0 && m_DressupCategoryData.m_category == EDressupCategory::Coat);
  if (const auto text = m_RewardTip->Find<Label>(Scope::All)) text->SetText(std::to_string(count));
}

void MivoDressupCategoryButton::OnCategoryClick(Ref<MivoDressupCategoryButton> button) {
  m_IsSelect = button && button->Category().m_category == m_DressupCategoryData.m_category;
  ChangeStatus();
}

void MivoDressupCategoryButton::InitLockState(bool needRV) {
  m_ButtonState = Host().Find<GameButtonStateControl>(Scope::All);
  if (!m_ButtonState) return;
  if (!needRV) {
    m_ButtonState->Host().SetActive(false);
    m_ButtonState = nullptr;
    return;
  }
  m_ButtonState->InitState(
      {.itemId = std::string(EnumName(m_DressupCategoryData.m_category)), .lockType = MivoLockType::RV},
      RvStateModel);
  m_ButtonState->OnReleased = {this, &MivoDressupCategoryButton::OnClick};
}

void MivoDressupCategoryButton::OnClick() {
  if (m_ButtonState && !m_ButtonState->IsPurchased()) {
    m_ButtonState->Work();
    return;
  }
  dressupCategoryBtnClick->Dispatch(this);
  if (m_ButtonState) m_ButtonState->OnBounsWork();
}

// ---- MivoDressupItemButton

void MivoDressupItemButton::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("icon", m_Icon);
  list("select", m_Select);
  list("achievementLock", m_AchievementLock);
  list("rewardEffect", m_RewardEffect);
}

Ref<MivoDressupItemButton> MivoDressupItemButton::Create(const std::string& path, const Item& item,
                                                         const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<MivoDressupItemButton>(path, parent);
  if (button) button->InitInfo(item);
  return button;
}

void MivoDressupItemButton::AddListeners() {
  MivoScrollDragButton::AddListeners();
  dressupItemBtnClickSignal->AddListener(this, &MivoDressupItemButton::OnItemClick);
}

void MivoDressupItemButton::RemoveListeners() {
  dressupItemBtnClickSignal->RemoveListener(this, &MivoDressupItemButton::OnItemClick);
  MivoScrollDragButton::RemoveListeners();
}

void MivoDressupItemButton::InitInfo(const Item& item) {
  m_DressItemData = item;
  Host().SetName(item->id);
  if (m_Icon && item->LinkedDressItemHolder) item->LinkedDressItemHolder->LoadIconImage(*m_Icon, false);
  ChangeStatus();
  if (item->id.find("suit") != std::string::npos) {
    InitAcievementLock();
  } else {
    InitStateControl();
  }
}

void MivoDressupItemButton::SetSpriteSize(float x, float y) {
  if (!m_Icon) return;
  UiRect& rect = *UiRect::Of(m_Icon->Host());
  rect.SetWidth(x);
  rect.SetHeight(y);
}

void MivoDressupItemButton::ChangeStatus() {
  const auto& role = roleControl->CurRole;
  if (m_Select) m_Select->Host().SetActive(role && role->Dress()->ItemIsDressed(m_DressItemData->id));
}

void MivoDressupItemButton::InitAcievementLock() {
  const bool isWon = Contains(recordModel->ReceivedClothesList(), m_DressItemData->id);
  if (m_AchievementLock) m_AchievementLock->SetActive(!isWon);
  if (m_RewardEffect) {
    m_RewardEffect->SetActive(isWon && Contains(recordModel->UnreadRewards(), m_DressItemData->id));
  }
  if (const auto state = Host().Find<GameButtonStateControl>(Scope::All)) state->Host().SetActive(false);
}

void MivoDressupItemButton::InitStateControl() {
  m_ButtonState = Host().Find<GameButtonStateControl>(Scope::All);
  if (!m_ButtonState) return;
  const MivoRoleDressItemHolder& item = *m_DressItemData;
  const auto idOf = [](const Ref<MivoHolderBase>& holder) { return holder ? holder->id : std::string(); };
  const std::string scene = idOf(item.ParentHolder());
  const std::string category =
      item.LinkedDressItemHolder ? idOf(item.LinkedDressItemHolder->ParentHolder()) : "";
  m_ButtonState->InitState({.itemId = item.id,
                            .price = item.price,
                            .lockType = item.lockType,
                            .flurryKey = Format("{0}_{1}_{2:D3}", scene, category, item.order + 1)},
                           dressStateModel);
  // What a video has opened is put on at once.
  m_ButtonState->OnReleased = {this, &MivoDressupItemButton::OnClick};
}

void MivoDressupItemButton::OnClick() {
  MivoScrollDragButton::OnClick();
  if (m_ButtonState && !m_ButtonState->IsPurchased()) {
    m_ButtonState->Work();
    return;
  }
  if (m_AchievementLock && m_AchievementLock->Active()) {
    MivoMainController::ShowPopup("prefabs/ViewAchievementsPopup");
    return;
  }
  MarkAsRead();
  ChangeClothes();
  if (m_ButtonState) m_ButtonState->OnBounsWork();
}

void MivoDressupItemButton::MarkAsRead() {
  auto unread = recordModel->UnreadRewards();
  if (std::erase(unread, m_DressItemData->id) == 0) return;
  recordModel->SetUnreadRewards(unread);
  if (m_RewardEffect) m_RewardEffect->SetActive(false);
}

void MivoDressupItemButton::ChangeClothes() {
  const auto& role = roleControl->CurRole;
  if (!role) return;
  if (role->Dress()->ItemIsDressed(m_DressItemData->id)) {
    role->Dress()->RemoveDressItem(m_DressItemData->id, {this, &MivoDressupItemButton::OnChanged});
  } else {
    role->Dress()->AddDressItem(m_DressItemData->id, {this, &MivoDressupItemButton::OnAdded});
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
  if (const auto& role = roleControl->CurRole) {
    GameDressupData::ReplaceDoubleMaterials(*role, gameGlobalData->GetRoleId());
  }
  dressupItemBtnClickSignal->Dispatch(this);
}

}  // namespace Game
