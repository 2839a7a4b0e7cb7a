/*
 * Holds an object at a wanted offset from a focal point on its target. Init derives that offset
 * from where the object stands; Zoom, Rotate and ReturnInitPosition change only the wanted offset,
 * distance and angles. OnLateFrame then does the moving: it shortens a copy of the offset when
 * something blocks the view, eases towards it and turns the object to the focal point.
 * expectedDistance_ has to stay the length of expectedOffset_, so the two are changed together.
 */
#include "studio/motion/MivoSceneObjectFollow.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/view/Rays.h"
#include "studio/values/MivoMath.h"

namespace Tamsel {
namespace {

float Within(const MivoFloatRange& range, float value) {
  // std::clamp needs a lower bound that is not above the upper one. A range given as 20 to 10
  // therefore yields 20 for every value.
  return std::clamp(value, range.From(), std::max(range.From(), range.To()));
}

// The shorter way round, at even speed, with a length between the two.
Vector3 SlerpWay(Vector3 from, Vector3 to, float factor) {
  const float start = glm::length(from), end = glm::length(to);
  if (start <= 0 || end <= 0) return Lerp(from, to, factor);
  // Rounding can push the cosine slightly past 1, where acos has no result.
  const float angle = std::acos(std::clamp(glm::dot(from, to) / (start * end), -1.0f, 1.0f));
  const Vector3 axis = glm::cross(from, to);
  // Vectors in line with each other give no axis to turn about. Measured against both lengths, the
  // limit applies to the sine of the angle and not to the distance.
  if (glm::length(axis) < 1e-6f * start * end) return Lerp(from, to, factor);
  const Quaternion turn = glm::angleAxis(angle * std::clamp(factor, 0.0f, 1.0f), glm::normalize(axis));
  // Direction and length change separately: half way between lengths 10 and 20 the result is 15
  // long.
  return turn * (from / start) * Lerp(start, end, factor);
}

}  // namespace

void MivoSceneObjectFollow::Members(MemberList& list) {
  Component::Members(list);
  list("followOnStart", followOnStart);
  list("followTargetTrans", followTargetTrans_);
  list("followTargetOffset", followTargetOffset_);
  list("followDistanceRange", followDistanceRange);
  list("followDumpping", followDumpping);
  list("horizontalAngleRange", horizontalAngleRange);
  list("verticalAngleRange", verticalAngleRange);
  list("obstructionLayerMask", obstructionLayerMask);
}

void MivoSceneObjectFollow::OnStarted() {
  if (followOnStart) Init();
}

void MivoSceneObjectFollow::InitFollowTarget(const Ref<Transform>& target, Vector3 focalPointOffset) {
  followTargetTrans_ = target;
  followTargetOffset_ = focalPointOffset;
  // Lets Init run again and measure from the new target. Without a target it stays off, and no
  // frame moves the object.
  isInited_ = false;
  Init();
}

void MivoSceneObjectFollow::Init() {
  if (isInited_ || !followTargetTrans_) return;
  // This may move the object into the allowed distance, so the initial offset is taken only
  // afterwards.
  UpdateExpectedPosition();
  initOffset_ = expectedOffset_;
  rotateAngle_ = Vector2(0);
  isInited_ = true;
}

void MivoSceneObjectFollow::UpdateExpectedPosition() {
  expectedOffset_ = Host().Transform().Position() - FocalPoint();
  const float length = glm::length(expectedOffset_);
  expectedDistance_ = 0;
  if (length <= 0) return;
  expectedDistance_ = Within(followDistanceRange, length);
  // From 40 away with a range of 10 to 20, the offset is halved and the object is placed at 20
  // straight away.
  expectedOffset_ *= expectedDistance_ / length;
  Host().Transform().SetPosition(FocalPoint() + expectedOffset_);
}

void MivoSceneObjectFollow::OnLateFrame() {
  if (!isInited_ || !followTargetTrans_) return;
  const Vector3 focalPoint = FocalPoint();
  // Works on a copy, so that the full distance comes back once the view is free.
  Vector3 offset = expectedOffset_;
  const bool isObstructed = AvoidObstruction(offset);
  if (followDumpping.Used()) {
    const Vector3 current = Host().Transform().Position() - focalPoint;
    // Close enough counts as arrived: the object is neither moved nor turned, and no event is
    // raised.
    if (MivoMath::Approximately(current, offset, 0.0001f)) return;
    // A value of 4 and a frame of 0.025 seconds close a tenth of the gap, so larger values follow
    // faster.
    const float share = followDumpping.Value() * Time::Delta();
    // On the arc it keeps its distance while it swings round; a straight line would cut nearer to
    // the target.
    offset = isObstructed ? Lerp(current, offset, share) : SlerpWay(current, offset, share);
  }
  Host().Transform().SetPosition(focalPoint + offset);
  Host().Transform().LookAt(focalPoint);
  OnMoveEvent.Raise(this);
}

bool MivoSceneObjectFollow::AvoidObstruction(Vector3& offset) const {
  if (!obstructionLayerMask.Used() || glm::length(offset) <= 0) return false;
  const Ray sight{FocalPoint(), glm::normalize(offset)};
  const auto hit = Rays::Nearest(sight, expectedDistance_, obstructionLayerMask.Value());
  // A ray that meets the target itself is not blocked, or the object would be drawn onto its
  // surface.
  if (!hit || hit->transform == followTargetTrans_) return false;
  offset = hit->point - sight.origin;
  return true;
}

void MivoSceneObjectFollow::Zoom(float delta) {
  const float distance = Within(followDistanceRange, expectedDistance_ - delta);
  // The distance is checked here because it is the divisor below. At 12 with a range from 10, a
  // delta of 5 stops at 10 and scales the offset by 10/12.
  if (delta == 0 || distance == expectedDistance_ || expectedDistance_ <= 0) return;
  expectedOffset_ *= distance / expectedDistance_;
  expectedDistance_ = distance;
}

void MivoSceneObjectFollow::Rotate(Vector2 angle) {
  rotateAngle_ += angle;
  if (const auto range = horizontalAngleRange.Value()) rotateAngle_.x = Within(*range, rotateAngle_.x);
  // The limited sum is what is kept, so nothing piles up at the edge: at 75, adding 10 and then
  // taking 10 away gives 65.
  rotateAngle_.y = Within(verticalAngleRange, rotateAngle_.y);
  if (glm::length(initOffset_) <= 0) return;
  const Quaternion aside = glm::angleAxis(glm::radians(rotateAngle_.x), Vector3(0, 1, 0));
  const Quaternion up = glm::angleAxis(glm::radians(rotateAngle_.y), Host().Transform().Right());
  // Starts from the initial direction each time, because rotateAngle_ holds totals; the present
  // distance keeps the zoom.
  expectedOffset_ = up * (aside * glm::normalize(initOffset_)) * expectedDistance_;
}

void MivoSceneObjectFollow::ReturnInitPosition() {
  if (!followTargetTrans_) return;
  // Sets only what is wanted; the next late frames bring the object there.
  expectedOffset_ = initOffset_;
  expectedDistance_ = glm::length(initOffset_);
  rotateAngle_ = Vector2(0);
}

}  // namespace Tamsel
