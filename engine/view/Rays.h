// What a finger or a particle meets in the scene. There is no other physics.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/view/Mesh.h"

namespace engine {

class Collider;

struct RayHit {
  Ref<Collider> collider;
  Ref<Transform> transform;
  Vector3 point;
  float distance = 0;
  Vector2 uv1, uv2;  // on meshes
};

class Collider : public Component {
 public:
  // This collider alone, whatever its layer and whatever lies before it.
  std::optional<RayHit> Hit(const Ray& ray, float length = INFINITY);

  void OnActivated() override;
  void OnDeactivated() override;

 protected:
  // In the object's own space, where the ray's direction has any length: "part" counts in it. What lies
  // beyond "length", in the same measure, need not be found.
  struct LocalHit {
    float part;
    Vector2 uv1{0}, uv2{0};
  };
  virtual std::optional<LocalHit> HitLocal(const Ray& ray, float length) const = 0;
};

class ColliderBox : public Collider {
 public:
  const Vector3& Centre() const { return centre_; }
  void SetCentre(Vector3 centre) { centre_ = centre; }
  // A side of 0 makes a plate, which can be hit all the same.
  const Vector3& Size() const { return size_; }
  void SetSize(Vector3 size) { size_ = size; }
  void Members(MemberList& list) override;

 protected:
  std::optional<LocalHit> HitLocal(const Ray& ray, float length) const override;

 private:
  Vector3 centre_{0}, size_{1};
};

class ColliderCapsule : public Collider {
 public:
  const Vector3& Centre() const { return centre_; }
  void SetCentre(Vector3 centre) { centre_ = centre; }
  float Radius() const { return radius_; }
  void SetRadius(float radius) { radius_ = radius; }
  // With both round ends.
  float Height() const { return height_; }
  void SetHeight(float height) { height_ = height; }
  // 0, 1 or 2 for x, y or z.
  int Axis() const { return axis_; }
  void SetAxis(int axis) { axis_ = axis; }
  void Members(MemberList& list) override;

 protected:
  std::optional<LocalHit> HitLocal(const Ray& ray, float length) const override;

 private:
  Vector3 centre_{0};
  float radius_ = 0.5f, height_ = 2;
  int axis_ = 1;
};

// Placed by the object's transform, never by an animated pose: for that, give it a baked mesh.
class ColliderMesh : public Collider {
 public:
  const std::shared_ptr<engine::Mesh>& Mesh() const { return mesh_; }
  void SetMesh(std::shared_ptr<engine::Mesh> mesh) { mesh_ = std::move(mesh); }
  void Members(MemberList& list) override;

 protected:
  std::optional<LocalHit> HitLocal(const Ray& ray, float length) const override;

 private:
  std::shared_ptr<engine::Mesh> mesh_;
};

class Rays {
 public:
  // All layers but layer 2, which rays leave out.
  static constexpr std::uint32_t kUsualLayers = ~(1u << 2);

  static std::optional<RayHit> Nearest(const Ray& ray, float length = INFINITY,
                                       std::uint32_t layers = kUsualLayers);
  // Nearest first.
  static std::vector<RayHit> All(const Ray& ray, float length = INFINITY,
                                 std::uint32_t layers = kUsualLayers);
};

}  // namespace engine
