#include "game/contest/GameDanceSkillListItemButton.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"
#include "game/progress/GameCenterData.h"
#include "studio/MivoLoad.h"
#include "studio/MivoSprite.h"
#include "studio/MivoWait.h"

namespace Game {

void GameDanceSkillListItemButton::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("icon", m_Icon);
  list("dragIcon", m_DragIcon);
  list("iconTip", m_IconTip);
  list("dragImage", m_DragImage);
  list("tip", m_Tip);
}

Ref<GameDanceSkillListItemButton> GameDanceSkillListItemButton::Create(
    const Ref<GameDanceSelectDanceUIControl>& uiControl, const std::shared_ptr<GameSkillsData>& skillData,
    const Ref<Transform>& parent) {
  const auto button =
      MivoLoad::Instantiate<GameDanceSkillListItemButton>("SelectDance/Skill_ItemParent", parent);
  if (!button) return nullptr;
  button->m_DanceSkillData = skillData;
  button->m_DanceSelectUIControl = uiControl;
  button->Init();
  return button;
}

void GameDanceSkillListItemButton::Init() {
  for (const auto& icon : {m_Icon, m_DragIcon}) MivoSprite::SetSprite(*icon, m_DanceSkillData->IconPath);
  m_IconTip->SetFill(0);
  m_Tip->SetActive(false);
  m_ButtonState = Host().Find<GameButtonStateControl>(Scope::All);
  if (!m_ButtonState) return;
  m_ButtonState->InitState(
      {.itemId = "move_" + m_DanceSkillData->AnimName, .lockType = m_DanceSkillData->LockType},
      dressStateModel);
  m_ButtonState->OnReleased = {this, &GameDanceSkillListItemButton::OnClick};
}

void GameDanceSkillListItemButton::AddListeners() {
  MivoScrollDragButton::AddListeners();
  danceSkillItemBtnClick->AddListener(this, &GameDanceSkillListItemButton::OnMoveUsed);
}

void GameDanceSkillListItemButton::RemoveListeners() {
  danceSkillItemBtnClick->RemoveListener(this, &GameDanceSkillListItemButton::OnMoveUsed);
  MivoScrollDragButton::RemoveListeners();
}

// ---- Use

bool GameDanceSkillListItemButton::MayUse() {
  if (m_ButtonState && !m_ButtonState->IsPurchased()) {
    m_ButtonState->Work();
    return false;
  }
  GameCenterData::Instance()->SetDanceAchievements("move_" + m_DanceSkillData->AnimName);
  return true;
}

void GameDanceSkillListItemButton::OnClick() {
  if (!MayUse()) return;
  MivoScrollDragButton::OnClick();
  danceSkillItemBtnClick->Dispatch(this, m_DanceSelectUIControl->GetLastSelectSkill());
  if (m_ButtonState) m_ButtonState->OnBounsWork();
}

void GameDanceSkillListItemButton::OnStartDarg() {
  isPulledOut_ = MayUse();
  if (!isPulledOut_) AbandonDrag();
}

void GameDanceSkillListItemButton::OnKvDragEnd(const PointerEvent& eventData) {
  constexpr float kFlyTime = 0.2f;
  const auto place = std::exchange(isPulledOut_, false)
                         ? m_DanceSelectUIControl->GetTouchSelectSkillItem(eventData.position)
                         : nullptr;
  if (!place) return MivoScrollDragButton::OnKvDragEnd(eventData);
  danceSkillItemBtnClick->Dispatch(this, place);
  Run(MivoWait::WaitForTime(kFlyTime, [this, eventData] { MivoScrollDragButton::OnKvDragEnd(eventData); }));
}

void GameDanceSkillListItemButton::OnMoveBackFinish() {
  MivoScrollDragButton::OnMoveBackFinish();
  DragTrans().SetLocalScale(Vector3(1));
}

// ---- Hints

void GameDanceSkillListItemButton::OnMoveUsed(Ref<GameDanceSkillListItemButton> button,
                                              Ref<GameDanceSelectSkillItemButton> /*place*/) {
  StopFillTip();
  m_Tip->SetActive(false);
  if (button->m_DanceSkillData->AnimName == m_DanceSkillData->AnimName) StartFillTip();
}

void GameDanceSkillListItemButton::ShowTip() {
  m_Tip->SetActive(true);
}

void GameDanceSkillListItemButton::StartFillTip() {
  m_FillUniqueId = Tween::Value(Host(), 1, 0, m_DanceSkillData->AniTime, [this](float part) {
                     m_IconTip->SetFill(part);
                   }).Id();
}

void GameDanceSkillListItemButton::StopFillTip() {
  Tween::Cancel(m_FillUniqueId);
  m_IconTip->SetFill(0);
}

}  // namespace Game
