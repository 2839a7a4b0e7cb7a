#include "game/contest/GameDanceSelectSkillItemButton.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"

namespace Game {
namespace {

// A move that is dropped farther away, in x or in y, is thrown out.
constexpr float kKeepDistance = 1;

}  // namespace

void GameDanceSelectSkillItemButton::Members(MemberList& list) {
  MivoUIDragButton::Members(list);
  list("icon", m_Icon);
  list("fillImage", m_FillImage);
  list("tip", m_Tip);
  list("deleteBtn", m_DeleteBtn);
  list("type", _type);
  list("dragParent", m_DragParent);
}

void GameDanceSelectSkillItemButton::OnStarted() {
  MivoUIDragButton::OnStarted();
  m_SelectDanceUIControl = Host().FindAbove<GameDanceSelectDanceUIControl>();
  place_ = DragTrans().Host().Parent();
  rest_ = DragTrans().Position();
  SetTipActive(false);
  StopFillTip();
  OnFillStateChange(IsFill());
}

// ---- Moves

void GameDanceSelectSkillItemButton::AddSkill(const std::shared_ptr<GameSkillsData>& skillData,
                                              std::shared_ptr<Sprite> sprite) {
  m_SkillData = skillData;
  m_Icon->SetSprite(std::move(sprite));
  m_SelectDanceUIControl->ShowPlayDanceButton();
  OnFillStateChange(true);
}

void GameDanceSelectSkillItemButton::RemoveSkill() {
  m_SkillData = nullptr;
  SetTipActive(false);
  StopFillTip();
  m_SelectDanceUIControl->ShowPlayDanceButton();
  OnFillStateChange(false);
}

void GameDanceSelectSkillItemButton::OnFillStateChange(bool isFilled) {
  m_Icon->Host().SetActive(isFilled);
  m_DeleteBtn->SetActive(isFilled);
}

void GameDanceSelectSkillItemButton::StartFillTip() {
  StopFillTip();
  m_FillUniqueId = Tween::Value(Host(), 0, 1, m_SkillData->AniTime, [this](float part) {
                     m_FillImage->SetFill(part);
                   }).Id();
}

void GameDanceSelectSkillItemButton::StopFillTip() {
  Tween::Cancel(m_FillUniqueId);
  m_FillImage->SetFill(0);
}

// ---- Dragging a move away

void GameDanceSelectSkillItemButton::OnKvDragStart(const PointerEvent& eventData) {
  if (!IsFill() || InDrag()) return;
  MivoUIDragButton::OnKvDragStart(eventData);
  rest_ = DragTrans().Position();
  m_TipStatus = m_Tip->Active();
  SetTipActive(false);
  m_DeleteBtn->SetActive(false);
  if (m_DragParent) DragTrans().Host().SetParent(m_DragParent);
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
  SetTipActive(m_TipStatus);
  m_DeleteBtn->SetActive(true);
}

void GameDanceSelectSkillItemButton::AbandonDrag() {
  if (!Host().Going()) ReturnToPlace();
  MivoUIDragButton::AbandonDrag();
}

// ---- SelectSkillBonusButton

void SelectSkillBonusButton::Members(MemberList& list) {
  GameDanceSelectSkillItemButton::Members(list);
  list("bonusTip", _bonusTip);
  list("effect", _effect);
  list("bounsObj", m_BounsObj);
}

void SelectSkillBonusButton::OnStarted() {
  GameDanceSelectSkillItemButton::OnStarted();
  _effect->SetActive(false);
  m_BounsObj->SetActive(true);
}

void SelectSkillBonusButton::AddListeners() {
  GameDanceSelectSkillItemButton::AddListeners();
  ShowEffectSignal->AddListener(this, &SelectSkillBonusButton::ShowEffect);
}

void SelectSkillBonusButton::RemoveListeners() {
  ShowEffectSignal->RemoveListener(this, &SelectSkillBonusButton::ShowEffect);
  GameDanceSelectSkillItemButton::RemoveListeners();
}

void SelectSkillBonusButton::OnFillStateChange(bool isFilled) {
  GameDanceSelectSkillItemButton::OnFillStateChange(isFilled);
  _bonusTip->SetActive(!isFilled);
  _effect->SetActive(isFilled);
  if (!isFilled || !m_BounsObj->Active()) return;
  m_BounsObj->SetActive(false);
  generateBounsSingal->Dispatch(m_BounsObj->Transform().Position());
}

// ---- GameDanceDeleteSkillButton

void GameDanceDeleteSkillButton::OnClick() {
  PlayTapSound();
  Host().FindAbove<GameDanceSelectSkillItemButton>()->RemoveSkill();
}

}  // namespace Game
