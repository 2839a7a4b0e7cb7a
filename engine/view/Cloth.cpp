#include "engine/view/Cloth.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/view/Pose.h"
#include "engine/view/Renderer.h"

namespace engine {
namespace {

// In parts of the loose piece's size: from point to point, how far one holds vertices and other points, and
// how far it may swing.
constexpr float kGrain = 0.1f, kHold = 1.7f * kGrain, kSwing = 0.16f;
// Pull towards the goal where cloth is tight and where it is loose, and what brakes it there.
constexpr float kTight = 1600, kLoose = 110, kBrake = 0.28f;
// The share of the brake that is still air: cloth trails behind whoever walks or spins.
constexpr float kAir = 0.3f;
constexpr float kLongestStep = 1 / 75.0f;
// Whoever jumps so far within a frame was put there.
constexpr float kLeap = 0.8f;

Vector3 Nearest(Vector3 from, Vector3 to, Vector3 point) {
  const Vector3 way = to - from;
  const float length = glm::dot(way, way);
  return length > 0 ? from + way * std::clamp(glm::dot(point - from, way) / length, 0.0f, 1.0f) : from;
}

}  // namespace

void Cloth::SetLimbs(std::vector<Limb> limbs) {
  limbs_ = std::move(limbs);
  room_.clear();
}

void Cloth::OnActivated() {
  isNew_ = true;
}

void Cloth::OnDeactivated() {
  if (const Ref<SkinRenderer> renderer = Host().Get<SkinRenderer>()) renderer->SetSway(nullptr);
}

void Cloth::OnLateFrame() {
  const Ref<SkinRenderer> renderer = Host().Get<SkinRenderer>();
  if (!renderer || !renderer->Mesh()) return;
  if (mesh_ != renderer->Mesh()) Cut(renderer->Mesh());
  if (points_.empty()) return;
  FindGoals(*renderer);
  if (isNew_) {
    isNew_ = false;
    for (Point& point : points_) point.before = point.place = point.goal, point.speed = Vector3(0);
  }
  if (Time::Delta() > 0) Swing(Time::Delta());

  // Cloth that hangs still need not be computed again.
  const auto isStill = [](const Point& point, const Vector3& offset) {
    return glm::distance(point.place - point.goal, offset) < kStill;
  };
  if (!std::ranges::equal(points_, sway_->offsets, isStill)) {
    for (std::size_t i = 0; i < points_.size(); ++i) sway_->offsets[i] = points_[i].place - points_[i].goal;
    ++sway_->version;
  }
  renderer->SetSway(sway_);
}

// ---- The mesh

// Points lie evenly on all that is loose.
void Cloth::Cut(const std::shared_ptr<Mesh>& mesh) {
  mesh_ = mesh;
  points_.clear();
  threads_.clear();
  room_.clear();
  isNew_ = true;
  const MeshData& data = mesh->Data();
  if (data.skin.empty()) return;
  Bounds box;
  for (std::size_t i = 0; i < data.loose.size(); ++i) {
    if (data.loose[i] > 0) box.Add(data.positions[i]);
  }
  if (box.Empty()) return;
  const Vector3 sides = box.Size();
  size_ = std::max({sides.x, sides.y, sides.z});
  const auto distance = [&](std::uint32_t a, std::uint32_t b) {
    return glm::distance(data.positions[a], data.positions[b]);
  };
  for (std::uint32_t i = 0; i < data.loose.size(); ++i) {
    const auto isNear = [&](const Point& point) { return distance(point.vertex, i) < kGrain * size_; };
    if (data.loose[i] > 0 && std::ranges::none_of(points_, isNear)) points_.push_back({i, data.loose[i]});
  }
  for (std::uint32_t a = 0; a < points_.size(); ++a) {
    for (std::uint32_t b = a + 1; b < points_.size(); ++b) {
      if (distance(points_[a].vertex, points_[b].vertex) < kHold * size_) threads_.push_back({a, b});
    }
  }
  HoldVertices();
}

void Cloth::HoldVertices() {
  sway_ = std::make_shared<Sway>();
  sway_->offsets.resize(points_.size());
  const MeshData& data = mesh_->Data();
  for (std::uint32_t i = 0; i < data.loose.size(); ++i) {
    if (data.loose[i] <= 0) continue;
    const std::size_t first = sway_->shares.size();
    float sum = 0;
    for (std::uint32_t k = 0; k < points_.size(); ++k) {
      const float way = glm::distance(data.positions[points_[k].vertex], data.positions[i]) / (kHold * size_);
      if (way >= 1) continue;
      const float share = (1 - way * way) * (1 - way * way);
      sway_->shares.push_back({k, share});
      sum += share;
    }
    // No edge shows where the loose part begins.
    const float part = std::min(data.loose[i] * 5, 1.0f) / sum;
    for (std::size_t k = first; k < sway_->shares.size(); ++k) sway_->shares[k].part *= part;
    sway_->vertices.push_back({i, static_cast<std::uint32_t>(sway_->shares.size())});
  }
}

// ---- Each frame

void Cloth::FindGoals(const SkinRenderer& renderer) {
  const std::vector<Matrix>& bones = renderer.BoneMatrices();
  const MeshData& data = mesh_->Data();
  const float scale = glm::length(Vector3(bones[0][1]));
  reach_ = kSwing * size_ * scale;
  for (Point& point : points_) {
    const Vector4 rest(data.positions[point.vertex], 1);
    point.before = point.goal;
    point.goal = Vector3(0);
    const MeshData::Skin& skin = data.skin[point.vertex];
    for (int i = 0; i < 4; ++i) {
      if (skin.weights[i] > 0) point.goal += skin.weights[i] * Vector3(bones[skin.bones[i]] * rest);
    }
    if (glm::distance(point.before, point.goal) > kLeap * size_ * scale) isNew_ = true;
  }

  bars_.clear();
  for (const Limb& limb : limbs_) {
    if (!limb.bone) continue;
    Vector3 half(0);
    half[limb.axis] = std::max(limb.height / 2 - limb.radius, 0.0f);
    bars_.push_back({limb.bone->ToWorld(limb.centre - half), limb.bone->ToWorld(limb.centre + half),
                     limb.radius * scale});
  }
}

void Cloth::Swing(float time) {
  const int steps = static_cast<int>(std::ceil(time / kLongestStep));
  const float step = time / static_cast<float>(steps);
  for (int i = 1; i <= steps; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(steps);
    for (Point& point : points_) {
      const float pull = kTight * std::pow(kLoose / kTight, point.loose),
                  brake = 2 * kBrake * std::sqrt(pull);
      const Vector3 goal = glm::mix(point.before, point.goal, share);
      const Vector3 carried = (point.goal - point.before) / time * (1 - kAir);
      point.speed += ((goal - point.place) * pull - (point.speed - carried) * brake) * step;
      point.place += point.speed * step;
    }
  }
  for (const Thread& thread : threads_) {
    Point &a = points_[thread.a], &b = points_[thread.b];
    const Vector3 way = b.place - a.place;
    const float length = glm::length(way), wanted = glm::distance(a.goal, b.goal), sum = a.loose + b.loose;
    if (length <= 0) continue;
    const Vector3 pull = way * (0.5f * (length - wanted) / length / sum);
    a.place += pull * a.loose;
    b.place -= pull * b.loose;
  }
  room_.resize(points_.size() * bars_.size());
  for (std::size_t i = 0; i < points_.size(); ++i) {
    Point& point = points_[i];
    const Vector3 away = point.place - point.goal;
    const float most = reach_ * point.loose, length = glm::length(away);
    if (length > most) point.place = point.goal + away * (most / length);
    KeepOut(i);
  }
}

// What has once had room beside a limb keeps it, and what is drawn tight stays tight.
void Cloth::KeepOut(std::size_t index) {
  Point& point = points_[index];
  for (std::size_t i = 0; i < bars_.size(); ++i) {
    const Bar& bar = bars_[i];
    if (bar.radius <= 0) continue;
    const float drawn = glm::distance(point.goal, Nearest(bar.from, bar.to, point.goal));
    float& share = room_[index * bars_.size() + i];
    share = std::max(share, std::min(drawn / bar.radius, 1.0f));
    const float room = share * bar.radius;
    const Vector3 out = point.place - Nearest(bar.from, bar.to, point.place);
    const float length = glm::length(out);
    if (length > 0 && length < room) point.place += out * ((room - length) / length);
  }
}

}  // namespace engine
