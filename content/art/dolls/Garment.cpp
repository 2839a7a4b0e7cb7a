#include "content/art/dolls/Garment.h"

#include <fmt/format.h>

namespace art {
namespace {

constexpr int kTexture = 512;

// Way to the nearest of many lines, `every` apart.
float Repeat(float value, float every) {
  return std::abs(value - every * std::round(value / every));
}

Glb::Morph MakeMorph(const Glb::Part& part, const std::function<glm::vec3(const glm::vec3&)>& moved) {
  Glb::Morph morph;
  for (const Glb::Vertex& vertex : part.vertices) {
    morph.positions.push_back(moved(vertex.position * 1000.0f) / 1000.0f - vertex.position);
    morph.normals.emplace_back(0);
  }
  return morph;
}

void AddMirrored(Glb::Part& part, const Weigh& weigh) {
  const std::uint32_t count = static_cast<std::uint32_t>(part.vertices.size());
  const std::size_t corners = part.triangles.size();
  const glm::vec3 mirror(-1, 1, 1);
  for (std::uint32_t i = 0; i < count; ++i) {
    Glb::Vertex vertex = part.vertices[i];
    vertex.position *= mirror, vertex.normal *= mirror;
    weigh(vertex.position * 1000.0f, vertex);
    part.vertices.push_back(vertex);
  }
  for (std::size_t i = 0; i < corners; i += 3) {
    const std::uint32_t a = part.triangles[i], b = part.triangles[i + 1], c = part.triangles[i + 2];
    part.triangles.insert(part.triangles.end(), {count + a, count + c, count + b});
  }
}

struct Item {
  std::string name;
  Colourway colours;
};

void SaveItems(const Package& package, const Body& body, const Garment& garment, const std::string& modelName,
               const std::vector<Item>& items) {
  Atlas atlas(garment.shape, kTexture);
  atlas.Light(garment.field, garment.fold);

  const Shape& cut = atlas.Cut();
  Shape shown = cut, covered = cut;
  if (garment.hidden) {
    shown.triangles.clear(), covered.triangles.clear();
    for (std::size_t i = 0; i < cut.Count(); ++i) {
      const bool under =
          atlas.Sources()[cut.triangles[i * 3]] >= garment.hiddenFrom || garment.hidden(cut.Middle(i));
      std::vector<std::uint32_t>& part = under ? covered.triangles : shown.triangles;
      part.insert(part.end(), &cut.triangles[i * 3], &cut.triangles[i * 3] + 3);
    }
  }
  auto finish = [&](const Shape& shape) {
    Glb::Part part;
    std::vector<std::uint32_t> places(shape.points.size(), ~0u);
    for (const std::uint32_t corner : shape.triangles) {
      if (places[corner] == ~0u) {
        places[corner] = static_cast<std::uint32_t>(part.vertices.size());
        Glb::Vertex vertex;
        vertex.position = shape.points[corner] / 1000.0f;
        vertex.normal = shape.normals[corner];
        vertex.uv1 = atlas.Places()[corner];
        const bool hangs = atlas.Sources()[corner] >= garment.hangsFrom;
        hangs ? body.WeighSkirt(shape.points[corner], vertex) : garment.weigh(shape.points[corner], vertex);
        part.vertices.push_back(vertex);
      }
      part.triangles.push_back(places[corner]);
    }
    if (garment.mirrored) AddMirrored(part, garment.weigh);
    if (garment.moved) part.morphs = {MakeMorph(part, garment.moved)};
    return part;
  };

  const std::string folder =
      fmt::format("characters/{}/{}/", body.Kind() == Doll::Girl ? "girl" : "boy", garment.kind);
  std::vector<Glb::Part> parts = {finish(shown)};
  if (garment.hidden) parts.push_back(finish(covered));
  const std::size_t count = parts.size();
  Model model(body);
  std::vector<std::string> morphs;
  if (garment.moved) morphs = {garment.morph};
  model.Add(garment.renderer, std::move(parts), {}, std::move(morphs));
  package.Save(folder + modelName, model);
  for (const Item& item : items) {
    const std::string path = folder + item.name;
    package.Save(path, atlas.Paint([&](const Atlas::Spot& spot) {
      return garment.paint(spot, item.colours) * spot.Shadow();
    }));
    package.Save(path, Material{.texture = path});
    package.SaveTemplate(path, folder + modelName, model, {std::vector<std::string>(count, path)});
  }
}

}  // namespace

void SaveGarment(const Package& package, const Body& body, const Garment& garment,
                 const std::vector<Colourway>& colourways) {
  std::vector<Item> items;
  for (const Colourway& colours : colourways)
    items.push_back({fmt::format("{}_{:03}", garment.style, items.size() + 1), colours});
  SaveItems(package, body, garment, garment.style, items);
}

void SaveGarment(const Package& package, const Body& body, const Garment& garment, const Colourway& colours) {
  SaveItems(package, body, garment, garment.style + "_model", {{garment.style, colours}});
}

Colour WeaveColour(Weave weave, const Colour& main, const Colour& second, const glm::vec2& at, float soft) {
  Colour colour = main;
  switch (weave) {
    case Weave::Plain:
      break;
    case Weave::Stripes:
      Lay(colour, second, Repeat(at.y, 30) - 6.8f, soft);
      break;
    case Weave::Wide:
      Lay(colour, second, Repeat(at.y, 76) - 19, soft);
      break;
    case Weave::Checks: {
      const float lines = std::clamp(0.5f - (Repeat(at.y, 44) - 10) / (2 * soft), 0.0f, 1.0f) +
                          std::clamp(0.5f - (Repeat(at.x, 44) - 10) / (2 * soft), 0.0f, 1.0f);
      colour = glm::mix(colour, second, 0.5f * lines);
      break;
    }
    case Weave::Dots: {
      const float row = std::round(at.y / 30);
      const float shift = std::fmod(std::abs(row), 2.0f) * 17;
      Lay(colour, second, std::hypot(Repeat(at.x + shift, 34), at.y - row * 30) - 6, soft);
      break;
    }
    case Weave::Denim:
      colour *= 1 + 0.05f * std::sin(at.y * 0.021f + 1) * std::cos(at.x * 0.03f);
      break;
  }
  return colour;
}

float MotifShape(Motif motif, const glm::vec2& at, float radius) {
  switch (motif) {
    case Motif::Star:
      return flat::Star(at, radius);
    case Motif::Heart:
      return flat::Heart(at, radius);
    case Motif::Bolt:
      return flat::Bolt(at, radius);
    case Motif::Flower:
      return flat::Flower(at, radius);
    case Motif::Moon:
      return flat::Moon(at, radius);
    case Motif::None:
      break;
  }
  return 1e9f;
}

}  // namespace art
