// Solid shapes as distance fields: a function gives for each point its way to the surface, negative inside.
// Shapes melt into one another, grow and are cut by plain arithmetic, so that a garment is the body's own
// field, larger. Lengths are thousandths of a unit.
#pragma once

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <vector>

namespace art {

using Field = std::function<float(const glm::vec3&)>;

// 0 below `low`, 1 above `high`, smooth between.
inline float Ramp(float low, float high, float value) {
  const float t = std::clamp((value - low) / (high - low), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}

// Both shapes; the crease between them is filled over a width of k.
inline float Join(float a, float b, float k) {
  const float near = std::max(k - std::abs(a - b), 0.0f);
  return std::min(a, b) - near * near / (4 * k);
}

// What both shapes share; the edge between them is rounded over a width of k.
inline float Meet(float a, float b, float k) {
  return -Join(-a, -b, k);
}

inline float Ball(const glm::vec3& p, const glm::vec3& centre, float radius) {
  return glm::length(p - centre) - radius;
}

inline float Egg(const glm::vec3& p, const glm::vec3& centre, const glm::vec3& radii) {
  const glm::vec3 scaled = (p - centre) / radii;
  const float size = glm::length(scaled);
  const float slope = glm::length(scaled / radii);
  return slope > 1e-9f ? size * (size - 1) / slope : -std::min({radii.x, radii.y, radii.z});
}

// A ball that rolls from one point to another and changes its size on the way.
inline float Cone(const glm::vec3& p, const glm::vec3& from, const glm::vec3& to, float fromRadius,
                  float toRadius) {
  const glm::vec3 way = to - from;
  const float length2 = glm::dot(way, way), shrink = fromRadius - toRadius;
  const float flank2 = length2 - shrink * shrink;
  if (flank2 <= 0) return std::min(Ball(p, from, fromRadius), Ball(p, to, toRadius));
  const glm::vec3 arm = p - from;
  const float along = glm::dot(arm, way), beyond = along - length2;
  const glm::vec3 side = arm * length2 - way * along;
  const float x2 = glm::dot(side, side), y2 = along * along * length2, z2 = beyond * beyond * length2;
  const float k = (shrink > 0 ? 1.0f : shrink < 0 ? -1.0f : 0.0f) * shrink * shrink * x2;
  if ((beyond > 0 ? 1.0f : -1.0f) * flank2 * z2 > k) return std::sqrt(x2 + z2) / length2 - toRadius;
  if ((along > 0 ? 1.0f : -1.0f) * flank2 * y2 < k) return std::sqrt(x2 + y2) / length2 - fromRadius;
  return (std::sqrt(x2 * flank2 / length2) + along * shrink) / length2 - fromRadius;
}

// A ring round the y axis of its own space, thicker or thinner in height.
inline float Ring(const glm::vec3& p, const glm::vec2& radii, float thickness) {
  const float scale = std::min(radii.x, radii.y);
  const float round = Egg({p.x, 0, p.z}, {0, 0, 0}, {radii.x, scale, radii.y});
  return std::hypot(round, p.y) - thickness;
}

// A space turned about the x axis: what is measured there has its front raised by that angle.
inline glm::vec3 Tilt(const glm::vec3& p, float degrees) {
  const float c = std::cos(glm::radians(degrees)), s = std::sin(glm::radians(degrees));
  return {p.x, c * p.y - s * p.z, s * p.y + c * p.z};
}

// The same point on the left side.
inline glm::vec3 Left(const glm::vec3& p) {
  return {std::abs(p.x), p.y, p.z};
}

}  // namespace art
