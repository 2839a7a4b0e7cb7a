// How a thing without bones is made: from a surface, which is a field, and a colour for each place on it.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "content/art/dolls/Atlas.h"
#include "content/art/dolls/Garment.h"

namespace art {

inline float Block(const glm::vec3& p, const glm::vec3& middle, const glm::vec3& half, float round) {
  const glm::vec3 q = glm::abs(p - middle) - half + round;
  return glm::length(glm::max(q, glm::vec3(0))) + std::min(std::max({q.x, q.y, q.z}), 0.0f) - round;
}

// A tin that stands upright.
inline float Tin(const glm::vec3& p, const glm::vec3& middle, float radius, float half, float round) {
  const glm::vec3 q = p - middle;
  const glm::vec2 d(std::hypot(q.x, q.z) - radius + round, std::abs(q.y) - half + round);
  return glm::length(glm::max(d, glm::vec2(0))) + std::min(std::max(d.x, d.y), 0.0f) - round;
}

// A point turned about the z axis.
inline glm::vec3 Roll(const glm::vec3& p, float degrees) {
  const float c = std::cos(glm::radians(degrees)), s = std::sin(glm::radians(degrees));
  return {c * p.x - s * p.y, s * p.x + c * p.y, p.z};
}

struct Order {
  std::string path;
  Box box;
  float cell;
  std::size_t triangles;
  int texture = 320;  // pixels across
  float fold = 22;    // how far shadows reach
};

struct Made {
  Glb::Part part;
  Picture texture;
};

Made Make(const Package& package, const Field& surface,
          const std::function<Colour(const Atlas::Spot&)>& paint, const Order& order);
template <class Prop>
Made Make(const Package& package, const Prop& prop, const Order& order) {
  return Make(
      package, [&](const glm::vec3& p) { return prop(p); },
      [&](const Atlas::Spot& spot) { return prop.Paint(spot); }, order);
}

std::string Child(std::string_view name, const std::string& path, std::string_view place,
                  std::string_view components = "");
void SaveTemplate(const Package& package, const std::string& path, const std::string& children,
                  std::string_view components = "");

// The work of making a thing that stands in a room as it is.
template <class Prop>
std::function<void()> Thing(const Package& package, const std::string& path, const Prop& prop, const Box& box,
                            float cell, std::size_t triangles, int texture = 320, float fold = 22) {
  return [=, &package] {
    Make(package, prop, {path, box, cell, triangles, texture, fold});
    SaveTemplate(package, path, Child("Thing", path, ""));
  };
}

}  // namespace art
