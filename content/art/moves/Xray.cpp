#include "content/art/moves/Xray.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <string>
#include <vector>

#include "content/art/moves/Limb.h"

namespace art {
namespace {

constexpr int kWidth = 400, kHeight = 520;
constexpr float kUnit = 400;

class Bones {
 public:
  Bones(const Rig& rig, const Pose& pose) : skeleton_(rig.Bones()), joints_(rig.Joints(rig.Take(pose, 0))) {
    AddTrunk();
    for (const std::string side : {"L ", "R "}) {
      AddLong(At(side + "UpperArm"), At(side + "Forearm"), 0.011f);
      AddLong(At(side + "Forearm"), At(side + "Hand"), 0.009f);
      AddLong(At(side + "Thigh"), At(side + "Calf"), 0.015f);
      AddLong(At(side + "Calf"), At(side + "Foot"), 0.013f);
      Add(At(side + "Foot"), At(side + "Toe0"), 0.014f);
      AddHand(side + "Hand");
    }
    const Joint& head = Of("Head");
    skull_ = glm::vec2(head.place + head.turn * glm::vec3(0, 0.155f, 0));
    up_ = glm::normalize(glm::vec2(head.turn * glm::vec3(0, 1, 0)));
  }

  // How far a point is from the nearest bone, below 0 inside.
  float Distance(const glm::vec2& p) const {
    float nearest = Skull(p);
    for (const Limb& bone : bones_) nearest = std::min(nearest, bone.Distance(p));
    return nearest;
  }

 private:
  const Joint& Of(const std::string& name) const {
    return joints_[static_cast<std::size_t>(skeleton_.Find(name))];
  }
  glm::vec2 At(const std::string& name) const { return glm::vec2(Of(name).place); }
  void Add(const glm::vec2& from, const glm::vec2& to, float radius) {
    bones_.push_back({from, to, radius, radius});
  }

  // With two knobs at each end, as everybody draws a bone.
  void AddLong(const glm::vec2& from, const glm::vec2& to, float radius) {
    const glm::vec2 way = (to - from) / std::max(glm::distance(from, to), 0.001f), aside(-way.y, way.x);
    const glm::vec2 low = from + way * radius * 1.6f, high = to - way * radius * 1.6f;
    Add(low, high, radius);
    for (const glm::vec2& end : {low, high})
      for (const float side : {-1.0f, 1.0f})
        Add(end + aside * side * radius, end + aside * side * radius, radius * 1.2f);
  }

  void AddTrunk() {
    const Joint &hips = Of("Pelvis"), &chest = Of("Spine1");
    constexpr int kVertebrae = 9;
    for (int i = 0; i < kVertebrae; ++i) {
      const glm::vec2 place = glm::mix(At("Pelvis"), At("Neck"), (static_cast<float>(i) + 0.5f) / kVertebrae);
      Add(place - glm::vec2(0.010f, 0), place + glm::vec2(0.010f, 0), 0.0095f);
    }
    for (const float side : {-1.0f, 1.0f}) {
      const auto in = [side](const Joint& joint, float x, float y) {
        return glm::vec2(joint.place + joint.turn * glm::vec3(x * side, y, 0));
      };
      for (int i = 0; i < 4; ++i) {
        const float y = 0.082f - 0.031f * static_cast<float>(i), wide = i == 0 ? 0.050f : 0.066f;
        Add(in(chest, 0.014f, y), in(chest, wide, y - 0.008f), 0.0062f);
        Add(in(chest, wide, y - 0.008f), in(chest, wide * 0.86f, y - 0.026f), 0.0062f);
      }
      Add(in(chest, 0.010f, 0.112f), in(chest, 0.082f, 0.100f), 0.008f);
      Add(in(hips, 0.012f, 0.010f), in(hips, 0.062f, 0.034f), 0.017f);
      Add(in(hips, 0.062f, 0.034f), in(hips, 0.046f, -0.020f), 0.015f);
    }
  }

  void AddHand(const std::string& name) {
    const Joint& hand = Of(name);
    const glm::vec3 out = glm::normalize(skeleton_.LocalPosition(skeleton_.Find(name))), front(0, 0, 1);
    for (const float finger : {-0.016f, 0.0f, 0.016f})
      Add(glm::vec2(hand.place),
          glm::vec2(hand.place + hand.turn * (out * 0.055f + (front + glm::vec3(0, 1, 0)) * finger)), 0.006f);
  }

  // Round, with large eyes and a smile: nobody is to be afraid.
  float Skull(const glm::vec2& p) const {
    const glm::vec2 from = p - skull_, q(from.x * up_.y - from.y * up_.x, glm::dot(from, up_)),
                    eye(std::abs(q.x), q.y);
    const float whole = std::min(glm::length(q) - 0.138f, glm::length(q - glm::vec2(0, -0.085f)) - 0.078f);
    const float eyes = glm::length((eye - glm::vec2(0.062f, -0.012f)) / glm::vec2(1, 1.15f)) - 0.036f,
                nose = glm::length(q - glm::vec2(0, -0.062f)) - 0.010f;
    const bool isBelow = q.y < -0.098f && eye.x < 0.047f;
    const float smile = isBelow ? std::abs(glm::length(q - glm::vec2(0, -0.060f)) - 0.060f) - 0.005f : 1.0f;
    return std::max(whole, -std::min({eyes, nose, smile}));
  }

  const Skeleton& skeleton_;
  std::vector<Joint> joints_;
  std::vector<Limb> bones_;
  glm::vec2 skull_, up_;
};

}  // namespace

Picture DrawXray(const Rig& rig, const Pose& pose) {
  const Bones bones(rig, pose);
  Picture picture(kWidth, kHeight);
  for (int y = 0; y < kHeight; ++y) {
    for (int x = 0; x < kWidth; ++x) {
      // A figure's left is on the right of who looks at it.
      const glm::vec2 p =
          glm::vec2(static_cast<float>(x) + 0.5f - kWidth / 2.0f, kHeight - 0.5f - static_cast<float>(y)) /
          kUnit;
      const float distance = bones.Distance(p) * kUnit, cover = std::clamp(0.5f - distance, 0.0f, 1.0f),
                  glow = 0.35f * std::exp(-std::max(distance, 0.0f) / 5);
      picture.At(x, y) = {static_cast<std::uint8_t>(std::lround(glm::mix(150.0f, 244.0f, cover))),
                          static_cast<std::uint8_t>(std::lround(glm::mix(225.0f, 252.0f, cover))), 255,
                          static_cast<std::uint8_t>(std::lround(std::max(cover, glow) * 255))};
    }
  }
  return picture;
}

}  // namespace art
