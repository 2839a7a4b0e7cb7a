/*
 * Turns the description of a garment into a model, textures, icons, materials and templates, and
 * supplies the patterns and motifs to paint with. Both forms of SaveGarment name their items and
 * pass them to SaveItems, which builds the geometry once and then paints it again for each set of
 * colours. The worn parts go into the model, while a copy with hanging sleeves is used for the
 * icons. WeaveColour and MotifShape stand apart from this: they depend only on a place and their
 * arguments, and keep no state.
 */
#include "content/art/dolls/Garment.h"

#include <fmt/format.h>

#include <set>
#include <string_view>

#include "content/art/dolls/Cards.h"
#include "content/art/dolls/Cover.h"

namespace art {
namespace {

// Way to the nearest of many lines, `every` apart.
float Repeat(float value, float every) {
  return std::abs(value - every * std::round(value / every));
}

// `moved` works in thousandths and the vertices in whole units, hence the factors. A morph stores
// the way from the old position, not the new one. The zero normals leave the shading alone but
// keep one entry for each vertex.
Glb::Morph MakeMorph(const Glb::Part& part, const std::function<glm::vec3(const glm::vec3&)>& moved) {
  Glb::Morph morph;
  for (const Glb::Vertex& vertex : part.vertices) {
    morph.positions.push_back(moved(vertex.position * 1000.0f) / 1000.0f - vertex.position);
    morph.normals.emplace_back(0);
  }
  return morph;
}

// Appends the other side of a pair, with the same places in the texture. The weights are asked for
// again at the mirrored position, since the other side may follow other bones.
void AddMirrored(Glb::Part& part, const Weigh& weigh) {
  // Both counts are taken before anything is added, so that the loops see only the first side.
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
    // The last two corners change places because mirroring reverses the winding; otherwise the new
    // side would face inwards.
    part.triangles.insert(part.triangles.end(), {count + a, count + c, count + b});
  }
}

// How a thing lies in its picture: sleeves hang, and a pair stands close together.
std::vector<Glb::Part> LayOut(const Body& body, const Garment& garment, std::vector<Glb::Part> parts) {
  constexpr float kGap = 0.016f;
  parts = HangArms(body, std::move(parts));
  if (garment.packed) {
    for (Glb::Part& part : parts)
      for (Glb::Vertex& vertex : part.vertices)
        vertex.position = garment.packed(vertex.position * 1000.0f) / 1000.0f;
  }
  if (!garment.mirrored) return parts;
  // The vertex nearest the middle decides how far both sides move. If it is 0.05 away, each side
  // moves by 0.042 and ends 0.008 from the middle, which leaves the gap of 0.016.
  float inner = 1;
  for (const Glb::Part& part : parts)
    for (const Glb::Vertex& vertex : part.vertices) inner = std::min(inner, std::abs(vertex.position.x));
  for (Glb::Part& part : parts)
    for (Glb::Vertex& vertex : part.vertices)
      vertex.position.x -= std::copysign(inner - kGap / 2, vertex.position.x);
  return parts;
}

// The name is used for the texture, material, template and icon, so it must differ between items.
struct ColouredItem {
  std::string name;
  Colourway colours;
};

// What can be seen of somebody whose head and shoulders are drawn.
const std::set<std::string_view> kInPortraits = {"top", "beards", "moustache"};

// Everything up to the saved model is independent of the colours; with no items the model alone is
// saved.
void SaveItems(const Package& package, const Body& body, const Garment& garment,
               const std::vector<ColouredItem>& items) {
  Atlas atlas(garment.shape, garment.texture);
  atlas.Light(garment.field, garment.fold);

  const Shape& cut = atlas.Cut();
  // Both copies keep all points of the cut and differ only in their triangles. Corner numbers
  // therefore still fit the atlas's lists of places and sources.
  Shape shown = cut, covered = cut;
  if (garment.hidden) {
    shown.triangles.clear(), covered.triangles.clear();
    for (std::size_t i = 0; i < cut.Count(); ++i) {
      const std::uint32_t* corner = &cut.triangles[i * 3];
      // The first corner speaks for the whole triangle when asking for its piece, but `hidden`
      // sees all three points.
      const bool under =
          garment.hiddenPiece.Has(atlas.Sources()[corner[0]]) ||
          garment.hidden({cut.points[corner[0]], cut.points[corner[1]], cut.points[corner[2]]});
      std::vector<std::uint32_t>& part = under ? covered.triangles : shown.triangles;
      part.insert(part.end(), corner, corner + 3);
    }
  }
  auto finish = [&](const Shape& shape) {
    Glb::Part part;
    // Maps a point of the shape to its vertex in the part, with ~0u for one not met yet. Corners
    // 7, 9, 7 become 0, 1, 0, and points that no triangle here uses are left out.
    std::vector<std::uint32_t> places(shape.points.size(), ~0u);
    for (const std::uint32_t corner : shape.triangles) {
      if (places[corner] == ~0u) {
        places[corner] = static_cast<std::uint32_t>(part.vertices.size());
        Glb::Vertex vertex;
        vertex.position = shape.points[corner] / 1000.0f;
        vertex.normal = shape.normals[corner];
        vertex.uv1 = atlas.Places()[corner];
        const bool isOther = garment.otherPiece.Has(atlas.Sources()[corner]);
        (isOther ? garment.weighOther : garment.weigh)(shape.points[corner], vertex);
        part.vertices.push_back(vertex);
      }
      part.triangles.push_back(places[corner]);
    }
    // Mirroring comes before the morph, which needs an entry for the added vertices too.
    if (garment.mirrored) AddMirrored(part, garment.weigh);
    if (garment.moved) part.morphs = {MakeMorph(part, garment.moved)};
    return part;
  };

  // What shows comes first and what is hidden second; the later steps and the template's list of
  // materials follow this order.
  std::vector<Glb::Part> parts = {finish(shown)};
  if (garment.hidden) parts.push_back(finish(covered));
  const std::size_t count = parts.size();
  Lighten(body, parts, garment.lighter);
  // The first part is measured alone and the second together with the first.
  for (std::size_t i = 0; i < count; ++i)
    parts[i].covers = FindCovered(body, package.BareOf(body.Kind()), std::span(parts).first(i + 1));
  Model model(body);
  // The name must be present exactly when `finish` gave the parts a morph.
  std::vector<std::string> morphs;
  if (garment.moved) morphs = {garment.morph};
  model.Add(garment.renderer, parts, {}, std::move(morphs));
  model.DropIdleBones();
  // One model serves all items, so its name comes from the style and not from an item.
  const std::string modelPath = RolePath(body.Kind(), garment.style + "_model");
  package.Save(modelPath, model);
  // The worn copy is made first, before the parts are moved into LayOut and bent for the icon.
  const std::vector<Glb::Part> worn = parts, laidOut = LayOut(body, garment, std::move(parts));
  for (const ColouredItem& item : items) {
    const std::string path = RolePath(body.Kind(), item.name);
    const Picture texture = atlas.Paint(
        [&](const Atlas::Spot& spot) { return garment.paint(spot, item.colours) * spot.Shadow(); });
    package.Save(path, texture);
    if (kInPortraits.contains(garment.renderer) || IsOnCard(item.name))
      package.Shown().Keep(item.name, worn, texture);
    package.Save("role/icon/" + item.name, DrawThumbnail(laidOut, texture, garment.view), Colours::All);
    Material material{.texture = path};
    // The shine is a second picture with the same layout, painted from one number for each spot
    // and without the shadow.
    if (garment.shine) {
      material.layer1 = path + "_shine";
      package.Save(
          material.layer1,
          HairShine(atlas.Paint([&](const Atlas::Spot& spot) { return Colour(garment.shine(spot)); })));
    }
    package.Save(path, material);
    package.SaveTemplate(path, modelPath, model, {std::vector<std::string>(count, path)});
  }
}

}  // namespace

// Turns the arms down by up to 36 degrees about the shoulders, each vertex by its share of weight
// on arm bones. With half its weight there it turns by 18 degrees, so the cloth bends gradually at
// the shoulder.
std::vector<Glb::Part> HangArms(const Body& body, std::vector<Glb::Part> parts) {
  std::vector<bool> isArm;
  for (const Bone& bone : body.Bones().bones) {
    // An arm is the upper arm and everything that hangs from it. A parent must stand before its
    // children in the list, as its answer is looked up here.
    const bool above = bone.parent >= 0 && isArm[static_cast<std::size_t>(bone.parent)];
    isArm.push_back(above || bone.name.ends_with("UpperArm"));
  }
  const glm::vec3 shoulder = body.shoulder / 1000.0f;
  for (Glb::Part& part : parts) {
    for (Glb::Vertex& vertex : part.vertices) {
      float share = 0, all = 0;
      for (int i = 0; i < 4; ++i) {
        all += vertex.weights[i];
        if (isArm[vertex.joints[i]]) share += vertex.weights[i];
      }
      // Leaves the trunk untouched, and also keeps a vertex without any weights from a division by
      // zero.
      if (share == 0) continue;
      // The turn has opposite signs on the two sides, so that both arms go down.
      const float side = vertex.position.x > 0 ? 1.0f : -1.0f;
      const glm::quat turn = glm::angleAxis(glm::radians(-side * 36 * share / all), glm::vec3(0, 0, 1));
      const glm::vec3 joint(side * shoulder.x, shoulder.y, shoulder.z);
      vertex.position = joint + turn * (vertex.position - joint);
      vertex.normal = turn * vertex.normal;
    }
  }
  return parts;
}

void SaveGarment(const Package& package, const Body& body, const Garment& garment,
                 const std::vector<Colourway>& colourways) {
  // Items are numbered from 001 in the order of the colourways, so inserting one in the middle
  // renames those after it.
  std::vector<ColouredItem> items;
  for (const Colourway& colours : colourways)
    items.push_back({fmt::format("{}_{:03}", garment.style, items.size() + 1), colours});
  SaveItems(package, body, garment, items);
}

// A single item bears the style's name without a number.
void SaveGarment(const Package& package, const Body& body, const Garment& garment, const Colourway& colours) {
  SaveItems(package, body, garment, {{garment.style, colours}});
}

// The way from a place to the dot next to it in the nearest row. Rows are 30 apart, dots 34, and
// odd rows are shifted by 17. From (10, 28) the row is 1 and the result (7, 2), for the dot at
// (17, 30).
glm::vec2 ToDot(const glm::vec2& at) {
  const float row = std::round(at.y / 30), shifted = at.x + std::fmod(std::abs(row), 2.0f) * 17;
  return {34 * std::round(shifted / 34) - shifted, row * 30 - at.y};
}

namespace {

// Small discs in rows, each tilted in a way of its own: some catch the light, and a few flash.
Colour SequinColour(const Colour& main, const Colour& second, const glm::vec2& at, float soft) {
  constexpr float kStep = 13;
  // Odd rows are shifted by half a step; the absolute value makes this hold below zero as well.
  const float row = std::round(at.y / kStep), shift = std::fmod(std::abs(row), 2.0f) * 0.5f;
  const float place = std::round(at.x / kStep - shift);
  const glm::vec2 way = at - glm::vec2(place + shift, row) * kStep;
  // A scrambled number from 0 to 1 that depends only on the disc's row and place, so a disc looks
  // the same at each of its pixels and in each picture. Above 0.86, roughly one in seven, it takes
  // the second colour.
  const float chance = std::abs(std::fmod(std::sin(row * 12.9898f + place * 78.233f) * 43758.547f, 1.0f));
  const Colour own = chance > 0.86f ? second : main;
  const float light = std::fmod(chance * 7, 1.0f);
  // The darker ground stays visible between discs, which are 12.4 wide at a step of 13.
  Colour colour = own * 0.62f;
  Lay(colour, own * glm::mix(0.82f, 1.06f, light), glm::length(way) - 6.2f, soft);
  // A glint off the centre that grows with the light: at 0.5 its radius is 2.1 and it is 65
  // percent white, at 0 it vanishes.
  Lay(colour, glm::mix(own, Colour(1), 0.35f + 0.6f * light),
      glm::distance(way, {-1.5f, 1.8f}) - 4.2f * light, soft);
  return colour;
}

// Large soft patches of three colours that belong together.
Colour PatchColour(const Colour& main, const Colour& second, const glm::vec2& at, float soft) {
  // Two waves, each bent by the other direction, add up to a value between -2 and 2. Another
  // `turn` shifts them, so that the two colours get patches of their own.
  auto patch = [&](float turn) {
    const float x = at.x * 0.043f + turn, y = at.y * 0.055f - turn;
    return std::sin(x + 1.4f * std::sin(y * 0.8f)) + std::sin(1.2f * y + 1.3f * std::sin(x * 0.9f + 2));
  };
  constexpr float kSlope = 0.1f;  // of the waves, so that edges stay clean
  Colour colour = main;
  // Lay needs a length that is negative inside, so the wave's value is turned round and divided by
  // its slope. The second colour is laid last and covers this middle tone where they overlap.
  Lay(colour, glm::mix(main, second, 0.5f) * 0.82f, (0.45f - patch(2.1f)) / kSlope, soft);
  Lay(colour, second, (0.6f - patch(0)) / kSlope, soft);
  return colour;
}

// Tongues of different heights that lean to and fro, brighter inside.
Colour FlameColour(const Colour& main, const Colour& second, const glm::vec2& at, float soft) {
  constexpr float kEvery = 50, kSlope = 4.5f;
  // The sine bends the columns sideways as they rise, and the nearest whole number is the tongue's
  // index.
  const float x = (at.x + 9 * std::sin(at.y / 21)) / kEvery, tongue = std::round(x);
  const float high = 112 + 36 * std::sin(tongue * 2.4f);
  // The bracket goes from 1 in a tongue's middle to 0 between two. Tongue 0 is thus 138 high at
  // its middle, about 73 halfway to its side and 26 at the side.
  const float height = 26 + high * std::pow(1 - 2 * std::abs(x - tongue), 1.25f);
  Colour colour = main;
  Lay(colour, second, (at.y - height) / kSlope, soft);
  // The bright core reaches to 0.6 of the height less 8, about 75 in the middle of tongue 0. The
  // limit of 1 keeps the lightened colour in range.
  Lay(colour, glm::min(second + Colour(0.06f, 0.27f, 0.08f), Colour(1)), (at.y - 0.6f * height + 8) / kSlope,
      soft);
  return colour;
}

}  // namespace

// Numbers taken off a distance are half widths: Stripes are 13.6 wide and repeat every 30. `soft`
// must be above zero, since Checks divides by it.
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
    case Weave::Upright:
      Lay(colour, second, Repeat(at.x, 33) - 8, soft);
      break;
    case Weave::Checks: {
      // Each direction adds up to 1, so a single band is half the second colour and a crossing is
      // all of it, as in woven cloth.
      const float lines = std::clamp(0.5f - (Repeat(at.y, 44) - 10) / (2 * soft), 0.0f, 1.0f) +
                          std::clamp(0.5f - (Repeat(at.x, 44) - 10) / (2 * soft), 0.0f, 1.0f);
      colour = glm::mix(colour, second, 0.5f * lines);
      break;
    }
    case Weave::Dots: {
      Lay(colour, second, glm::length(ToDot(at)) - 6, soft);
      break;
    }
    case Weave::Sequins:
      colour = SequinColour(main, second, at, soft);
      break;
    case Weave::Patches:
      colour = PatchColour(main, second, at, soft);
      break;
    case Weave::Flames:
      colour = FlameColour(main, second, at, soft);
      break;
    case Weave::Stars: {
      constexpr float kScale = 0.6f;
      Lay(colour, second, flat::Star(-ToDot(at * kScale) / kScale, 15), soft);
      break;
    }
    case Weave::Zigzag:
      // The height rises and falls by up to 19.8 along x, which bends straight stripes into a
      // zigzag.
      Lay(colour, second, Repeat(at.y + 0.9f * Repeat(at.x, 44), 62) - 11, soft);
      break;
    case Weave::Denim:
      // Only the brightness changes, by at most 5 percent; the second colour is not used.
      colour *= 1 + 0.05f * std::sin(at.y * 0.021f + 1) * std::cos(at.x * 0.03f);
      break;
  }
  return colour;
}

// Gives a distance, negative inside, as Lay expects. Motifs drawn here are designed for a radius
// of 1; the place is divided by the radius and the result multiplied by it, so edges keep their
// softness at any size.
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
    case Motif::Whistle: {
      const glm::vec2 p = at / radius;
      const float mouth = flat::Box(p - glm::vec2(0.35f, 0.36f), {0.7f, 0.24f}, 0.06f);
      return radius * std::min(flat::Oval(p + glm::vec2(0.25f, 0.1f), {0.7f, 0.7f}), mouth);
    }
    case Motif::Seven: {
      static const std::vector<glm::vec2> kCorners = {{-0.58f, 0.9f}, {0.6f, 0.9f},    {0.6f, 0.52f},
                                                      {0.06f, -0.9f}, {-0.42f, -0.9f}, {0.1f, 0.46f},
                                                      {-0.58f, 0.46f}};
      // Taking off 0.05 grows the outline a little and rounds its corners.
      return radius * (flat::Polygon(at / radius, kCorners) - 0.05f);
    }
    case Motif::Rocket: {
      const glm::vec2 p = at / radius;
      static const std::vector<glm::vec2> kFins = {{-0.66f, -0.66f}, {-0.2f, 0.14f}, {0.2f, 0.14f},
                                                   {0.66f, -0.66f},  {0.26f, -0.5f}, {-0.26f, -0.5f}};
      const float hull =
          std::min(flat::Oval(p - glm::vec2(0, 0.2f), {0.34f, 0.8f}), flat::Polygon(p, kFins) - 0.04f);
      const float fire = flat::Oval(p + glm::vec2(0, 0.84f), {0.13f, 0.22f});
      // The greater value cuts a round window of radius 0.17 out of the hull, and the smaller one
      // then adds the fire.
      return radius * std::min(std::max(hull, 0.17f - glm::distance(p, {0, 0.36f})), fire);
    }
    case Motif::Gamepad: {
      // `q` folds both halves together, so one line makes both grips. The holes use `p`, as the
      // cross is on the left and the buttons are on the right.
      const glm::vec2 p = at / radius, q(std::abs(p.x), p.y);
      const float grip = flat::Line(q, {0.6f, 0.1f}, {0.8f, -0.42f}) - 0.27f;
      const glm::vec2 cross = glm::abs(p - glm::vec2(-0.46f, 0.1f));
      // The cross has arms 0.14 wide and is 0.4 across: (0.15, 0.03) from its centre lies inside,
      // (0.15, 0.15) outside. The minus below turns these holes into cuts.
      const float holes =
          std::min({std::max(std::min(cross.x, cross.y) - 0.07f, std::max(cross.x, cross.y) - 0.2f),
                    glm::distance(p, {0.34f, 0.02f}) - 0.1f, glm::distance(p, {0.58f, 0.2f}) - 0.1f});
      return radius *
             std::max(std::min(flat::Box(p - glm::vec2(0, 0.1f), {0.7f, 0.36f}, 0.2f), grip), -holes);
    }
    case Motif::None:
      break;
  }
  // So far outside that no motif appears, whatever the place.
  return 1e9f;
}

}  // namespace art
