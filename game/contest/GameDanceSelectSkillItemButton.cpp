#include "game/contest/GameDanceSelectSkillItemButton.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"

namespace Game {
namespace {

// A move that is dropped farther away, in x or in y, is thrown out.
constexpr float kKeepDistance = 1;

// The bonus place, among the items whose bonus is used.
constexpr char kBonusPlace[] = "contest_bonus_move";

}  // namespace

void GameDanceSelectSkillItemButton::Members(MemberList& list) {
  MivoUIDragButton::Members(list);
  list("icon", icon_);
  list("fillImage", fillImage_);
  list("tip", tip_);
  list("deleteBtn", deleteBtn_);
  list("type", itemType_);
  list("dragParent", dragParent_);
}

void GameDanceSelectSkillItemButton::OnStarted() {
  MivoUIDragButton::OnStarted();
  selectDanceUIControl_ = Host().FindAbove<GameDanceSelectDanceUIControl>();
  place_ = DragTrans().Host().Parent();
  rest_ = DragTrans().Position();
  SetTipActive(false);
  StopFillTip();
  OnFillStateChange(IsFill());
}

// ---- Moves

void GameDanceSelectSkillItemButton::AddSkill(const std::shared_ptr<GameSkillsData>& skillData,
                                              std::shared_ptr<Sprite> sprite) {
  skillData_ = skillData;
  icon_->SetSprite(std::move(sprite));
  selectDanceUIControl_->ShowPlayDanceButton();
  OnFillStateChange(true);
}

void GameDanceSelectSkillItemButton::RemoveSkill() {
  skillData_ = nullptr;
  SetTipActive(false);
  StopFillTip();
  selectDanceUIControl_->ShowPlayDanceButton();
  OnFillStateChange(false);
}

void GameDanceSelectSkillItemButton::OnFillStateChange(bool isFilled) {
  icon_->Host().SetActive(isFilled);
  deleteBtn_->SetActive(isFilled && !isOnlyShown_);
}

void GameDanceSelectSkillItemButton::InitDanceSkillUI() {
  isOnlyShown_ = true;
  deleteBtn_->SetActive(false);
  SetTipActive(false);
}

void GameDanceSelectSkillItemButton::StartFillTip() {
  StopFillTip();
  fillUniqueId_ =
      Tween::Value(Host(), 0, 1, skillData_->AniTime, [this](float part) { fillImage_->SetFill(part); }).Id();
}

void GameDanceSelectSkillItemButton::StopFillTip() {
  Tween::Cancel(fillUniqueId_);
  fillImage_->SetFill(0);
}

// ---- Dragging a move away

void GameDanceSelectSkillItemButton::OnKvDragStart(const PointerEvent& eventData) {
  if (!IsFill() || InDrag() || isOnlyShown_) return;
  MivoUIDragButton::OnKvDragStart(eventData);
  rest_ = DragTrans().Position();
  tipStatus_ = tip_->Active();
  SetTipActive(false);
  deleteBtn_->SetActive(false);
  if (dragParent_) DragTrans().Host().SetParent(dragParent_);
}

void GameDanceSelectSkillItemButton::OnKvDragEnd(const PointerEvent& eventData) {
  if (!InDrag()) return;
  const Vector3 way = glm::abs(DragTrans().Position() - rest_);
  ReturnToPlace();
  if (std::max(way.x, way.y) <= kKeepDistance) return MivoUIDragButton::OnKvDragEnd(eventData);
  MivoUIDragButton::AbandonDrag();
  RemoveSkill();
}

void GameDanceSelectSkillItemButton::ReturnToPlace() {
  if (DragTrans().Host().Parent() != place_) DragTrans().Host().SetParent(place_);
}

void GameDanceSelectSkillItemButton::OnMoveBackFinish() {
  MivoUIDragButton::OnMoveBackFinish();
  ShowMarks();
}

void GameDanceSelectSkillItemButton::ShowMarks() {
  SetTipActive(tipStatus_);
  deleteBtn_->SetActive(true);
}

void GameDanceSelectSkillItemButton::AbandonDrag() {
  if (Host().Going()) return MivoUIDragButton::AbandonDrag();
  ReturnToPlace();
  MivoUIDragButton::AbandonDrag();
  ShowMarks();
}

// ---- SelectSkillBonusButton

void SelectSkillBonusButton::Members(MemberList& list) {
  GameDanceSelectSkillItemButton::Members(list);
  list("bonusTip", bonusTip_);
  list("effect", effect_);
  list("bounsObj", bounsObj_);
}

void SelectSkillBonusButton::OnStarted() {
  GameDanceSelectSkillItemButton::OnStarted();
  effect_->SetActive(false);
  bounsObj_->SetActive(std::ranges::count(recordStateModel_->BounsItemList(), kBonusPlace) == 0);
}

void SelectSkillBonusButton::AddListeners() {
  GameDanceSelectSkillItemButton::AddListeners();
  Listen(showEffectSignal_, &SelectSkillBonusButton::ShowEffect);
}

void SelectSkillBonusButton::OnFillStateChange(bool isFilled) {
  GameDanceSelectSkillItemButton::OnFillStateChange(isFilled);
  bonusTip_->SetActive(!isFilled);
  effect_->SetActive(isFilled);
  if (isFilled && bounsObj_->Active()) UseBonus();
}

void SelectSkillBonusButton::UseBonus() {
  bounsObj_->SetActive(false);
  gameDB_->Batch([this] {
    recordStateModel_->AddBounsItem(kBonusPlace);
    generateBounsSingal_->Dispatch(bounsObj_->Transform().Position());
  });
}

// ---- GameDanceDeleteSkillButton

void GameDanceDeleteSkillButton::OnClick() {
  PlayTapSound();
  Host().FindAbove<GameDanceSelectSkillItemButton>()->RemoveSkill();
}

}  // namespace Game
