#include "engine/scene/Transform.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// True for one and the same turn, but for rounding.
bool IsSame(const Quaternion& a, const Quaternion& b) {
  const Quaternion difference = glm::dot(a, b) < 0 ? a + b : a - b;
  return glm::dot(difference, difference) < 1e-11f;
}

// How a turn inside a space looks from outside, when the space is mirrored along its axes of negative scale.
Quaternion Mirrored(const Quaternion& turn, Vector3 scale) {
  const bool x = scale.x < 0, y = scale.y < 0, z = scale.z < 0;
  return {turn.w, y != z ? -turn.x : turn.x, x != z ? -turn.y : turn.y, x != y ? -turn.z : turn.z};
}

}  // namespace

Transform::Transform() = default;

void Transform::Members(MemberList& list) {
  list.Property("position", &Transform::LocalPosition, &Transform::SetLocalPosition);
  list.Property("angles", &Transform::LocalAngles, &Transform::SetLocalAngles);
  list.Property("scale", &Transform::LocalScale, &Transform::SetLocalScale);
}

Transform* Transform::Parent() const {
  SceneObject* above = Host().ParentObject();
  return above ? &above->Transform() : nullptr;
}

void Transform::Changed() {
  if (isWorldStale_) return;
  isWorldStale_ = true;
  for (const auto& child : Host().Children()) child->Transform().Changed();
}

const Matrix& Transform::WorldMatrix() const {
  if (isWorldStale_) {
    const Transform* parent = Parent();
    world_ = Compose(LocalPosition(), rotation_, scale_);
    if (parent) world_ = parent->WorldMatrix() * world_;
    isWorldStale_ = false;
  }
  return world_;
}

void Transform::SetLocalPosition(Vector3 position) {
  position_ = position;
  Changed();
}

Vector3 Transform::LocalAngles() const {
  return anglesSpace_ == Space::Own ? angles_ : AnglesOf(rotation_);
}

Vector3 Transform::AnglesOf(const Quaternion& rotation) const {
  return anglesSpace_ && IsSame(FromAngles(angles_), rotation) ? angles_ : ToAngles(rotation);
}

void Transform::SetLocalAngles(Vector3 degrees) {
  SetLocalRotation(FromAngles(degrees));
  angles_ = degrees;
  anglesSpace_ = Space::Own;
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
  rotation_ = rotation;
  anglesSpace_.reset();
  Changed();
}

void Transform::SetLocalScale(Vector3 scale) {
  scale_ = scale;
  Changed();
}

void Transform::SetPosition(Vector3 position) {
  const Transform* parent = Parent();
  SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

Quaternion Transform::Rotation() const {
  const Transform* parent = Parent();
  if (!parent) return rotation_;
  Quaternion turn = rotation_;
  for (; parent; parent = parent->Parent()) turn = parent->rotation_ * Mirrored(turn, parent->scale_);
  return glm::normalize(turn);
}

void Transform::SetRotation(const Quaternion& rotation) {
  const Transform* parent = Parent();
  SetLocalRotation(
      parent ? Mirrored(glm::normalize(glm::inverse(parent->Rotation()) * rotation), parent->Scale())
             : rotation);
}

void Transform::KeepRotation(const Quaternion& rotation) {
  if (!IsSame(Rotation(), rotation)) SetRotation(rotation);
}

Vector3 Transform::Angles() const {
  return AnglesOf(Rotation());
}

void Transform::SetAngles(Vector3 degrees) {
  SetRotation(FromAngles(degrees));
  angles_ = degrees;
  anglesSpace_ = Space::World;
}

Vector3 Transform::Scale() const {
  const Transform* parent = Parent();
  return parent ? parent->Scale() * scale_ : scale_;
}

Vector3 Transform::ToLocal(Vector3 point) const {
  const Matrix& world = WorldMatrix();
  if (std::abs(glm::determinant(glm::mat3(world))) > 1e-20f) return glm::inverse(world) * Vector4(point, 1);
  // A flattened object has no inverse: the axes that it lacks give 0, the others count.
  const Transform* parent = Parent();
  if (parent) point = parent->ToLocal(point);
  const Vector3 turned = glm::inverse(rotation_) * (point - LocalPosition());
  Vector3 own(0);
  for (int axis = 0; axis < 3; ++axis) {
    if (scale_[axis] != 0) own[axis] = turned[axis] / scale_[axis];
  }
  return own;
}

void Transform::Turn(Vector3 degrees, Space space) {
  const Quaternion turn = FromAngles(degrees);
  if (space == Space::Own) {
    SetLocalRotation(glm::normalize(rotation_ * turn));
  } else {
    SetRotation(glm::normalize(turn * Rotation()));
  }
}

void Transform::TurnAround(Vector3 point, Vector3 axis, float degrees) {
  if (axis == Vector3(0)) return;
  const Quaternion turn = glm::angleAxis(glm::radians(degrees), glm::normalize(axis));
  const Vector3 position = point + turn * (Position() - point);
  SetRotation(glm::normalize(turn * Rotation()));
  SetPosition(position);
}

void Transform::LookAt(Vector3 point) {
  const Vector3 way = point - Position();
  if (way != Vector3(0)) SetRotation(LookRotation(way));
}

void Transform::TakePose(const Transform& other) {
  SetLocalPosition(other.LocalPosition());
  rotation_ = other.rotation_;
  scale_ = other.scale_;
  angles_ = other.angles_;
  anglesSpace_ = other.anglesSpace_;
}

}  // namespace engine
