// Where a scene object is, relative to its parent and in the world. Every object has exactly one; an
// interface object has a UiRect in its place. A change is seen at once by children, rays and conversions.
#pragma once

#include <optional>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

enum class Space { Own, World };

class Transform : public Component {
 public:
  Transform();

  virtual Vector3 LocalPosition() const { return position_; }
  virtual void SetLocalPosition(Vector3 position);
  // Angles read back as they were set, in the world too, because code compares them with stored ones. After
  // any other change of the turn they are computed, each from 0 up to 360.
  Vector3 LocalAngles() const;
  void SetLocalAngles(Vector3 degrees);
  const Quaternion& LocalRotation() const { return rotation_; }
  void SetLocalRotation(const Quaternion& rotation);
  Vector3 LocalScale() const { return scale_; }
  void SetLocalScale(Vector3 scale);

  Vector3 Position() const { return WorldMatrix()[3]; }
  void SetPosition(Vector3 position);
  Vector3 Angles() const;
  void SetAngles(Vector3 degrees);
  Quaternion Rotation() const;
  void SetRotation(const Quaternion& rotation);

  Vector3 Scale() const;
  Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
  Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
  Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }

  // Between own space and the world.
  const Matrix& WorldMatrix() const;
  Vector3 ToWorld(Vector3 point) const { return WorldMatrix() * Vector4(point, 1); }
  Vector3 ToLocal(Vector3 point) const;

  void Turn(Vector3 degrees, Space space = Space::Own);
  // Swings about a line in the world.
  void TurnAround(Vector3 point, Vector3 axis, float degrees);
  // Forward to the point, up towards the world's up. Its own place has no direction and changes nothing.
  void LookAt(Vector3 point);

  // The transform of the parent object; none at the root.
  Transform* Parent() const;

  void Members(MemberList& list) override;

 protected:
  // To be called after every change of the pose, and of all that children are placed by.
  void Changed();

  // For a new parent: the turn in the world, without losing angles that still tell it.
  void KeepRotation(const Quaternion& rotation);

  // Takes the place of another transform on the same object.
  virtual void TakePose(const Transform& other);

 private:
  friend class SceneObject;

  Vector3 AnglesOf(const Quaternion& rotation) const;

  Vector3 position_, scale_{1};
  Quaternion rotation_{1, 0, 0, 0};
  // Those that were set last, and where; no space after any other turn.
  Vector3 angles_;
  std::optional<Space> anglesSpace_ = Space::Own;
  mutable Matrix world_{1};
  // While this is on, it is on for everything below too.
  mutable bool isWorldStale_ = true;
};

}  // namespace engine
