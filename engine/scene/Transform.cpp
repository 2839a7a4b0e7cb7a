#include "engine/scene/Transform.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace engine {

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
  return areAnglesSet_ ? angles_ : ToAngles(rotation_);
}

void Transform::SetLocalAngles(Vector3 degrees) {
  angles_ = degrees;
  areAnglesSet_ = true;
  rotation_ = FromAngles(degrees);
  Changed();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
  rotation_ = rotation;
  areAnglesSet_ = false;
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
  return parent ? glm::normalize(parent->Rotation() * rotation_) : rotation_;
}

void Transform::SetRotation(const Quaternion& rotation) {
  const Transform* parent = Parent();
  SetLocalRotation(parent ? glm::normalize(glm::inverse(parent->Rotation()) * rotation) : rotation);
}

Vector3 Transform::Angles() const {
  return Parent() ? ToAngles(Rotation()) : LocalAngles();
}

void Transform::SetAngles(Vector3 degrees) {
  if (Parent()) {
    SetRotation(FromAngles(degrees));
  } else {
    SetLocalAngles(degrees);
  }
}

Vector3 Transform::Scale() const {
  const Transform* parent = Parent();
  return parent ? parent->Scale() * scale_ : scale_;
}

Vector3 Transform::ToLocal(Vector3 point) const {
  const Matrix& world = WorldMatrix();
  // A flattened object has no inverse; its points all lie at its origin.
  if (std::abs(glm::determinant(glm::mat3(world))) < 1e-20f) return Vector3(0);
  return glm::inverse(world) * Vector4(point, 1);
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
  const Quaternion turn = glm::angleAxis(glm::radians(degrees), glm::normalize(axis));
  const Vector3 position = point + turn * (Position() - point);
  SetRotation(glm::normalize(turn * Rotation()));
  SetPosition(position);
}

void Transform::LookAt(Vector3 point) {
  SetRotation(LookRotation(point - Position()));
}

void Transform::TakePose(const Transform& other) {
  SetLocalPosition(other.LocalPosition());
  rotation_ = other.rotation_;
  scale_ = other.scale_;
  angles_ = other.angles_;
  areAnglesSet_ = other.areAnglesSet_;
}

}  // namespace engine
