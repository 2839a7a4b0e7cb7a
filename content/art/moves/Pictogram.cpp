#include "content/art/moves/Pictogram.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <string_view>

#include "content/art/moves/Limb.h"

namespace art {
namespace {

std::vector<Limb> Draw(const Rig& rig, const Pose& pose) {
  Stature stature = rig.Take(pose, 0);
  stature.reach[0] = stature.reach[1] = 1;  // the head is small here
  const std::vector<Joint> joints = rig.Joints(stature);
  auto at = [&](const std::string& name) {
    return joints[static_cast<std::size_t>(rig.Bones().Find(name))].place;
  };
  std::vector<Limb> limbs;
  auto add = [&](const glm::vec3& from, const glm::vec3& to, float fromRadius, float toRadius) {
    limbs.push_back({glm::vec2(from), glm::vec2(to), fromRadius, toRadius, (from.z + to.z) / 2});
  };
  add(at("Pelvis"), at("Neck") - glm::vec3(0, 0.07f, 0), 0.085f, 0.088f);
  for (const std::string side : {"L ", "R "}) {
    add(at(side + "UpperArm"), at(side + "Forearm"), 0.040f, 0.036f);
    add(at(side + "Forearm"), at(side + "Hand"), 0.036f, 0.040f);
    add(at(side + "Thigh"), at(side + "Calf"), 0.058f, 0.046f);
    add(at(side + "Calf"), at(side + "Foot"), 0.046f, 0.044f);
    add(at(side + "Foot") - glm::vec3(0, 0.02f, 0), at(side + "Toe0"), 0.046f, 0.046f);
  }
  const glm::vec3 up = glm::normalize(at("Head") - at("Neck"));
  const glm::vec3 head = at("Head") + up * 0.15f;
  limbs.push_back({glm::vec2(head), glm::vec2(head), 0.155f, 0.155f, head.z + 0.1f});
  return limbs;
}

// How well arms and legs can be seen. Those before the body cannot.
float Clearness(const std::vector<Limb>& limbs) {
  float sum = 0;
  for (const Limb& limb : limbs) sum += std::clamp(limbs.front().Distance(limb.to), 0.0f, 0.25f);
  return sum;
}

// How far apart two stances are, limb by limb.
float Difference(const std::vector<Limb>& one, const std::vector<Limb>& other) {
  float sum = 0;
  for (std::size_t i = 0; i < one.size(); ++i) sum += glm::distance(one[i].to, other[i].to);
  return sum;
}

std::vector<Limb> Choose(const Rig& rig, const Motion& motion, const std::vector<std::vector<Limb>>& taken) {
  std::vector<Limb> best;
  float bestWorth = -1;
  for (float beat = 1; beat < motion.Beats(); ++beat) {
    std::vector<Limb> limbs = Draw(rig, motion.At(beat));
    float worth = 3;
    for (const auto& other : taken) {
      if (!other.empty()) worth = std::min(worth, Difference(limbs, other));
    }
    worth += 1.3f * Clearness(limbs);
    if (worth > bestWorth + 0.02f) best = std::move(limbs), bestWorth = worth;
  }
  return best;
}

Picture Paint(std::vector<Limb> limbs) {
  std::stable_sort(limbs.begin(), limbs.end(),
                   [](const Limb& a, const Limb& b) { return a.depth < b.depth; });
  glm::vec2 low(1e9f), high(-1e9f);
  for (const Limb& limb : limbs) {
    for (const auto& [place, radius] : {std::pair(limb.from, limb.fromRadius), {limb.to, limb.toRadius}})
      low = glm::min(low, place - radius), high = glm::max(high, place + radius);
  }
  const float size = std::max(high.x - low.x, high.y - low.y), unit = size / (kPictogram - 12);
  const glm::vec2 middle = (low + high) / 2.0f;
  Picture picture(kPictogram, kPictogram);
  for (int y = 0; y < kPictogram; ++y) {
    for (int x = 0; x < kPictogram; ++x) {
      const glm::vec2 p = middle + (glm::vec2(x, kPictogram - 1 - y) + 0.5f - kPictogram / 2.0f) * unit;
      float cover = 0;
      for (const Limb& limb : limbs) {
        const float distance = limb.Distance(p) / unit;
        // What lies in front stands apart by a narrow gap. Joints grow together.
        const float gap = std::clamp(3.5f - distance, 0.0f, 1.0f);
        const bool isJoint = cover > 0 && std::min(glm::distance(p, limb.from), glm::distance(p, limb.to)) <
                                              std::max(limb.fromRadius, limb.toRadius) + 3.5f * unit;
        if (!isJoint) cover *= 1 - gap;
        cover = std::max(cover, std::clamp(0.5f - distance, 0.0f, 1.0f));
      }
      picture.At(x, y) = {255, 255, 255, static_cast<std::uint8_t>(std::lround(cover * 255))};
    }
  }
  return picture;
}

}  // namespace

std::vector<Picture> DrawPictograms(const Rig& rig, const std::vector<Motion>& motions) {
  std::vector<std::vector<Limb>> stances(motions.size());
  // The first are seen most: they choose last, when they know all others.
  for (std::size_t i = motions.size(); i-- > 0;) stances[i] = Choose(rig, motions[i], stances);
  std::vector<Picture> pictures;
  for (auto& stance : stances) pictures.push_back(Paint(std::move(stance)));
  return pictures;
}

}  // namespace art
