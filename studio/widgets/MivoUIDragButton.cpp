/*
 * Lets one finger drag an object and brings it back to where it was pressed. Events pass from
 * OnBeginDrag, OnDrag and OnEndDrag to the OnKv methods, which subclasses replace. inDrag_ lasts
 * as long as the drag, and isAway_ says that the object still has to be put back; MoveBack does
 * that in time, AbandonDrag at once.
 */
#include "studio/widgets/MivoUIDragButton.h"

#include <glm/geometric.hpp>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/view/Camera.h"
#include "studio/screens/TouchLock.h"

namespace Tamsel {
namespace {

// A way of 15 units takes half a second.
constexpr float kBackSpeed = 30;  // units of the world a second

}  // namespace

void MivoUIDragButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("enableBackAnimation", enableBackAnimation_);
  list("dragTrans", dragTrans_);
}

Transform& MivoUIDragButton::DragTrans() const {
  return dragTrans_ ? *dragTrans_ : Host().Transform();
}

void MivoUIDragButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  startPos_ = DragTrans().Position();
}

// ---- As a button

bool MivoUIDragButton::IsTouchEnabled() const {
  return !inDrag_ && !finger_ && MivoUINormalButton::IsTouchEnabled();
}

void MivoUIDragButton::OnButtonPress(bool press) {
  // A press during a drag would take a place on the way for the start.
  if (press && inDrag_) return;
  if (press) {
    startPos_ = DragTrans().Position();
    startLocalPos_ = DragTrans().LocalPosition();
  }
  MivoUINormalButton::OnButtonPress(press);
}

void MivoUIDragButton::OnClick() {
  if (audioPlayType == AudioPlayType::Click) PlayTapSound();
}

// ---- Drag

void MivoUIDragButton::OnBeginDrag(const PointerEvent& event) {
  // The first finger keeps the object until it lifts; others are ignored, here and in the two
  // methods below.
  if (finger_) return;
  finger_ = event.finger;
  OnKvDragStart(event);
}

void MivoUIDragButton::OnDrag(const PointerEvent& event) {
  if (finger_ == event.finger) OnKvDragMove(event);
}

void MivoUIDragButton::OnEndDrag(const PointerEvent& event) {
  if (finger_ != event.finger) return;
  finger_.reset();
  OnKvDragEnd(event);
}

void MivoUIDragButton::OnKvDragStart(const PointerEvent&) {
  if (inDrag_) return;
  inDrag_ = isAway_ = true;
  // A flight that still runs would pull the object away from the finger.
  Tween::Cancel(flight_);
  OnButtonPress(false);
}

void MivoUIDragButton::OnKvDragMove(const PointerEvent& eventData) {
  if (inDrag_) FollowPointer(eventData);
}

void MivoUIDragButton::OnKvDragEnd(const PointerEvent& eventData) {
  StopDrag(eventData);
}

void MivoUIDragButton::StopDrag(const PointerEvent&) {
  if (inDrag_) RunBack(MoveBack());
}

void MivoUIDragButton::FollowPointer(const PointerEvent& eventData) {
  Transform& transform = DragTrans();
  const Vector3 place = transform.Position();
  if (const Ref<Camera> camera = uiCamera()) {
    // The screen point gets the object's own depth, so it moves sideways to the view and comes no
    // nearer.
    const float depth = camera->WorldToScreen(place).z;
    transform.SetPosition(camera->ScreenToWorld(Vector3(eventData.position, depth)));
  } else {
    transform.SetPosition(Vector3(eventData.position, place.z));
  }
}

void MivoUIDragButton::FlyTo(Vector3 localPlace, float time, Ease ease) {
  Tween::Cancel(flight_);
  flight_ = Tween::MoveLocal(DragTrans().Host(), localPlace, time).Ease(ease).RealTime().Id();
}

// ---- The way back

// Locks touches. A way that is cut short, whoever does it, ends at its end.
struct MivoUIDragButton::Way {
  explicit Way(MivoUIDragButton& button) : button(&button) {}
  ~Way() {
    // When MoveBack runs to its end, isAway_ is already false and just the lock goes. It is still
    // true if the routine was stopped during the wait.
    if (button && button->isAway_) button->AbandonDrag();
  }
  const TouchLock lock;
  const Ref<MivoUIDragButton> button;
};

// In real time, as all that locks touches: a game that is paused meanwhile would never give them back.
Routine MivoUIDragButton::MoveBack() {
  {
    const Way way(*this);
    if (enableBackAnimation_) {
      const float time = glm::distance(DragTrans().Position(), startPos_) / kBackSpeed;
      FlyTo(startLocalPos_, time, Ease::Linear);
      co_await RealSeconds(time);
    }
    // Sets the exact place, also when there is no animation.
    DragTrans().SetLocalPosition(startLocalPos_);
    isAway_ = false;
  }
  // Stands outside the block, so touches are unlocked before it runs.
  OnMoveBackFinish();
}

void MivoUIDragButton::OnMoveBackFinish() {
  inDrag_ = isAway_ = false;
  OnButtonPress(false);
}

void MivoUIDragButton::AbandonDrag() {
  Stop(back_);
  Tween::Cancel(flight_);
  DragTrans().SetLocalPosition(startLocalPos_);
  inDrag_ = isAway_ = false;
}

void MivoUIDragButton::PutBack() {
  if (isAway_) AbandonDrag();
}

void MivoUIDragButton::OnDeactivated() {
  MivoUINormalButton::OnDeactivated();
  // No finger holds the object any more, so the next drag can begin with any finger.
  finger_.reset();
  PutBack();
}

}  // namespace Tamsel
