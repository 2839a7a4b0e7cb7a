#include "content/art/dolls/Cloth.h"
#include "content/art/dolls/Prop.h"
#include "content/art/dolls/Rooms.h"

// The spa: a tub full of foam with a duck on it, a window, plants, candles and towels.
namespace art {
namespace {

constexpr std::uint32_t kWood = 0xE9B384, kDarkWood = 0xC98B5E;

class Tub {
 public:
  static constexpr float kWide = 1850;  // half of it

  float operator()(const glm::vec3& p) const {
    const float outside = Block(p, {0, -240, 0}, {kWide, 230, 230}, 90),
                inside = Block(p, {0, -150, 0}, {kWide - 46, 240, 184}, 60),
                rim = Block(p, {0, -12, 0}, {kWide + 26, 24, 256}, 23),
                hole = Block(p, {0, 0, 0}, {kWide - 34, 120, 196}, 40);
    return std::min(Meet(outside, -inside, 10), Meet(rim, -hole, 10));
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    Colour colour = Hex(p.y > -40 ? 0xE9F5F6 : 0xA6DFE3);
    const float wave = 14 * std::sin(p.x * 0.021f);
    if (p.z > 150) Lay(colour, Hex(0xE9FAFA), std::abs(p.y + 128 + wave) - 9, spot.soft);
    return colour;
  }
};

// Fills the tub: many balls, the higher the farther back.
class Foam {
 public:
  float operator()(const glm::vec3& p) const {
    constexpr float kStep = 96;
    float all = Block(p, {0, -46, 0}, {Tub::kWide - 60, 30, 170}, 26);
    const float near = std::round(p.x / kStep);
    for (float column = near - 1; column <= near + 1; ++column) {
      for (int row = 0; row < 3; ++row) {
        const float dice = std::sin(column * 12.9f + static_cast<float>(row) * 78.2f) * 43758.5f,
                    chance = dice - std::floor(dice);
        const glm::vec3 middle(kStep * (column + 0.4f * (chance - 0.5f)), -26 + 34 * chance,
                               104 - 100.0f * static_cast<float>(row));
        all = Join(all, Ball(p, middle, 50 + 26 * chance), 9);
      }
    }
    return all;
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const float shine = std::sin(spot.point.x * 0.013f) * std::sin(spot.point.z * 0.02f + 1);
    return glm::mix(Hex(0xF4FCFF), Hex(0xE3F3FF), Ramp(-0.4f, 0.8f, shine));
  }
};

class Duck {
 public:
  float operator()(const glm::vec3& p) const {
    float body = Egg(p, {8, 52, 0}, {104, 66, 76});
    body = Join(body, Cone(p, {70, 70, 0}, {124, 112, 0}, 36, 10), 22);
    body = Join(body, Egg(Left({p.z, p.y, p.x}), {70, 62, 22}, {18, 30, 52}), 8);  // its wings
    return std::min(Join(body, Ball(p, kHead, 62), 16), Beak(p));
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Beak(p) < 2) return Hex(kOrange);
    Colour colour = Hex(0xFFD23F);
    const glm::vec3 q(p.x, p.y, std::abs(p.z));
    if (p.y > 110) {
      const glm::vec3 eye = kHead + glm::vec3(-38, 14, 46);
      Lay(colour, Hex(0x352A55), glm::length(q - eye) - 15, spot.soft);
      Lay(colour, Hex(kWhite), glm::length(q - eye - glm::vec3(-3, 7, 2)) - 5.5f, spot.soft);
      Lay(colour, Hex(0xFFA25E), glm::length(q - kHead - glm::vec3(-30, -18, 50)) - 13, 5);
    }
    return colour;
  }

 private:
  static constexpr glm::vec3 kHead{-58, 152, 0};
  static float Beak(const glm::vec3& p) { return Egg(p, kHead + glm::vec3(-66, -8, 0), {32, 13, 30}); }
};

// Leaves in a pot.
class BathPlant {
 public:
  float operator()(const glm::vec3& p) const { return std::min(Pot(p), Leaves(p)); }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Pot(p) < 2) {
      Colour colour = Hex(0xFFFFFF);
      Lay(colour, Hex(0xFFB59E), std::abs(p.y - 52 - 9 * std::sin(std::atan2(p.x, p.z) * 8)) - 9, spot.soft);
      return colour;
    }
    const Leaf* mine = kLeaves;
    for (const Leaf& leaf : kLeaves)
      if (Far(p, leaf) < Far(p, *mine)) mine = &leaf;
    Colour colour = Hex(mine->colour);
    const glm::vec3 q = ToLeaf(p, *mine);
    Lay(colour, Hex(0xD6F3C4), std::abs(q.x) - 2.5f, spot.soft);
    return colour;
  }

 private:
  struct Leaf {
    float angle, length, width, depth, bend;
    std::uint32_t colour;
  };
  static constexpr Leaf kLeaves[] = {{4, 400, 58, -30, 0.4f, 0x5FC98D},  {-30, 370, 56, -10, 0.9f, 0x72D89B},
                                     {34, 380, 56, -8, -0.9f, 0x55BF84}, {-60, 300, 50, 14, 1.3f, 0x92E6AC},
                                     {62, 310, 50, 16, -1.3f, 0x77DA9C}, {-14, 300, 48, 34, 0.5f, 0xA2ECB6},
                                     {18, 290, 48, 40, -0.5f, 0x88E2A6}};

  static float Pot(const glm::vec3& p) {
    const float wide = 70 + 0.2f * (p.y - 55);
    return std::min(Tin(p, {0, 50, 0}, wide, 50, 14) * 0.9f, Tin(p, {0, 100, 0}, 90, 13, 10));
  }
  static glm::vec3 ToLeaf(const glm::vec3& p, const Leaf& leaf) {
    glm::vec3 q = Roll(p - glm::vec3(0, 90, leaf.depth), leaf.angle);
    const float along = q.y / leaf.length;
    q.x += leaf.bend * 60 * along * along;
    return q;
  }
  static float Far(const glm::vec3& p, const Leaf& leaf) {
    const glm::vec3 q = ToLeaf(p, leaf);
    return 0.8f * Egg(q, {0, leaf.length / 2, 0}, {leaf.width, leaf.length / 2, 13});
  }
  static float Leaves(const glm::vec3& p) {
    float all = 1e9f;
    for (const Leaf& leaf : kLeaves) all = std::min(all, Far(p, leaf));
    return all;
  }
};

// Three of them. Their flames are things of their own.
class Candles {
 public:
  float operator()(const glm::vec3& p) const {
    float all = Tin(p, {0, 8, 0}, 128, 8, 7);
    for (const glm::vec3& candle : kPlaces) {
      const float wax = Tin(p, {candle.x, candle.y / 2 + 12, candle.z}, 38, candle.y / 2, 12);
      all = std::min(
          {all, wax, Cone(p, {candle.x, candle.y + 6, candle.z}, {candle.x, candle.y + 26, candle.z}, 4, 4)});
    }
    return all;
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (p.y < 17) return Hex(kWood);
    for (const glm::vec3& candle : kPlaces)
      if (std::hypot(p.x - candle.x, p.z - candle.z) < 41) {
        if (p.y > candle.y + 14) return Hex(0x5B4A58);
        return glm::mix(Hex(0xFFF3DF), Hex(0xFFD9A0), Ramp(candle.y - 40, candle.y + 10, p.y));
      }
    return Hex(kWhite);
  }

 private:
  static constexpr glm::vec3 kPlaces[] = {{-58, 74, 24}, {8, 150, -36}, {68, 104, 26}};
};

class Flame {
 public:
  float operator()(const glm::vec3& p) const {
    return Join(Ball(p, {0, 20, 0}, 15), Cone(p, {0, 26, 0}, {0, 58, 0}, 11, 2), 6);
  }
  Colour Paint(const Atlas::Spot& spot) const {
    return glm::mix(Hex(0xFFF6C8), Hex(0xFFA42E), Ramp(14, 52, spot.point.y)) * 1.1f;
  }
};

// Rolled, one on top of two. One sees their ends.
class TowelRolls {
 public:
  float operator()(const glm::vec3& p) const {
    float all = 1e9f;
    for (const Towel& towel : kTowels) all = std::min(all, Far(p, towel));
    return all;
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    const Towel* mine = kTowels;
    for (const Towel& towel : kTowels)
      if (Far(p, towel) < Far(p, *mine)) mine = &towel;
    Colour colour = Hex(mine->colour);
    const glm::vec2 at(p.x - mine->place.x, p.y - mine->place.y);
    if (std::abs(spot.normal.z) > 0.6f) {  // wound up
      const float turn = std::atan2(at.y, at.x) / 6.2832f, ring = glm::length(at) / 15 - turn;
      Lay(colour, colour * Hex(0xC9B3CF), std::abs(ring - std::round(ring)) * 15 - 2.6f, 1.5f);
    }
    return colour;
  }

 private:
  struct Towel {
    glm::vec2 place;
    std::uint32_t colour;
  };
  static constexpr Towel kTowels[] = {{{-64, 60}, 0xFFB9CC}, {{64, 60}, 0xFFFFFF}, {{0, 168}, 0x7FDAD8}};
  static float Far(const glm::vec3& p, const Towel& towel) {
    return Tin({p.x - towel.place.x, p.z, p.y - towel.place.y}, {0, 0, 0}, 61, 100, 18);
  }
};

class Shelf {
 public:
  float operator()(const glm::vec3& p) const {
    const float prop = Cone(Left(p), {170, -18, 40}, {170, -70, -50}, 11, 11);
    return Join(Block(p, {0, -13, 0}, {250, 13, 90}, 11), prop, 8);
  }
  Colour Paint(const Atlas::Spot& spot) const { return Hex(spot.point.y > -28 ? kWood : kDarkWood); }
};

// Round.
class Window {
 public:
  static constexpr float kRadius = 420;
  float operator()(const glm::vec3& p) const {
    return std::hypot((std::hypot(p.x, p.y) - kRadius) * 0.8f, p.z) - 34;
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const float far = std::hypot(spot.point.x, spot.point.y);
    Colour colour = Hex(kWood);
    Lay(colour, Hex(0xFFFFFF), far - kRadius + 8, spot.soft);
    return colour;
  }
};

}  // namespace

std::vector<std::function<void()>> MakeBath(const Package& package) {
  constexpr float kOut = Window::kRadius + 60, kWide = Tub::kWide + 40;
  return {
      Thing(package, "Bath/tub", Tub(), {{-kWide, -500, -280}, {kWide, 30, 280}}, 16, 900, 512),
      // Just what one sees of it above the rim, on the widest screen too.
      Thing(package, "Bath/foam", Foam(), {{-1250, -45, -130}, {kWide, 110, 240}}, 13, 3200, 512),
      Thing(package, "Bath/duck", Duck(), {{-170, -30, -110}, {150, 240, 110}}, 6, 900),
      Thing(package, "Bath/plant", BathPlant(), {{-420, -10, -110}, {420, 520, 110}}, 5.5f, 1400, 512),
      Thing(package, "Bath/candles", Candles(), {{-140, -10, -140}, {140, 200, 140}}, 6, 1500),
      Thing(package, "Bath/flame", Flame(), {{-30, -10, -30}, {30, 80, 30}}, 4, 200, 64),
      Thing(package, "Bath/towels", TowelRolls(), {{-140, -10, -120}, {140, 250, 120}}, 7, 1800),
      Thing(package, "Bath/shelf", Shelf(), {{-260, -90, -100}, {260, 10, 100}}, 9, 500),
      Thing(package, "Bath/window", Window(), {{-kOut, -kOut, -60}, {kOut, kOut, 60}}, 13, 1400),
  };
}

}  // namespace art
