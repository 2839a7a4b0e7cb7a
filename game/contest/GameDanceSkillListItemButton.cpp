#include "game/contest/GameDanceSkillListItemButton.h"

#include <utility>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"
#include "game/progress/GameCenterData.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoWait.h"

namespace Game {

void GameDanceSkillListItemButton::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("icon", icon_);
  list("dragIcon", dragIcon_);
  list("iconTip", iconTip_);
  list("dragImage", m_DragImage);
  list("tip", tip_);
}

Ref<GameDanceSkillListItemButton> GameDanceSkillListItemButton::Create(
    const Ref<GameDanceSelectDanceUIControl>& uiControl, const std::shared_ptr<GameSkillsData>& skillData,
    const Ref<Transform>& parent) {
  const auto button =
      MivoLoad::Instantiate<GameDanceSkillListItemButton>("SelectDance/Skill_ItemParent", parent);
  if (button) button->InitInfo(uiControl, skillData);
  return button;
}

void GameDanceSkillListItemButton::InitInfo(const Ref<GameDanceSelectDanceUIControl>& uiControl,
                                            const std::shared_ptr<GameSkillsData>& skillData) {
  m_DanceSkillData = skillData;
  danceSelectUIControl_ = uiControl;
  for (const auto& icon : {icon_, dragIcon_}) MivoSprite::SetSprite(*icon, m_DanceSkillData->IconPath);
  iconTip_->SetFill(0);
  tip_->SetActive(false);
  buttonState_ = Host().Find<GameButtonStateControl>(Scope::All);
  if (!buttonState_) return;
  buttonState_->InitState(
      {.itemId = "move_" + m_DanceSkillData->AnimName, .lockType = m_DanceSkillData->LockType},
      dressStateModel_);
  buttonState_->OnReleased = {this, &GameDanceSkillListItemButton::OnClick};
}

void GameDanceSkillListItemButton::AddListeners() {
  MivoScrollDragButton::AddListeners();
  Listen(danceSkillItemBtnClick_, &GameDanceSkillListItemButton::OnMoveUsed);
}

// ---- Use

bool GameDanceSkillListItemButton::IsLocked() const {
  return buttonState_ && !buttonState_->IsPurchased();
}

bool GameDanceSkillListItemButton::MayUse() {
  if (buttonState_ && buttonState_->Work()) return false;
  GameCenterData::Instance()->SetDanceAchievements("move_" + m_DanceSkillData->AnimName);
  return true;
}

void GameDanceSkillListItemButton::OnClick() {
  constexpr double kBetweenTaps = 0.4;
  // A finger that comes down twice means one place.
  if (Input::Since() - useTime_ < kBetweenTaps) return;
  const auto place = danceSelectUIControl_->GetLastSelectSkill();
  // Nobody watches a video for a move that then has no place. The crew shows it all the same.
  if (!place && IsLocked()) return danceSkillItemBtnClick_->Dispatch(this, nullptr);
  if (!MayUse()) return;
  useTime_ = Time::Real();
  MivoScrollDragButton::OnClick();
  Use(place);
}

void GameDanceSkillListItemButton::Use(const Ref<GameDanceSelectSkillItemButton>& place) {
  danceSkillItemBtnClick_->Dispatch(this, place);
  if (buttonState_) buttonState_->OnBounsWork();
}

void GameDanceSkillListItemButton::OnStartDarg() {
  isPulledOut_ = MayUse();
  if (!isPulledOut_) AbandonDrag();
}

void GameDanceSkillListItemButton::OnKvDragEnd(const PointerEvent& eventData) {
  constexpr float kFlyTime = 0.2f;
  const auto place = std::exchange(isPulledOut_, false)
                         ? danceSelectUIControl_->GetTouchSelectSkillItem(eventData.position)
                         : nullptr;
  if (!place) return MivoScrollDragButton::OnKvDragEnd(eventData);
  Use(place);
  Run(MivoWait::WaitForTime(kFlyTime, [this, eventData] { MivoScrollDragButton::OnKvDragEnd(eventData); }));
}

void GameDanceSkillListItemButton::OnMoveBackFinish() {
  MivoScrollDragButton::OnMoveBackFinish();
  DragTrans().SetLocalScale(Vector3(1));
}

void GameDanceSkillListItemButton::AbandonDrag() {
  MivoScrollDragButton::AbandonDrag();
  isPulledOut_ = false;
}

// ---- Hints

void GameDanceSkillListItemButton::OnMoveUsed(Ref<GameDanceSkillListItemButton> button,
                                              Ref<GameDanceSelectSkillItemButton> /*place*/) {
  StopFillTip();
  HideTip();
  if (button->m_DanceSkillData->AnimName == m_DanceSkillData->AnimName) StartFillTip();
}

void GameDanceSkillListItemButton::ShowTip() {
  tip_->SetActive(true);
}

void GameDanceSkillListItemButton::HideTip() {
  tip_->SetActive(false);
}

void GameDanceSkillListItemButton::StartFillTip() {
  fillUniqueId_ = Tween::Value(Host(), 1, 0, m_DanceSkillData->AniTime, [this](float part) {
                    iconTip_->SetFill(part);
                  }).Id();
}

void GameDanceSkillListItemButton::StopFillTip() {
  Tween::Cancel(fillUniqueId_);
  iconTip_->SetFill(0);
}

}  // namespace Game
