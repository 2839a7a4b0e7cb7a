#include <algorithm>
#include <array>
#include <functional>
#include <glm/gtc/constants.hpp>

#include "content/art/dolls/Cloth.h"
#include "content/art/dolls/Prop.h"
#include "content/art/dolls/Rooms.h"

// The beauty salon: a mirror with lamps, a dressing table, what stands on it, and a cat.
namespace art {
namespace {

constexpr std::uint32_t kGold = 0xFFD27A, kRose = 0xF787B0, kDeepRose = 0xE0598C, kPearl = 0xFFF3F6;

// Looks to the front. Its lamps sit on the frame.
class LampMirror {
 public:
  static constexpr float kRadius = 460;
  static constexpr int kLamps = 16;

  float operator()(const glm::vec3& p) const { return std::min(Join(Frame(p), Sockets(p), 12), Lamps(p)); }

  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Lamps(p) < 2) return Hex(0xFFF6D8) * 1.08f;
    Colour colour = Hex(kRose);
    const float far = std::hypot(p.x, p.y);
    Lay(colour, Hex(kGold), std::abs(far - kRadius + 44) - 11, spot.soft);
    Lay(colour, Hex(kGold), Sockets(p) - 1, spot.soft);
    return colour;
  }

 private:
  static float Frame(const glm::vec3& p) {
    return std::hypot((std::hypot(p.x, p.y) - kRadius) * 0.72f, p.z) - 40;
  }
  // All lamps are the one on top, seen from elsewhere.
  static glm::vec3 ToTop(const glm::vec3& p) {
    constexpr float kStep = 360.0f / kLamps;
    const float turn = glm::degrees(std::atan2(p.x, p.y));
    return Roll(p, (std::floor(turn / kStep) + 0.5f) * kStep);
  }
  static float Sockets(const glm::vec3& p) {
    return Cone(ToTop(p), {0, kRadius, 20}, {0, kRadius, 46}, 30, 30);
  }
  static float Lamps(const glm::vec3& p) { return Ball(ToTop(p), {0, kRadius, 74}, 38); }
};

class DressingTable {
 public:
  static constexpr float kWide = 1700, kHigh = 420, kDeep = 190;  // half of it

  float operator()(const glm::vec3& p) const {
    const float top = Block(p, {0, -24, 0}, {kWide, 24, kDeep}, 20),
                chest = Block(p, {0, -48 - kHigh / 2, -16}, {kWide, kHigh / 2 + 10, kDeep - 34}, 14);
    const float drawer = Block(ToDrawer(p), {0, -146, kDeep - 48}, {236, 76, 20}, 18),
                knob = Ball(ToDrawer(p), {0, -146, kDeep - 6}, 21);
    return std::min({top, Join(chest, drawer, 4), knob});
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Ball(ToDrawer(p), {0, -146, kDeep - 6}, 24) < 0) return Hex(kGold);
    if (p.y > -50) return Hex(kPearl);
    const float drawer = Block(ToDrawer(p), {0, -146, kDeep - 48}, {236, 76, 20}, 18);
    return Hex(drawer < 2 ? 0xFFB7CF : kRose);
  }

 private:
  static glm::vec3 ToDrawer(const glm::vec3& p) {
    constexpr float kStep = 500;
    return {p.x - kStep * std::round(p.x / kStep), p.y, p.z};
  }
};

// Stands before the one who is made up. The buttons lie on it.
class Counter {
 public:
  static constexpr float kWide = 580;  // half of it

  float operator()(const glm::vec3& p) const {
    return std::min(Block(p, {0, -9, 0}, {kWide, 9, 80}, 8), Block(p, {0, -70, -8}, {kWide, 56, 72}, 8));
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (p.y > -19) return Hex(p.y > -3 ? 0xF7AEC8 : 0xFFD6E3);
    return Hex(0xE983AA);
  }
};

// A flask with a ball to press.
class Flask {
 public:
  float operator()(const glm::vec3& p) const {
    return std::min({Glass(p), Tin(p, {0, 150, 0}, 25, 22, 6), Press(p)});
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Press(p) < 2) return Hex(kDeepRose);
    if (p.y > 128) return Hex(kGold);
    Colour colour = Hex(0xFFE3EE);
    Lay(colour, Hex(0xF59AC2), p.y - 74 - 4 * std::sin(p.x * 0.05f), 3);
    const float heart = flat::Heart({p.x, p.y - 66}, 24);
    if (p.z > 0) Lay(colour, Hex(kWhite), heart, spot.soft);
    return colour;
  }

 private:
  static float Glass(const glm::vec3& p) { return Egg(p, {0, 68, 0}, {80, 70, 56}); }
  static float Press(const glm::vec3& p) {
    return std::min(Ball(p, {-96, 158, 0}, 30), Cone(p, {0, 162, 0}, {-80, 160, 0}, 8, 8));
  }
};

class LipstickTube {
 public:
  float operator()(const glm::vec3& p) const {
    const float stick = Meet(Tin(p, {0, 120, 0}, 24, 60, 16), Slant(p), 6);
    return std::min({Tin(p, {0, 36, 0}, 38, 36, 8), Tin(p, {0, 82, 0}, 30, 22, 5), stick});
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const float y = spot.point.y;
    return Hex(y > 104 ? 0xF0385F : y > 72 ? kGold : 0x5A3A7E);
  }

 private:
  static float Slant(const glm::vec3& p) { return (p.y - 156 + 0.8f * p.x) * 0.78f; }
};

// A cup with three brushes.
class BrushCup {
 public:
  float operator()(const glm::vec3& p) const {
    float all = Meet(Tin(p, {0, 58, 0}, 58, 58, 10), -Tin(p, {0, 80, 0}, 46, 60, 8), 5);
    for (const Brush& brush : kBrushes) all = std::min({all, Handle(p, brush), Hairs(p, brush)});
    return all;
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    for (const Brush& brush : kBrushes) {
      if (Hairs(p, brush) < 2) {
        const float high = glm::dot(p - brush.tip, glm::normalize(brush.tip - kFoot));
        return glm::mix(Hex(0xFFE9D6), Hex(brush.colour), Ramp(-8, 26, high));
      }
      if (Handle(p, brush) < 2) return Hex(glm::distance(p, brush.tip) < 58 ? kGold : 0x7A4FB8);
    }
    Colour colour = Hex(0x9FE0DC);
    const float around = std::atan2(p.x, p.z) * 58;
    Lay(colour, Hex(kWhite), glm::length(glm::vec2(around - 44 * std::round(around / 44), p.y - 58)) - 12,
        spot.soft);
    return colour;
  }

 private:
  struct Brush {
    glm::vec3 tip;
    float size;
    std::uint32_t colour;
  };
  static constexpr glm::vec3 kFoot{0, 20, 0};
  static constexpr Brush kBrushes[] = {
      {{-66, 226, 0}, 34, 0xF06FA3}, {{10, 262, -12}, 26, 0x9B61E0}, {{72, 214, 8}, 30, 0xF0609E}};

  static float Handle(const glm::vec3& p, const Brush& brush) { return Cone(p, kFoot, brush.tip, 8, 11); }
  static float Hairs(const glm::vec3& p, const Brush& brush) {
    const glm::vec3 up = glm::normalize(brush.tip - kFoot);
    return Cone(p, brush.tip + up * 8.0f, brush.tip + up * 40.0f, brush.size * 0.55f, brush.size);
  }
};

// A box of powder with its puff on the lid.
class PowderBox {
 public:
  float operator()(const glm::vec3& p) const {
    return std::min({Tin(p, {0, 34, 0}, 82, 34, 12), Tin(p, {0, 74, 0}, 88, 12, 8), Puff(p)});
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Puff(p) < 2) return Hex(0xFFDCE8);
    if (p.y > 62) return Hex(kGold);
    const float around = std::atan2(p.x, p.z) * 82;
    Colour colour = Hex(kViolet) * 1.25f;
    Lay(colour, Hex(0xC9B4F6), std::abs(around - 52 * std::round(around / 52)) - 12, spot.soft);
    return colour;
  }

 private:
  static float Puff(const glm::vec3& p) { return Egg(p, {0, 108, 0}, {60, 34, 60}); }
};

// Sits and looks to the front. Its tail is a thing of its own, so that it can wag.
class SalonCat {
 public:
  float operator()(const glm::vec3& p) const {
    const glm::vec3 q = Left(p);
    float body = Egg(p, {0, 104, -10}, {98, 112, 90});
    body = Join(body, Cone(q, {36, 120, 52}, {34, 26, 78}, 30, 27), 16);  // forelegs
    body = Join(body, Egg(q, {84, 40, 26}, {46, 42, 62}), 18);
    return std::min(Join(body, Head(p), 12), Band(p));
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Band(p) < 1.5f) return Hex(p.z > 70 && std::abs(p.x) < 19 ? kGold : kTeal);
    Colour colour = Hex(0xFBF7FF);
    const Colour patch = Hex(0xB7A9DC);
    if (p.y < 196) {
      Lay(colour, patch, Ball(p, {-84, 150, -20}, 76), 5);
      return colour;
    }
    const glm::vec2 at(p.x, p.y - kHead.y);
    Lay(colour, patch, Ball(p, {-74, 360, 30}, 86), 5);  // over one ear and eye
    if (p.z < kHead.z + 10) return colour;
    const glm::vec2 side(std::abs(at.x), at.y);
    Lay(colour, Hex(0xFFB3C9), flat::Oval(side - glm::vec2(64, 98), {15, 22}), 3);  // in the ears
    Lay(colour, Hex(0xFFB9CB), flat::Oval(side - glm::vec2(66, -24), {17, 11}), 5);
    const glm::vec2 eye = side - glm::vec2(41, 4);
    Lay(colour, Hex(0x352A55), flat::Oval(eye, {17, 21}), spot.soft);
    const glm::vec2 light = at - glm::vec2(at.x < 0 ? -46 : 36, 11);
    Lay(colour, Hex(kWhite), flat::Oval(light, {6.5f, 7.5f}), spot.soft);
    Lay(colour, Hex(0xF0609E), flat::Oval(at - glm::vec2(0, -20), {9, 6.5f}), spot.soft);
    const float smile = std::abs(glm::length(side - glm::vec2(12, -27)) - 12) - 2.4f;
    Lay(colour, Hex(0x5B4A78), std::max(smile, at.y + 28), spot.soft);
    return colour;
  }

 private:
  static constexpr glm::vec3 kHead{0, 288, 22};

  static float Head(const glm::vec3& p) {
    const float ear = Cone(Left(p), {58, 348, 14}, {76, 406, 10}, 36, 11);
    return Join(Egg(p, kHead, {116, 92, 92}), ear, 14);
  }
  static float Band(const glm::vec3& p) {
    return std::min(Ring(Tilt(p - glm::vec3(0, 200, 8), 8), {66, 62}, 14), Ball(p, {0, 180, 78}, 19));
  }
};

// From its root at (0, 0, 0).
class Tail {
 public:
  float operator()(const glm::vec3& p) const {
    return Join(
        Cone(p, {0, 0, 0}, {92, 22, 0}, 23, 24),
        Join(Cone(p, {92, 22, 0}, {140, 100, 0}, 24, 23), Cone(p, {140, 100, 0}, {112, 176, 0}, 23, 20), 8),
        8);
  }
  Colour Paint(const Atlas::Spot& spot) const {
    Colour colour = Hex(0xFBF7FF);
    Lay(colour, Hex(0xB7A9DC), 132 - spot.point.y, 4);
    return colour;
  }
};

// For his room: a ball, on its table.
class SalonBall {
 public:
  static constexpr float kRadius = 66;

  float operator()(const glm::vec3& p) const { return Ball(p, {0, kRadius, 0}, kRadius); }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3 p = glm::normalize(spot.point - glm::vec3(0, kRadius, 0));
    // The dark pieces lie round the corners of a solid with twenty sides, the seams along its edges.
    std::array<glm::vec3, 12> corners;
    for (int i = 0; i < 12; ++i) {
      const float a = i & 1 ? 1 : -1, b = i & 2 ? glm::golden_ratio<float>() : -glm::golden_ratio<float>();
      const glm::vec3 corner = i < 4 ? glm::vec3(0, a, b) : i < 8 ? glm::vec3(a, b, 0) : glm::vec3(b, 0, a);
      corners[static_cast<std::size_t>(i)] = glm::normalize(corner);
    }
    std::ranges::partial_sort(corners, corners.begin() + 2, std::greater(),
                              [&](const glm::vec3& corner) { return glm::dot(corner, p); });
    const glm::vec3& next = corners.front();
    float dark = -1;
    for (const glm::vec3& corner : corners) {
      if (glm::dot(corner, next) > 0.4f && glm::dot(corner, next) < 0.5f)
        dark = std::max(dark, -glm::dot(p, glm::normalize(corner - next * glm::dot(corner, next))) - 0.29f);
    }
    const float seam = std::abs(glm::dot(p, glm::normalize(glm::cross(next, corners[1])))) - 0.02f;
    Colour colour = Hex(kWhite);
    Lay(colour, Hex(0x35335C), std::min(dark, seam) * kRadius, spot.soft);
    return colour;
  }
};

// The light round lamps, as pictures that face the viewer: only there does it cost anything. They have eight
// corners, as the light is round, and ends before the picture does.
void MakeGlow(const Package& package, const std::string& name, const std::vector<glm::vec3>& lamps,
              float size) {
  constexpr int kCorners = 8;
  constexpr float kLight = 0.47f, kStep = glm::two_pi<float>() / kCorners;  // in widths of the picture
  const float radius = kLight / std::cos(kStep / 2);
  Glb::Part part;
  for (const glm::vec3& lamp : lamps) {
    const auto first = static_cast<std::uint32_t>(part.vertices.size());
    for (std::uint32_t i = 0; i < kCorners; ++i) {
      const float turn = (static_cast<float>(i) + 0.5f) * kStep;
      const glm::vec3 corner(radius * std::cos(turn), radius * std::sin(turn), 0);
      part.vertices.push_back({.position = lamp + corner * size,
                               .normal = {0, 0, 1},
                               .uv1 = {0.5f + corner.x, 0.5f - corner.y}});
      if (i > 1) part.triangles.insert(part.triangles.end(), {first, first + i - 1, first + i});
    }
  }
  package.SaveMesh(name, part);
}

// In two halves, which blink by turns.
void MakeBlinkingGlow(const Package& package, const std::string& folder, const std::vector<glm::vec3>& lamps,
                      float size) {
  std::vector<glm::vec3> halves[2];
  for (std::size_t i = 0; i < lamps.size(); ++i) halves[i % 2].push_back(lamps[i]);
  MakeGlow(package, folder + "/lamps", halves[0], size);
  MakeGlow(package, folder + "/other_lamps", halves[1], size);
}

void MakeSalonGlow(const Package& package) {
  std::vector<glm::vec3> lamps;
  for (int i = 0; i < LampMirror::kLamps; ++i) {
    const float turn = glm::radians((static_cast<float>(i) + 0.5f) * 360 / LampMirror::kLamps);
    lamps.push_back(glm::vec3(std::sin(turn), std::cos(turn), 0.11f) * (LampMirror::kRadius / 1000));
  }
  MakeBlinkingGlow(package, "Salon", lamps, 0.38f);
}

// Round the wardrobe's mirror, in pixels of its room's picture from the arch's middle.
void MakeWardrobeGlow(const Package& package) {
  constexpr float kRadius = 186, kStep = 73;
  std::vector<glm::vec3> lamps;
  for (int i = 3; i > 0; --i) lamps.emplace_back(-kRadius, -kStep * static_cast<float>(i), 0);
  for (int i = 0; i <= 8; ++i) {
    const float turn = glm::pi<float>() * static_cast<float>(i) / 8;
    lamps.emplace_back(-kRadius * std::cos(turn), kRadius * std::sin(turn), 0);
  }
  for (int i = 1; i <= 3; ++i) lamps.emplace_back(kRadius, -kStep * static_cast<float>(i), 0);
  MakeBlinkingGlow(package, "Scene", lamps, 74);
}

// What is pink in her room is blue in his.
Picture InBlue(Picture picture) {
  for (Pixel& pixel : picture.pixels) {
    const Colour pink = Colour(pixel.r, pixel.g, pixel.b) / 255.0f, blue(pink.g, pink.b, pink.r);
    const float share = Ramp(0, 0.06f, pink.b - pink.g) * Ramp(0, 0.06f, pink.r - pink.b);
    pixel = ToPixel(glm::vec4(glm::mix(pink, blue, share), static_cast<float>(pixel.a) / 255));
  }
  return picture;
}

// With a second material.
template <class Prop>
std::function<void()> ThingOfBoth(const Package& package, const std::string& path, const Prop& prop,
                                  const Box& box, float cell, std::size_t triangles, int texture = 320) {
  return [=, &package] {
    const Made made = Make(package, prop, {path, box, cell, triangles, texture});
    SaveTemplate(package, path, Child("Thing", path, ""));
    const std::string blue = path + "-blue";
    package.Save(blue, InBlue(made.texture));
    package.Save(blue, Material{.shader = "Surface", .colour = glm::vec4(1), .texture = blue});
  };
}

}  // namespace

std::vector<std::function<void()>> MakeSalon(const Package& package) {
  constexpr float kOut = LampMirror::kRadius + 90;
  return {
      [&package] { MakeSalonGlow(package); },
      [&package] { MakeWardrobeGlow(package); },
      ThingOfBoth(package, "Salon/mirror", LampMirror(), {{-kOut, -kOut, -60}, {kOut, kOut, 130}}, 13, 3600,
                  512),
      ThingOfBoth(package, "Salon/table", DressingTable(),
                  {{-DressingTable::kWide - 20, -500, -220}, {DressingTable::kWide + 20, 20, 240}}, 14, 1300,
                  512),
      ThingOfBoth(package, "Salon/counter", Counter(), {{-600, -140, -100}, {600, 20, 100}}, 8, 700),
      ThingOfBoth(package, "Salon/flask", Flask(), {{-140, -10, -70}, {100, 200, 70}}, 6, 900),
      Thing(package, "Salon/lipstick", LipstickTube(), {{-50, -10, -50}, {50, 200, 50}}, 5, 700),
      ThingOfBoth(package, "Salon/brushes", BrushCup(), {{-130, -10, -80}, {130, 350, 80}}, 6, 1600),
      ThingOfBoth(package, "Salon/powder", PowderBox(), {{-100, -10, -100}, {100, 160, 100}}, 6, 900),
      Thing(package, "Salon/ball", SalonBall(), {{-76, -10, -76}, {76, 142, 76}}, 6, 700),
      Thing(package, "Salon/cat", SalonCat(), {{-150, -10, -120}, {150, 430, 130}}, 7, 3200, 512),
      Thing(package, "Salon/tail", Tail(), {{-40, -40, -40}, {190, 220, 40}}, 6, 500),
  };
}

}  // namespace art
