#include "content/art/dolls/Face.h"

#include <array>
#include <glm/gtc/constants.hpp>

#include "content/art/dolls/Paint.h"

namespace art {
namespace {

constexpr std::size_t kHeadTriangles = 2000;
constexpr int kHeadTexture = 512;  // spa, clinic and salon paint on it

// Where the face lies in its texture. Treatments and makeup touch fixed points there, so it never moves. Seen
// from the front the face is a plain picture; what lies beyond 60 degrees is squeezed into a ring around it.
struct FaceMap {
  float middle, across, line, level, above,
      below;  // level: the height that lies on the line, from the head's centre

  glm::vec2 Place(const glm::vec2& p) const {  // in units
    const float up = p.y - level;
    return {middle + across * p.x, 1 - (line + (up > 0 ? above : below) * up)};
  }
  glm::vec2 Point(const glm::vec2& uv) const {
    const float up = 1 - uv.y - line;
    return {(uv.x - middle) / across, level + up / (up > 0 ? above : below)};
  }
};

constexpr FaceMap kGirlMap = {0.555f, 2.58f, 0.385f, -0.057f, 1.92f, 2.60f},
                  kBoyMap = {0.452f, 2.0f, 0.623f, -0.059f, 1.30f, 2.20f},
                  kBothMap = {0.5f, 2.5f, 0.5f, -0.03f, 2.5f, 2.5f};

const FaceMap& MapOf(Doll doll) {
  return doll == Doll::Girl ? kGirlMap : kBoyMap;
}

glm::vec2 Unroll(const glm::vec3& fromCentre) {
  const glm::vec3 q = fromCentre / 1000.0f;
  const float radius = glm::length(q), flat = std::hypot(q.x, q.y);
  const float beyond = std::atan2(flat, q.z) - glm::pi<float>() / 3;
  if (beyond <= 0 || flat < 1e-6f) return {q.x, q.y};
  constexpr float kRing = 0.22f;
  const float squeezed = radius * (0.8660254f + kRing * (1 - std::exp(-0.5f * beyond / kRing)));
  return glm::vec2(q.x, q.y) * (squeezed / flat);
}

// One of the crew's faces: how much wider and taller the eyes are, how much wider and longer the jaw.
struct CrewFace {
  float eyeWide, eyeTall, eyeUp, jawWide, jawLong;
};
constexpr std::array<CrewFace, 6> kCrewFaces = {{{-0.08f, -0.10f, 0, 0.09f, -0.02f},
                                                 {0.04f, 0.06f, 2, -0.17f, 0.05f},
                                                 {-0.12f, -0.04f, 3, 0.02f, 0.09f},
                                                 {0.12f, 0.18f, -1, -0.06f, -0.05f},
                                                 {0.02f, -0.22f, 0, -0.02f, 0.00f},
                                                 {-0.16f, 0.02f, -2, -0.12f, -0.06f}}};

// Bends the space around eyes and jaw, so that skin and patches move alike.
glm::vec3 Bend(const Body& body, const CrewFace& face, const glm::vec3& p) {
  const glm::vec3 eye = body.Joint("L Eye");
  const glm::vec3 fromEye = Left(p) - eye;
  const float near = p.z > body.headCentre.z ? Ramp(92, 34, std::hypot(fromEye.x, fromEye.y)) : 0;
  const float side = p.x >= 0 ? 1.0f : -1.0f;
  glm::vec3 moved =
      p + near * glm::vec3(side * fromEye.x * face.eyeWide, fromEye.y * face.eyeTall + face.eyeUp, 0);
  const glm::vec3 fromHead = p - body.headCentre;
  const float jaw = Ramp(-20, -95, fromHead.y) * Ramp(-70, 10, fromHead.z);
  moved.x += fromHead.x * face.jawWide * jaw;
  moved.y += (fromHead.y + 40) * face.jawLong * jaw;
  return moved;
}

// The part of a texture that a patch shows, in lengths of the face, from the texture's middle.
struct Cell {
  glm::vec2 low, high;
  glm::vec2 Middle() const { return (low + high) / 2.0f; }
};

constexpr float kEyeAcross = 116, kBrowAcross = 100, kLashAcross = 232;
constexpr Cell kWhole = {{-58, -58}, {58, 58}}, kBrowCell = {{-50, -25}, {50, 25}};
constexpr Cell kLash = {{-116, 0}, {0, 116}}, kClosed = {{0, 36}, {116, 116}};
constexpr Cell kLaugh = {{-116, -70}, {-26, -4}}, kOh = {{-24, -62}, {24, -4}},
               kSmile = {{26, -44}, {116, -4}};

struct Patch {
  const char* bone;
  Cell cell;
  float across;  // of the whole texture
  float height;  // above the skin
  glm::ivec2 grid;
  glm::vec2 shift;  // from the bone
};

// At the back of the head the ring around the face closes. A triangle across that point would show the whole
// face.
void MendPole(Glb::Part& part) {
  for (std::size_t i = 0; i < part.triangles.size(); i += 3) {
    std::uint32_t* corner = &part.triangles[i];
    const glm::vec2 place = part.vertices[corner[0]].uv1;
    if (glm::distance(place, part.vertices[corner[1]].uv1) < 0.25f &&
        glm::distance(place, part.vertices[corner[2]].uv1) < 0.25f)
      continue;
    for (int k = 1; k < 3; ++k) {
      Glb::Vertex vertex = part.vertices[corner[k]];
      vertex.uv1 = place;
      corner[k] = static_cast<std::uint32_t>(part.vertices.size());
      part.vertices.push_back(vertex);
    }
  }
}

float HeadSide(const Body& body, const glm::vec3& from, const glm::vec3& way, float height) {
  float t = 0;
  for (int i = 0; i < 40; ++i) {
    const float gap = body.Head(from + way * t) - height;
    if (std::abs(gap) < 0.01f) break;
    t += gap * 0.9f;
  }
  return t;
}

Glb::Part MakePatch(const Body& body, const Patch& patch, bool right) {
  const glm::vec3 mirror(right ? -1 : 1, 1, 1);
  const std::string bone = std::string(patch.bone).starts_with("Mouth")
                               ? patch.bone
                               : std::string(right ? "R " : "L ") + patch.bone;
  const Field head = [&](const glm::vec3& p) { return body.Head(p); };

  glm::vec3 centre = body.Joint(bone) * mirror + glm::vec3(patch.shift, 60);
  centre.z -= HeadSide(body, centre, {0, 0, -1}, 0);
  // The patch lies across the skin, turned half way from the front towards the skin's own direction.
  const glm::vec3 out = glm::normalize(glm::normalize(Slope(head, centre, 6)) + glm::vec3(0, 0, 0.9f));
  const glm::vec3 across = glm::normalize(glm::cross(glm::vec3(0, 1, 0), out)), up = glm::cross(out, across);

  Glb::Part part;
  const glm::vec2 size = patch.cell.high - patch.cell.low;
  for (int y = 0; y <= patch.grid.y; ++y) {
    for (int x = 0; x <= patch.grid.x; ++x) {
      const glm::vec2 share = glm::vec2(x, y) / glm::vec2(patch.grid);
      const glm::vec2 local = (share - 0.5f) * size;
      const glm::vec3 above = centre + across * local.x + up * local.y + out * 30.0f;
      const glm::vec3 point = above - out * HeadSide(body, above, -out, patch.height);
      Glb::Vertex vertex;
      vertex.position = point * mirror / 1000.0f;
      vertex.normal = glm::normalize(Slope(head, point)) * mirror;
      // Lights lie on the same side of both eyes, all else is mirrored.
      const bool turned = right && std::string_view(patch.bone) == "Eye";
      const glm::vec2 place = patch.cell.Middle() + local * glm::vec2(turned ? -1 : 1, 1);
      vertex.uv1 = glm::vec2(0.5f + place.x / patch.across, 0.5f - place.y / patch.across);
      if (patch.across == kBrowAcross) vertex.uv1.y = 0.5f - place.y / (patch.across / 2);
      vertex.uv2 = vertex.uv1;
      body.Fix(bone, vertex);
      part.vertices.push_back(vertex);
    }
  }
  const std::uint32_t row = static_cast<std::uint32_t>(patch.grid.x) + 1;
  for (int y = 0; y < patch.grid.y; ++y) {
    for (int x = 0; x < patch.grid.x; ++x) {
      const std::uint32_t a = static_cast<std::uint32_t>(y) * row + static_cast<std::uint32_t>(x), b = a + 1,
                          c = a + row, d = c + 1;
      const std::array<std::uint32_t, 6> quad =
          right ? std::array{a, c, b, b, c, d} : std::array{a, b, c, b, d, c};
      part.triangles.insert(part.triangles.end(), quad.begin(), quad.end());
    }
  }
  return part;
}

Glb::Part MakePatches(const Body& body, const std::vector<Patch>& patches) {
  Glb::Part part;
  for (const Patch& patch : patches) {
    Append(part, MakePatch(body, patch, false));
    if (!std::string_view(patch.bone).starts_with("Mouth")) Append(part, MakePatch(body, patch, true));
  }
  return part;
}

void AddCrewFaces(const Body& body, Glb::Part& part) {
  for (const CrewFace& face : kCrewFaces) {
    Glb::Morph morph;
    for (const Glb::Vertex& vertex : part.vertices) {
      const glm::vec3 p = vertex.position * 1000.0f;
      morph.positions.push_back((Bend(body, face, p) - p) / 1000.0f);
      morph.normals.emplace_back(0);
    }
    part.morphs.push_back(std::move(morph));
  }
}

}  // namespace

glm::vec2 FacePlace(Layout layout, const glm::vec2& uv) {
  const FaceMap& map = layout == Layout::Girl ? kGirlMap : layout == Layout::Boy ? kBoyMap : kBothMap;
  return map.Point(uv) * 1000.0f;
}

const FaceLook& LookOf(Doll doll) {
  static const FaceLook kGirl = {{0x0F4A4A, 0x1FA08F, 0x9FF0C0}, {38, 40}, {0x8F4A26, 3.6f}, true};
  static const FaceLook kBoy = {{0x3A1A0C, 0x8A4A1E, 0xE8A04C}, {36, 37}, {0x3A2420, 5.2f}, false};
  return doll == Doll::Girl ? kGirl : kBoy;
}

Colour SkinOf(Doll doll) {
  return Hex(doll == Doll::Girl ? 0xD5D0BB : 0xC4B29E);
}

Picture PaintHead(const Body& body) {
  const FaceMap& map = MapOf(body.Kind());
  const glm::vec3 eye = body.Joint("L Eye") - body.headCentre,
                  mouth = body.Joint("Mouth Smile") - body.headCentre;
  const bool girl = body.Kind() == Doll::Girl;
  Picture picture(kHeadTexture, kHeadTexture);
  for (int y = 0; y < kHeadTexture; ++y) {
    for (int x = 0; x < kHeadTexture; ++x) {
      const glm::vec2 uv = (glm::vec2(x, y) + 0.5f) / static_cast<float>(kHeadTexture);
      const glm::vec2 p = map.Point(uv) * 1000.0f, q(std::abs(p.x), p.y);
      auto spot = [&](const glm::vec2& centre, const glm::vec2& radii) {
        const float far = glm::length((q - centre) / radii);
        return std::exp(-far * far * 1.6f);
      };
      Colour skin = SkinOf(body.Kind());
      // Tones that any skin colour only deepens.
      auto tint = [&](const Colour& colour, float amount) { skin *= glm::mix(Colour(1), colour, amount); };
      tint({0.97f, 0.68f, 0.66f}, 0.78f * spot({eye.x + 14, eye.y - 54}, {40, 29}));              // cheeks
      tint({0.98f, 0.84f, 0.80f}, 0.55f * spot({0, mouth.y + 33}, {15, 11}));                     // nose
      tint({0.90f, 0.70f, 0.68f}, 0.50f * spot({0, mouth.y - 17}, {17, 5}));                      // lower lip
      tint({0.88f, 0.74f, 0.74f}, (girl ? 0.40f : 0.28f) * spot({eye.x, eye.y + 34}, {44, 20}));  // lids
      picture.At(x, y) = ToPixel(glm::vec4(skin, 1));
    }
  }
  return picture;
}

Picture PaintEye(const Iris& colours, const glm::vec2& half) {
  Canvas canvas(256, 256, kEyeAcross);
  auto white = [&](const glm::vec2& p) { return flat::Squircle(p, half, 2.45f); };
  canvas.Fill(white, [&](const glm::vec2& p) {
    return glm::vec4(glm::mix(Colour(1), Hex(0xB9B6DC), 0.9f * Ramp(half.y * 0.30f, half.y * 1.0f, p.y)), 1);
  });

  const glm::vec2 iris = half * glm::vec2(0.94f, 1.07f), pupil = half * glm::vec2(0.47f, 0.58f);
  auto inIris = [&](const glm::vec2& p) { return std::max(flat::Oval(p, iris), white(p) + 0.5f); };
  canvas.Fill(inIris, [&](const glm::vec2& p) {
    const glm::vec2 q = p / iris;
    const float radius = glm::length(q), turn = std::atan2(q.x, q.y);
    Colour colour = glm::mix(Hex(colours.light), Hex(colours.middle), Ramp(-0.62f, 0.22f, q.y));
    colour = glm::mix(colour, Hex(colours.dark), 0.85f * Ramp(0.05f, 0.95f, q.y));
    // Rays, stronger where it is light.
    const float rays = 0.5f + 0.5f * std::sin(turn * 22) * std::cos(turn * 9 + 1);
    colour *= 1 - 0.20f * rays * Ramp(0.35f, 0.75f, radius) * Ramp(0.5f, -0.5f, q.y);
    colour = glm::mix(colour, Hex(colours.dark) * 0.62f, Ramp(0.80f, 0.97f, radius));
    return glm::vec4(colour, 1);
  });
  canvas.Fill([&](const glm::vec2& p) { return flat::Oval(p - glm::vec2(0, 1), pupil); },
              Hex(colours.dark) * 0.22f, 1, 1.2f);
  canvas.Fill(inIris, [&](const glm::vec2& p) {  // the lid's shadow
    return glm::vec4(Hex(colours.dark) * 0.4f, 0.55f * Ramp(half.y * 0.35f, half.y * 0.95f, p.y));
  });
  auto light = [&](float x, float y, float size, float opacity) {
    canvas.Fill(
        [=](const glm::vec2& p) {
          return flat::Oval(p - half * glm::vec2(x, y), half.x * size * glm::vec2(1, 1.08f));
        },
        Colour(1), opacity);
  };
  light(-0.36f, 0.48f, 0.30f, 1), light(0.27f, -0.36f, 0.13f, 0.95f), light(0.10f, 0.70f, 0.08f, 0.65f);
  return canvas.Finish();
}

Picture PaintBrow(const Brow& brow) {
  Canvas canvas(256, 128, kBrowAcross);
  const float w = brow.width, arch = brow.arch, tail = brow.tail;
  // The inner end lies on the left and stands as high as the outer one: a low one looks angry.
  const flat::Stroke hair({{-33, 3, w * 0.75f},
                           {-20, 6 + arch * 0.3f, w},
                           {1, 8 + arch, w * 0.9f},
                           {21, 5 + arch + tail * 0.4f, w * std::max(0.6f, brow.taper)},
                           {37, -2.5f + tail, w * brow.taper}});
  const glm::vec2 low(14, -20), high(21, 25);
  const Colour inner = Hex(brow.colour), outer = Hex(brow.tip > 0 ? brow.tip : brow.colour);
  canvas.Fill(
      [&](glm::vec2 p) {
        if (brow.jagged) p.y += 14 * std::abs(p.x / 19 - std::round(p.x / 19)) - 3.5f;
        return brow.notched ? std::max(hair(p), 1.7f - flat::Line(p, low, high)) : hair(p);
      },
      [&](const glm::vec2& p) { return glm::vec4(glm::mix(inner, outer, Ramp(-18, 26, p.x)), 1); });
  return canvas.Finish();
}

Picture PaintLashes(const FaceLook& look) {
  Canvas canvas(512, 512, kLashAcross);
  const Colour ink = Hex(0x3B2026);
  const float w = look.longLashes ? 1.0f : 0.86f;
  const glm::vec2 size = look.longLashes ? glm::vec2(1) : glm::vec2(0.95f, 0.93f);
  auto stroke = [&](std::vector<glm::vec3> points, const Colour& colour, float opacity = 1) {
    for (glm::vec3& point : points) point *= glm::vec3(size, w);
    canvas.Fill(flat::Stroke(points), colour, opacity);
  };

  canvas.Within(kLash.low, kLash.high);
  stroke({{-38, -9, 0.7f},
          {-37, 12, 1.8f},
          {-27, 31, 3.2f},
          {-6, 41, 4.4f},
          {16, 39.5f, 5},
          {32, 27, 4.8f},
          {41, 8, 3}},
         ink);
  if (look.longLashes) {
    stroke({{27, 31, 3}, {37, 34, 1.8f}, {44, 41, 0.3f}}, ink);
    stroke({{34, 22, 3}, {44, 23, 1.9f}, {52, 28, 0.3f}}, ink);
    stroke({{39, 10, 2.8f}, {47, 9, 1.9f}, {55, 12, 0.3f}}, ink);
  }
  // It only deepens the skin: a colour of its own would look like a scratch on dark ones.
  stroke({{13, -42, 0.4f}, {26, -37, 1.1f}, {36, -26, 1.2f}, {40, -12, 0.5f}}, Hex(0x5A1E1E), 0.45f);

  canvas.Within(kClosed.low, kClosed.high);
  stroke({{-37, -13, 1}, {-22, 1, 2.8f}, {0, 9, 4}, {22, 4, 4}, {39, -11, 2.2f}}, ink);
  if (look.longLashes) {
    stroke({{29, -1, 2.4f}, {40, 2, 1.6f}, {48, 8, 0.3f}}, ink);
    stroke({{36, -8, 2.2f}, {46, -7, 1.6f}, {54, -3, 0.3f}}, ink);
  }

  canvas.Within(kSmile.low, kSmile.high);
  stroke({{-27, -4, 0.8f}, {-14, -11.5f, 3.4f}, {0, -13.4f, 4.2f}, {14, -11.5f, 3.4f}, {27, -4, 0.8f}},
         Hex(0xF2A08C), 0.8f);
  const Colour lip = Hex(0x7A2430);  // dark enough to be seen on any skin
  canvas.Fill(flat::Stroke({{-40, 8, 0.9f},
                            {-31, 0.5f, 2},
                            {-14.5f, -6.5f, 3},
                            {0, -8.2f, 3.3f},
                            {14.5f, -6.5f, 3},
                            {31, 0.5f, 2},
                            {40, 8, 0.9f}}),
              lip);

  canvas.Within(kLaugh.low, kLaugh.high);
  auto laugh = [](const glm::vec2& p) {
    const float top = 13 + 6 * (p.x / 34) * (p.x / 34);
    return Meet(flat::Oval(p - glm::vec2(0, 16), {35, 40}), p.y - top, 5);
  };
  canvas.Fill([&](const glm::vec2& p) { return laugh(p) - 1.2f; }, Hex(0x8A2733));
  canvas.Fill([&](const glm::vec2& p) { return laugh(p) + 1.6f; }, Hex(0x6B1020));
  canvas.Fill(
      [&](const glm::vec2& p) {
        return std::max(laugh(p) + 2, flat::Oval(p - glm::vec2(0, -25), {20, 15}));
      },
      Hex(0xF2757C));
  canvas.Fill(
      [&](const glm::vec2& p) { return std::max(laugh(p) + 1.8f, 3.5f + 5 * (p.x / 34) * (p.x / 34) - p.y); },
      Colour(1));

  canvas.Within(kOh.low, kOh.high);
  auto oh = [](const glm::vec2& p) { return flat::Oval(p, {14.5f, 19.5f}); };
  canvas.Fill(oh, Hex(0x8A2733));
  canvas.Fill([&](const glm::vec2& p) { return oh(p) + 2.4f; }, Hex(0x6B1020));
  canvas.Fill(
      [&](const glm::vec2& p) {
        return std::max(oh(p) + 2.6f, flat::Oval(p - glm::vec2(0, -13), {10, 8}));
      },
      Hex(0xE0606C));
  return canvas.Finish();
}

void AddHead(Model& model, const Body& body, const std::vector<std::string>& materials) {
  const Field field = [&](const glm::vec3& p) { return body.Head(p); };
  const glm::vec3 reach(190, 175, 185);
  Shape head = Skin(field, {body.headCentre - reach, body.headCentre + reach}, 7);
  // Hair lies on the crown and the back.
  Simplify(head, kHeadTriangles, 0.8f, [&](const glm::vec3& p) {
    const glm::vec3 q = p - body.headCentre;
    return 1 - 0.6f * std::max(Ramp(80, 125, q.y), Ramp(10, -50, q.z) * Ramp(-80, -30, q.y));
  });

  const FaceMap& map = MapOf(body.Kind());
  Glb::Part skin = MakePart(
      head, [&](const glm::vec3& p, const glm::vec3&) { return map.Place(Unroll(p - body.headCentre)); },
      [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix("Head", vertex); });
  MendPole(skin);
  for (Glb::Vertex& vertex : skin.vertices)
    vertex.uv2 = kBothMap.Place(Unroll(vertex.position * 1000.0f - body.headCentre));

  const std::vector<Patch> eyes = {{"Eye", kWhole, kEyeAcross, 1.2f, {6, 6}, {0, 0}}};
  const std::vector<Patch> brows = {{"Brow", kBrowCell, kBrowAcross, 1.7f, {5, 2}, {0, 0}}};
  const std::vector<Patch> lashes = {{"Lash", kLash, kLashAcross, 2.0f, {6, 6}, {0, 0}},
                                     {"Closed", kClosed, kLashAcross, 2.3f, {6, 3}, {0, -6}},
                                     {"Mouth Smile", kSmile, kLashAcross, 1.6f, {6, 2}, {0, 0}},
                                     {"Mouth Laugh", kLaugh, kLashAcross, 1.6f, {6, 4}, {0, -4}},
                                     {"Mouth Oh", kOh, kLashAcross, 1.6f, {3, 3}, {0, -4}}};
  std::array<Glb::Part, 4> parts = {std::move(skin), MakePatches(body, eyes), MakePatches(body, brows),
                                    MakePatches(body, lashes)};
  constexpr std::array<const char*, 4> kNames = {"head", "eyeball", "eyebrow", "eyelash"};
  std::vector<std::string> morphs;
  if (body.Kind() == Doll::Girl) {
    for (Glb::Part& part : parts) AddCrewFaces(body, part);
    for (std::size_t i = 0; i < kCrewFaces.size(); ++i) morphs.push_back("crew " + std::to_string(i));
  }
  // Eyes and mouth lie close on the face, and ears would lose their form.
  const auto isFine = [&](const glm::vec3& p) {
    const glm::vec3 q = p - body.headCentre;
    return q.z > 40 || (std::abs(q.x) > 132 && std::abs(q.y + 30) < 50);
  };
  for (std::size_t i = 0; i < parts.size(); ++i) {
    std::vector<Glb::Part> mesh = {std::move(parts[i])};
    if (i == 0) {
      Lighten(body, mesh, {3.5f, 3}, isFine);
    } else {  // they lie close on the skin
      Lighten(body, mesh, {0.5f, 2});
    }
    model.Add(kNames[i], std::move(mesh), {materials[i]}, morphs);
  }
  for (const char* bone : kHidden) model.Hide(bone);
}

}  // namespace art
