#include "content/art/dolls/Prop.h"

#include <fmt/format.h>

namespace art {

Made Make(const Package& package, const Field& surface,
          const std::function<Colour(const Atlas::Spot&)>& paint, const Order& order) {
  Shape shape = Skin(surface, order.box, order.cell);
  Simplify(shape, order.triangles, 5);
  Atlas atlas(shape, order.texture);
  atlas.Light(surface, order.fold);
  Picture texture = atlas.Paint([&](const Atlas::Spot& spot) { return paint(spot) * spot.Shadow(); });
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

std::string Child(std::string_view name, const std::string& path, std::string_view place,
                  std::string_view components) {
  return fmt::format(
      "    {{ \"name\": \"{0}\", \"transform\": {{ {2} }},\n      \"components\": [ {{ \"ModelRenderer\": {{ "
      "\"mesh\": \"{1}_model\", \"materials\": [\"{1}\"] }} }}{3} ] }}",
      name, path, place, components);
}

void SaveTemplate(const Package& package, const std::string& path, const std::string& children,
                  std::string_view components) {
  package.SaveText(path + ".template.json",
                   fmt::format("{{ \"name\": \"{}\",{}\n  \"children\": [\n{} ] }}\n",
                               path.substr(path.rfind('/') + 1), components, children));
}

}  // namespace art
