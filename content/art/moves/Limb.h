// What flat figures are drawn from.
#pragma once

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>

namespace art {

// Two balls and all that lies between them, in units, seen from the front.
struct Limb {
  glm::vec2 from, to;
  float fromRadius, toRadius, depth = 0;

  float Distance(const glm::vec2& p) const {
    const glm::vec2 way = to - from;
    const float length = std::max(glm::dot(way, way), 1e-8f);
    const float share = std::clamp(glm::dot(p - from, way) / length, 0.0f, 1.0f);
    return glm::distance(p, from + way * share) - glm::mix(fromRadius, toRadius, share);
  }
};

}  // namespace art
