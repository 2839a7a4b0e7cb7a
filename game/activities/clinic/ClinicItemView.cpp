#include "game/activities/clinic/ClinicItemView.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/view/Material.h"
#include "game/activities/clinic/ClinicSickItemView.h"
#include "game/activities/clinic/ClinicToolAnims.h"
#include "game/common/PopUp.h"
#include "studio/objects/KvCollider.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kGoneAlpha = 0.1f;
constexpr float kTickTime = 0.3f;
constexpr float kUntilWin = 0.5f;
constexpr float kWinTime = 4;
constexpr float kBreakAboveMiddle = 50, kSettleTime = 0.3f;

}  // namespace

void ClinicItemView::Members(MemberList& list) {
  MivoUIDragButton::Members(list);
  list("itemID", itemID_);
  list("mainShowIcon", mainShowIcon_);
  list("completeObj", completeObj_);
  list("starParPerfab", starParPerfab_);
  list("usedSprite", usedSprite_);
  list("offset", offset_);
  list("SickCount", sickCount_);
  list("speed", speed_);
  list("bounsPanel", bounsPanel_);
  list("bounsPlace", bounsPlace_);
}

void ClinicItemView::AddListeners() {
  MivoUIDragButton::AddListeners();
  Listen(itemDragSignal_, &ClinicItemView::UpdateDragState);
}

void ClinicItemView::OnStarted() {
  MivoUIDragButton::OnStarted();
  clinicData_->AddTreatItems(itemID_, Host());
  showNormalState(true);
  trigger_ = DragObject().Child("target");
}

void ClinicItemView::showNormalState(bool normalState) {
  mainShowIcon_->SetActive(normalState);
  DragObject().SetActive(!normalState);
}

// ---- In the player's hand

void ClinicItemView::OnButtonPress(bool press) {
  if (!canDraged_ || (press && !IsTouchEnabled())) return;
  MivoUIDragButton::OnButtonPress(press);
  if (InDrag()) return;
  if (press) {
    // The place that gets the hand has to know it before it shows itself.
    if (Wipes()) handSignal_->Dispatch(itemID_);
    tipsSignal_->Dispatch(itemID_, true);
    resetAnim_->Dispatch(true);
  } else {
    tipsSignal_->Dispatch(itemID_, false);
    if (Wipes()) handSignal_->Dispatch(GameClinicItemId::None);
    resetAnim_->Dispatch(false);
  }
}

void ClinicItemView::OnKvDragStart(const PointerEvent& eventData) {
  dragStartSignal_->Dispatch();
  if (clinicData_->TakeWinWait()) Run(WinAnimWaintTime(kWinTime));
  if (!canDraged_ || InDrag()) return;
  Host().SetSiblingIndex(Host().Parent()->ChildCount());  // above all that stays in the case
  showNormalState(false);
  MivoUIDragButton::OnKvDragStart(eventData);
  PlayTapSound();
  if (itemID_ == GameClinicItemId::Spray)
    MivoAudio::PlayOnTarget(Host(), "sound_effect/hospital_05_spray", true);
  if (IsXray()) MivoAudio::PlayOnTarget(Host(), "sound_effect/hospital_06_xray", true);
}

void ClinicItemView::OnKvDragMove(const PointerEvent& eventData) {
  if (!canDraged_ || !InDrag() || isOnWayBack_) return;
  MivoUIDragButton::OnKvDragMove(eventData);
  DragTrans().SetLocalPosition(DragTrans().LocalPosition() - offset_);
  if (!Wipes()) Treat();
}

void ClinicItemView::OnFrame() {
  if (Wipes() && InDrag() && !isOnWayBack_) Treat();
}

void ClinicItemView::OnKvDragEnd(const PointerEvent& eventData) {
  if (itemID_ == GameClinicItemId::Spray || IsXray()) MivoAudio::StopOnTarget(Host());
  // At work it stays where it is.
  if (canDraged_) MivoUIDragButton::OnKvDragEnd(eventData);
}

void ClinicItemView::StopDrag(const PointerEvent& eventData) {
  if (!InDrag() || isOnWayBack_) return;
  isOnWayBack_ = true;
  home_ = Host().Transform().Position();
  MivoUIDragButton::StopDrag(eventData);
}

void ClinicItemView::OnMoveBackFinish() {
  isOnWayBack_ = false;
  MivoUIDragButton::OnMoveBackFinish();
  if (IsGone()) {
    canDraged_ = false;
    DragObject().SetActive(false);
  } else {
    showNormalState(true);
  }
  resetAnim_->Dispatch(false);
}

void ClinicItemView::UpdateDragState(bool canDrag) {
  if (canDrag && !canDraged_) StopDrag({});
  canDraged_ = canDrag && !IsGone();
  if (!canDrag) return;
  if (IsCured()) {
    clinicData_->SetClinicItemState(itemID_);
    // The thermometer keeps what it has measured.
    if (const auto measured = DragObject().Child("thermometer4")) measured->SetActive(true);
  }
  if (clinicData_->GetClinicItemState(itemID_)) OnCompleted();
}

// ---- At work

Ref<ClinicSickItemView> ClinicItemView::TouchedPlace() const {
  const Ref<Camera> camera = uiCamera();
  const Vector2 point(camera->WorldToScreen((trigger_ ? *trigger_ : DragObject()).Transform().Position()));
  for (const auto& spot : KvCollider::GetComponents<ClinicSickItemView>(camera, point)) {
    if (spot->ItemId() == itemID_) return spot;
  }
  return nullptr;
}

void ClinicItemView::Treat() {
  if (clinicData_->GetClinicItemState(itemID_)) return;
  if (const auto spot = TouchedPlace()) OnHitCurePos(*spot);
}

void ClinicItemView::OnHitCurePos(ClinicSickItemView& spot) {
  tipsSignal_->Dispatch(itemID_, false);
  playAnim_->Dispatch(itemID_);
  if (Wipes()) return ClearScarAndHurtProgress(spot);
  if (!IsXray()) {
    ++cureSickCount_;
    if (IsCured()) clinicData_->SetHelped(itemID_);
    ShowUsed();
    spot.Leave();
  }
  if (itemID_ == GameClinicItemId::IceBag || itemID_ == GameClinicItemId::Pill) DragObject().SetActive(false);
  if (const auto effect = DragObject().Get<IDragItemAnim>()) effect->Play();
  if (!IsXray()) return;
  MivoAudio::StopOnTarget(Host());
  ShowBreak(spot);
}

// In the upper half of the window: so the frame leaves the patient's mouth free, however high it was held.
void ClinicItemView::ShowBreak(const ClinicSickItemView& spot) {
  const Transform& parent = DragObject().Parent()->Transform();
  const Vector3 way =
      parent.ToLocal(spot.Host().Transform().Position()) - parent.ToLocal(trigger_->Transform().Position());
  FlyTo(DragTrans().LocalPosition() + Vector3(way.x, way.y - kBreakAboveMiddle, 0), kSettleTime,
        Ease::QuadOut);
}

void ClinicItemView::OnLateFrame() {
  // The case may turn meanwhile, but it does not take along what flies over the patient's face.
  if (isOnWayBack_) DragTrans().SetPosition(DragTrans().Position() + home_ - Host().Transform().Position());
  if (bounsPanel_ && InDrag()) bounsPanel_->SetPosition(bounsPlace_->Position());
}

void ClinicItemView::ClearScarAndHurtProgress(ClinicSickItemView& spot) {
  const float alpha = spot.WoundAlpha() - static_cast<float>(speed_) * Time::Delta();
  if (alpha > kGoneAlpha) return spot.SetWoundAlpha(alpha);
  spot.SetWoundAlpha(0);
  if (const auto star =
          MivoLoad::Instantiate(starParPerfab_, spot.Host().Parent()->Transform(), TransStayOption::Local)) {
    star->Transform().SetLocalPosition(spot.Host().Transform().LocalPosition());
    star->Transform().SetLocalScale(Vector3(1));
    MivoAudio::PlayOnTarget(star, MivoAudioID::Button_Click_03);
  }
  spot.Leave();
  if (++cureSickCount_ == 1) ShowUsed();
  if (!IsCured()) return;
  clinicData_->SetClinicItemState(itemID_);
  OnCompleted();
  OnKvDragEnd({});
}

void ClinicItemView::ShowUsed() {
  if (!usedSprite_) return;
  for (const SceneObject* object : {mainShowIcon_.Get(), &DragObject()}) {
    if (const auto image = object->Get<Image>()) image->SetSprite(usedSprite_);
  }
}

void ClinicItemView::OnCompleted() {
  if (completeObj_->Active()) return;
  if (clinicData_->IsAllComplete()) Run(TellWin());
  PopUp(completeObj_, kTickTime);
  itemCompleteSignal_->Dispatch();
}

Routine ClinicItemView::TellWin() {
  co_await Seconds(kUntilWin);
  playWinAnimSignal_->Dispatch();
}

// In real time, as all that locks touches.
Routine ClinicItemView::WinAnimWaintTime(float time) {
  const TouchLock lock;
  co_await RealSeconds(time);
}

}  // namespace Game
