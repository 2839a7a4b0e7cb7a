// How a thing without bones is made: from a surface, which is a field, and a colour for each place on it.
#pragma once

#include <fmt/format.h>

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

template <class Prop>
Made Make(const Package& package, const Prop& prop, const Order& order) {
  const Field field = [&](const glm::vec3& p) { return prop(p); };
  Shape shape = Skin(field, order.box, order.cell);
  Simplify(shape, order.triangles, 2.5f);
  Atlas atlas(shape, order.texture);
  atlas.Light(field, order.fold);
  Picture texture = atlas.Paint([&](const Atlas::Spot& spot) { return prop.Paint(spot) * spot.Shadow(); });
  Glb::Part part;
  const Shape& cut = atlas.Cut();
  part.triangles = cut.triangles;
  for (std::size_t i = 0; i < cut.points.size(); ++i)
    part.vertices.push_back(
        {.position = cut.points[i] / 1000.0f, .normal = cut.normals[i], .uv1 = atlas.Places()[i]});
  package.Save(order.path, texture);
  package.Save(order.path, Material{.shader = "Surface", .colour = glm::vec4(1), .texture = order.path});
  package.SaveMesh(order.path + "_model", part);
  return {std::move(part), std::move(texture)};
}

inline std::string Child(std::string_view name, const std::string& path, std::string_view place,
                         std::string_view components = "") {
  return fmt::format(
      "    {{ \"name\": \"{0}\", \"transform\": {{ {2} }},\n      \"components\": [ {{ \"ModelRenderer\": {{ "
      "\"mesh\": \"{1}_model\", \"materials\": [\"{1}\"] }} }}{3} ] }}",
      name, path, place, components);
}

inline void SaveTemplate(const Package& package, const std::string& path, const std::string& children,
                         std::string_view components = "") {
  package.SaveText(path + ".template.json",
                   fmt::format("{{ \"name\": \"{}\",{}\n  \"children\": [\n{} ] }}\n",
                               path.substr(path.rfind('/') + 1), components, children));
}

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
