#include "engine/view/Rays.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

std::vector<Collider*> colliders;

// The smaller of the two places at which a square equation is 0, or the larger one when the first lies
// behind.
std::optional<float> FirstRoot(float a, float b, float c) {
  // A ray along the axis of a capsule never meets its side: it is inside all the way, or outside.
  if (a <= 0) return c <= 0 ? std::optional(0.0f) : std::nullopt;
  const float under = b * b - a * c;
  if (under < 0) return std::nullopt;
  const float root = std::sqrt(under);
  if (-b - root >= 0) return (-b - root) / a;
  if (-b + root >= 0) return 0.0f;  // it starts inside
  return std::nullopt;
}

}  // namespace

void Collider::OnActivated() {
  colliders.push_back(this);
}
void Collider::OnDeactivated() {
  std::erase(colliders, this);
}

std::optional<RayHit> Collider::Hit(const Ray& ray, float length) {
  const Transform& transform = Host().Transform();
  const Matrix& world = transform.WorldMatrix();
  const float speed = glm::length(ray.direction);
  if (speed == 0 || std::abs(glm::determinant(glm::mat3(world))) < 1e-20f) return std::nullopt;
  const Matrix toLocal = glm::inverse(world);
  const Vector3 direction = ray.direction / speed;
  const auto hit = HitLocal({toLocal * Vector4(ray.origin, 1), toLocal * Vector4(direction, 0)}, length);
  if (!hit || hit->part > length) return std::nullopt;
  return RayHit{this, &Host().Transform(), ray.origin + direction * hit->part, hit->part, hit->uv1, hit->uv2};
}

void ColliderBox::Members(MemberList& list) {
  Collider::Members(list);
  list("centre", centre_);
  list("size", size_);
}

std::optional<Collider::LocalHit> ColliderBox::HitLocal(const Ray& ray, float /*length*/) const {
  const Vector3 half = glm::abs(size_) * 0.5f;
  const Bounds box{centre_ - half, centre_ + half};
  float distance = 0;
  if (!box.Hit(ray, &distance)) return std::nullopt;
  return LocalHit{distance};
}

void ColliderCapsule::Members(MemberList& list) {
  Collider::Members(list);
  list("centre", centre_);
  list("radius", radius_);
  list("height", height_);
  list("axis", axis_);
}

std::optional<Collider::LocalHit> ColliderCapsule::HitLocal(const Ray& ray, float /*length*/) const {
  const int axis = std::clamp(axis_, 0, 2);
  const float half = std::max(height_ / 2 - radius_, 0.0f);
  const Vector3 start = ray.origin - centre_, &way = ray.direction;
  std::optional<float> nearest;
  const auto take = [&](std::optional<float> part) {
    if (part && (!nearest || *part < *nearest)) nearest = part;
  };
  Vector3 across = start, acrossWay = way;
  across[axis] = acrossWay[axis] = 0;
  const auto side = FirstRoot(glm::dot(acrossWay, acrossWay), glm::dot(across, acrossWay),
                              glm::dot(across, across) - radius_ * radius_);
  if (side && std::abs(start[axis] + way[axis] * *side) <= half) take(side);
  for (const float end : {-half, half}) {
    Vector3 from = start;
    from[axis] -= end;
    take(FirstRoot(glm::dot(way, way), glm::dot(from, way), glm::dot(from, from) - radius_ * radius_));
  }
  if (!nearest) return std::nullopt;
  return LocalHit{*nearest};
}

void ColliderMesh::Members(MemberList& list) {
  Collider::Members(list);
  list("mesh", mesh_);
}

std::optional<Collider::LocalHit> ColliderMesh::HitLocal(const Ray& ray, float length) const {
  // Drops of water look a few centimetres ahead: most meshes are too far away to be searched.
  float distance = 0;
  if (!mesh_ || !mesh_->Bounds().Hit(ray, &distance) || distance > length) return std::nullopt;
  const MeshData& data = mesh_->Data();
  std::optional<LocalHit> nearest;
  for (std::size_t i = 0; i + 2 < data.triangles.size(); i += 3) {
    const std::uint32_t a = data.triangles[i], b = data.triangles[i + 1], c = data.triangles[i + 2];
    const Vector3 toB = data.positions[b] - data.positions[a], toC = data.positions[c] - data.positions[a];
    const Vector3 across = glm::cross(ray.direction, toC);
    const float size = glm::dot(toB, across);
    // Only the visible side counts, as the player touches what he sees.
    if (size <= 0) continue;
    const Vector3 from = ray.origin - data.positions[a];
    const float u = glm::dot(from, across) / size;
    if (u < 0 || u > 1) continue;
    const Vector3 up = glm::cross(from, toB);
    const float v = glm::dot(ray.direction, up) / size, part = glm::dot(toC, up) / size;
    if (v < 0 || u + v > 1 || part < 0 || (nearest && nearest->part <= part)) continue;
    const auto blend = [&](const std::vector<Vector2>& uvs) {
      return uvs.empty() ? Vector2(0) : uvs[a] * (1 - u - v) + uvs[b] * u + uvs[c] * v;
    };
    nearest = LocalHit{part, blend(data.uv1), blend(data.uv2)};
  }
  return nearest;
}

std::optional<RayHit> Rays::Nearest(const Ray& ray, float length, std::uint32_t layers) {
  std::optional<RayHit> nearest;
  for (Collider* collider : colliders) {
    if (!(layers & (1u << collider->Host().Layer()))) continue;
    const auto hit = collider->Hit(ray, nearest ? nearest->distance : length);
    if (hit && (!nearest || hit->distance < nearest->distance)) nearest = hit;
  }
  return nearest;
}

std::vector<RayHit> Rays::All(const Ray& ray, float length, std::uint32_t layers) {
  std::vector<RayHit> hits;
  for (Collider* collider : colliders) {
    if (!(layers & (1u << collider->Host().Layer()))) continue;
    if (const auto hit = collider->Hit(ray, length)) hits.push_back(*hit);
  }
  std::stable_sort(hits.begin(), hits.end(),
                   [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
  return hits;
}

}  // namespace engine
