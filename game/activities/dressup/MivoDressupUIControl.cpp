#include "game/activities/dressup/MivoDressupUIControl.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/MivoAudio.h"

namespace Game {
namespace {

constexpr char kItemPath[] = "prefabs/Dressup_Item";
constexpr float kLargeIcon = 125;  // hats and glasses are flat

// These tabs open as a whole.
bool IsTabLocked(EDressupCategory category) {
  return category == EDressupCategory::Bottom || category == EDressupCategory::Coat;
}

}  // namespace

void MivoDressupUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("panel", m_panel);
  list("categoryScroll", m_CategoryScroll);
  list("itemScroll", m_ItemScroll);
  list("drag", m_drag);
  list("mask", m_mask);
  list("hand", m_hand);
}

void MivoDressupUIControl::AddListeners() {
  GameView::AddListeners();
  dressupCategoryBtnClickSignal->AddListener(this, &MivoDressupUIControl::OnDressupCategoryBtnClick);
  dressupItemBtnClickSignal->AddListener(this, &MivoDressupUIControl::RefreshRewardTip);
  loadFinishedSignal->AddListener(this, &MivoDressupUIControl::OnLoadingFinished);
}

void MivoDressupUIControl::RemoveListeners() {
  dressupCategoryBtnClickSignal->RemoveListener(this, &MivoDressupUIControl::OnDressupCategoryBtnClick);
  dressupItemBtnClickSignal->RemoveListener(this, &MivoDressupUIControl::RefreshRewardTip);
  loadFinishedSignal->RemoveListener(this, &MivoDressupUIControl::OnLoadingFinished);
  GameView::RemoveListeners();
}

void MivoDressupUIControl::Init(const std::vector<GameDressCategory>& categories) {
  if (m_hand) m_hand->SetActive(false);
  if (m_mask) m_mask->SetActive(false);
  FTUEHandCircleEvent::GuideHandToButton = {this, &MivoDressupUIControl::ShowHand};
  FTUEHandRectEvent::GuideHandToButton = {this, &MivoDressupUIControl::ShowHandRect};
  if (m_drag) m_drag->SetActive(true);
  InitCategories(categories);
}

// ---- Tabs and their lists

void MivoDressupUIControl::InitCategories(const std::vector<GameDressCategory>& categories) {
  if (!m_CategoryScroll) return;
  for (const GameDressCategory& category : categories) {
    const auto button = MivoDressupCategoryButton::Create(gameGlobalData->GetRoleId(), category,
                                                          m_CategoryScroll->Transform());
    if (!button) continue;
    button->InitLockState(IsTabLocked(category.m_category));
    m_buttonList.push_back(button);
  }
  if (!m_buttonList.empty()) dressupCategoryBtnClickSignal->Dispatch(m_buttonList.front());
}

void MivoDressupUIControl::OnDressupCategoryBtnClick(Ref<MivoDressupCategoryButton> button) {
  m_Category = button->Category();
  if (m_panel) m_panel->HidePopup();
  UpdateItemList();
}

void MivoDressupUIControl::UpdateItemList() {
  if (m_ItemScroll) Run(m_ItemScroll->LoadItemList({this, &MivoDressupUIControl::InitCategoryItems}));
}

RoleItems MivoDressupUIControl::ItemsOf(const GameDressCategory& category) const {
  const auto& role = roleControl->CurRole;
  const auto scene =
      role ? role->Dress()->GetDressSceneHolder(dressupData->SceneIDOf(MivoSceneID::DressUp)) : nullptr;
  if (!scene) return {};
  const auto items = [&](EDressupCategory kind) {
    return scene->GetItemHolders(
        GameDressupData::GetHolderKeyByRoleIdAndCategory(gameGlobalData->GetRoleId(), kind));
  };
  RoleItems all = items(category.m_category);
  if (all.empty() || category.m_category != EDressupCategory::Hat) return all;
  for (const EDressupCategory extra : {EDressupCategory::Bracelet, EDressupCategory::Glasses}) {
    std::ranges::copy(items(extra), std::back_inserter(all));
  }
  return all;
}

void MivoDressupUIControl::InitCategoryItems() {
  m_ButtonList.clear();
  int i = 0;
  for (const auto& item : ItemsOf(m_Category)) {
    // Every third thing of an open tab wants a video.
    item->lockType = !IsTabLocked(m_Category.m_category) && i % 3 == 2 ? MivoLockType::RV : MivoLockType::Non;
    item->order = i++;
    const auto button =
        MivoDressupItemButton::Create(kItemPath, item, m_ItemScroll->GridGroup()->Host().Transform());
    if (!button) return;
    const bool isFlat =
        item->id.find("hat") != std::string::npos || item->id.find("glasses") != std::string::npos;
    if (m_Category.m_category == EDressupCategory::Hat && isFlat)
      button->SetSpriteSize(kLargeIcon, kLargeIcon);
    m_ButtonList.push_back(button);
  }
  m_ItemScroll->InitSize();
}

// ---- Panel, hints and hand

void MivoDressupUIControl::RefreshRewardTip(Ref<MivoDressupItemButton> /*button*/) {
  if (m_panel) m_panel->HidePopup();
}

void MivoDressupUIControl::ShowChallengePopup(float time, Callback<> action, bool needHide) {
  if (m_panel) m_panel->ShowPopup(Vector3(0), time, std::move(action), needHide);
}

void MivoDressupUIControl::HideDrag() {
  if (m_drag) m_drag->SetActive(false);
}

void MivoDressupUIControl::OnLoadingFinished() {
  if (gamecenterRecordModel->UnreadRewards().empty() || !gamecenterRecordModel->NeedAutoShowSuitCategory()) {
    return;
  }
  gamecenterRecordModel->SetNeedAutoShowSuitCategory(false);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_15);
}

void MivoDressupUIControl::ShowHand(std::string /*path*/, Vector2 /*offset*/, bool /*showMask*/) {
  if (m_hand) m_hand->SetActive(true);
  if (m_mask) m_mask->SetActive(true);
}

void MivoDressupUIControl::ShowHandRect(std::string /*path*/, Vector2 /*offset*/, Vector4 /*rect*/,
                                        bool showMask, float alpha) {
  if (m_hand) m_hand->SetActive(true);
  if (!m_mask) return;
  m_mask->SetActive(showMask);
  if (const auto image = m_mask->Get<Image>()) image->SetColour(Colour(0, 0, 0, std::max(alpha, 0.0f)));
}

}  // namespace Game
