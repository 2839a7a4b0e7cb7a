#include "content/art/pictures/Arena.h"

#include <fmt/format.h>

#include <cmath>
#include <glm/trigonometric.hpp>
#include <numbers>
#include <string>

#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

namespace art {
namespace {

constexpr Colour kLagoon = 0x20B9C2, kCoral = 0xFA8038;

// From 0 to 1, the same for the same number.
float Scatter(int number) {
  return static_cast<float>((number * 7919 + number * number * 613) % 997) / 997;
}

// Its sides are straight, so that rims have the same width all along.
Shape ClearStar(float x, float y, float radius, float waist = 0.5f) {
  std::string path;
  for (int i = 0; i < 10; ++i) {
    const float turn = std::numbers::pi_v<float> * static_cast<float>(i) / 5,
                far = i % 2 == 0 ? radius : radius * waist;
    path += fmt::format("{}{:.2f} {:.2f}", i == 0 ? "M" : "L", far * std::sin(turn), -far * std::cos(turn));
  }
  return Path(path + "Z", radius * 0.05f).Moved(x, y);
}

// Each tip has a bright and a dark side.
void PaintCutStar(Canvas& canvas, float x, float y, float radius, const Colour& light, const Colour& dark) {
  const Shape star = ClearStar(x, y, radius);
  canvas.Paint(star, light);
  for (int i = 0; i < 5; ++i) {
    const std::string half =
        fmt::format("M0 0 L0 {:.2f} L{:.2f} {:.2f}Z", -1.1f * radius, 0.32f * radius, -0.42f * radius);
    canvas.Paint(Path(half).Turned(72 * static_cast<float>(i), {0, 0}).Moved(x, y) & star, dark);
  }
}

// ---- Night: an arena full of people

void PaintStands(Canvas& canvas) {
  constexpr Colour kShirts[] = {0x5B48B4, 0x7A3FA8, 0x4A55C0, 0x8C3F94, 0x3F6CB8};
  constexpr Colour kGlows[] = {0xFF7AB8, 0x4FDDE8, 0xFFE36E, 0xC79AFF, 0xFFFFFF};
  constexpr int kRows = 6;
  for (int row = 0; row < kRows; ++row) {
    const float far = static_cast<float>(kRows - 1 - row), ground = 396 + 33 * static_cast<float>(row),
                size = 1.25f - 0.07f * far;
    canvas.Paint(Rectangle(0, ground, kRound, kRise - ground), Mix(0x3A2F86, 0x2A2168, far / kRows));
    for (int i = 0; i < 78; ++i) {
      const int person = row * 100 + i;
      const float x = 27 * static_cast<float>(i) + 16 * Scatter(person), y = ground + 7 * Scatter(person + 7);
      const Colour shirt = Mix(kShirts[(person * 3 + row) % 5], 0x2A2168, 0.12f * far);
      const Shape body = Ellipse(0, 20, 22, 32), arm = Line("M7 10 L15 -12", 5);
      canvas.Paint((person % 3 == 0 ? body | arm : body).Scaled(size).Moved(x, y), shirt);
      canvas.Paint(Circle(0, -3, 7.5f).Scaled(size).Moved(x, y), Mix(shirt, 0x1F1858, 0.45f));
      if (person % 3 != 0) continue;
      const Shape light = Circle(15 * size + x, y - 15 * size, 3.4f);
      const Colour& glow = kGlows[person / 3 % 5];
      canvas.Paint(light.Grown(5), glow.Faded(0.35f), 8);
      canvas.Paint(light, glow);
    }
  }
}

// Sparks that fly apart, the outermost with a bright head.
void PaintFirework(Canvas& canvas, float x, float y, float radius, const Colour& colour) {
  constexpr int kSparks = 14;
  canvas.Paint(Circle(x, y, radius * 0.5f), colour.Faded(0.35f), radius * 0.9f);
  for (int i = 0; i < 2 * kSparks; ++i) {
    const bool isFar = i % 2 == 0;
    const float to = radius * (isFar ? 1 : 0.62f), from = to * 0.55f;
    const auto turned = [&](const Shape& shape) {
      return shape.Turned(180.0f * static_cast<float>(i) / kSparks, {0, 0}).Moved(x, y);
    };
    canvas.Paint(turned(Line(fmt::format("M0 {} V{}", -from, -to), 3)), colour.Faded(isFar ? 0.75f : 0.5f));
    canvas.Paint(turned(Circle(0, -to, isFar ? 4 : 2.6f)), Mix(colour, kWhite, 0.55f));
  }
}

void PaintRoundNight(Canvas& canvas) {
  const Area area(canvas, 0, kRound);
  area.PaintFade(0, 250, 0x1D1856, 0x43308E);
  area.PaintFade(250, 420, 0x43308E, 0x8A3F9E);
  for (int i = 0; i < 150; ++i)
    canvas.Paint(Circle(kRound * Scatter(i), 240 * Scatter(i + 400), i % 5 == 0 ? 2.6f : 1.4f),
                 kWhite.Faded(0.35f + 0.45f * Scatter(i + 90)));
  struct Firework {
    float x, y, radius;
    Colour colour;
  };
  constexpr Firework kFireworks[] = {
      {130, 84, 62, 0xFF7AB8},  {352, 66, 50, 0x4FDDE8},  {560, 92, 70, 0xFFD84A},  {742, 60, 48, 0xC79AFF},
      {905, 96, 74, 0xFF7AB8},  {1088, 58, 46, 0xFFD84A}, {1238, 94, 70, 0x4FDDE8}, {1432, 62, 52, 0xFF7AB8},
      {1620, 90, 66, 0xC79AFF}, {1800, 62, 50, 0xFFD84A}, {1950, 92, 60, 0x4FDDE8}};
  for (const Firework& one : kFireworks) PaintFirework(canvas, one.x, one.y, one.radius, one.colour);
  // A town far away, so that the stage is the brightest.
  float x = -10;
  for (int i = 0; x < kRound; ++i) {
    const float wide = 54 + 46 * Scatter(i), high = 60 + 130 * Scatter(i + 31);
    canvas.Paint(Rectangle(x, 420 - high, wide, high, 5), i % 2 == 0 ? 0x35297A : 0x3D2F86);
    for (float y = 434 - high; y < 396; y += 21)
      for (float at = x + 9; at < x + wide - 10; at += 17)
        if (Scatter(static_cast<int>(at * 3 + y)) < 0.42f)
          canvas.Paint(Rectangle(at, y, 7, 10, 2), Colour(0xFFCF7A, 0.75f));
    x += wide + 8;
  }
  PaintStands(canvas);
  // Lamps on a string, all round.
  constexpr Colour kLamps[] = {0xFF7AB8, 0x4FDDE8, 0xFFD84A, 0xC79AFF};
  constexpr int kSpans = 8;
  constexpr float kSpan = kRound / kSpans;
  for (int span = 0; span < kSpans; ++span) {
    for (int i = 0; i < 9; ++i) {
      const float share = (static_cast<float>(i) + 0.5f) / 9, y = 168 + 180 * share * (1 - share);
      const Shape lamp = Circle(kSpan * (static_cast<float>(span) + share), y, 6.5f);
      canvas.Paint(lamp.Grown(7), kLamps[i % 4].Faded(0.4f), 12);
      canvas.Paint(lamp, Mix(kLamps[i % 4], kWhite, 0.35f));
    }
  }
}

// ---- Day: a street festival

void PaintTownHouse(Canvas& canvas, float x, float wide, float high, int number) {
  constexpr Colour kWalls[] = {0xFF9F86, 0xFFCB6B, 0x7FD3CB, 0xB9A2EC, 0xF794B8, 0x8FC4F4};
  constexpr float kGround = 420;
  const Colour& wall = kWalls[number % 6];
  const float top = kGround - high;
  if (number % 3 == 1) {
    canvas.Paint(Path(fmt::format("M{} {} L{} {} L{} {}Z", x - 6, top + 4, x + wide / 2, top - 42,
                                  x + wide + 6, top + 4),
                      4),
                 Mix(wall, 0xA03A5E, 0.5f));
  } else {
    canvas.Paint(Rectangle(x - 5, top - 9, wide + 10, 14, 4), Mix(wall, kWhite, 0.55f));
  }
  canvas.Paint(Rectangle(x, top, wide, high + 10), wall);
  canvas.Paint(Rectangle(x + wide * 0.78f, top, wide * 0.22f, high + 10), Mix(wall, 0x8A4A8E, 0.16f));
  const int columns = static_cast<int>(wide / 34);
  const float step = wide / static_cast<float>(columns);
  for (int column = 0; column < columns; ++column) {
    for (float y = top + 16; y < kGround - 30; y += 44) {
      const float left = x + step * (static_cast<float>(column) + 0.5f) - 8;
      canvas.Paint(Rectangle(left - 3, y - 3, 22, 30, 5), Mix(wall, kWhite, 0.7f));
      canvas.Paint(Rectangle(left, y, 16, 24, 3), 0x5FA8DC);
      canvas.Paint(Rectangle(left, y, 16, 10, 3), 0xA8DCF8);
      canvas.Paint(Rectangle(left - 4, y + 25, 24, 5, 2), Mix(wall, 0xA03A5E, 0.35f));
    }
  }
}

// Bricks with a broad sprayed ribbon, all along.
void PaintStreetWall(Canvas& canvas, float top) {
  const Shape wall = Rectangle(0, top, kRound, kRise - top);
  canvas.Paint(wall, 0xE08A70);
  for (int row = 0; row < 11; ++row) {
    for (int column = 0; column < 47; ++column) {
      const float x = 45 * static_cast<float>(column) - (row % 2 == 0 ? 0.0f : 22.0f);
      const float shade = Scatter(row * 47 + column);
      canvas.Paint(Rectangle(x, top + 10 + 21 * static_cast<float>(row), 42, 18, 3),
                   Mix(0xF3A084, shade > 0.85f ? 0xFFC09C : 0xE98E73, 0.7f * shade));
    }
  }
  const auto ribbon = [&](float low, float width, const Colour& colour) {
    std::string way = fmt::format("M-40 {}", low);
    for (float x = -40; x < kRound + 40; x += 256) way += fmt::format(" q64 -46 128 0 q64 46 128 0");
    canvas.Paint(Line(way, width) & wall, colour);
  };
  // Pale, so that whoever dances before it stands out.
  const auto pale = [](const Colour& colour) { return Mix(colour, 0xFFCDB4, 0.45f); };
  ribbon(top + 66, 21, pale(kGirls)), ribbon(top + 85, 21, pale(kSun.face)),
      ribbon(top + 104, 21, pale(0x5FD4CE));
  for (int i = 0; i < 8; ++i) {
    constexpr Colour kStars[] = {0xFFF3EA, 0xFFE6A0, 0xC9F0EC};
    canvas.Paint(ClearStar(128 + 256 * static_cast<float>(i), top + 36, 18).Grown(3), kStars[i % 3]);
  }
  canvas.Paint(Rectangle(0, top - 8, kRound, 17, 5), 0xFFE0C4);
  canvas.Paint(Rectangle(0, top + 9, kRound, 9), Colour(0x8A2F4E, 0.25f), 8);
}

void PaintRoundDay(Canvas& canvas) {
  const Area area(canvas, 0, kRound);
  area.PaintFade(0, 330, 0x45AEF2, 0xC9EEFC);
  canvas.Paint(Circle(1490, 150, 84), Colour(0xFFF3B8, 0.6f), 110);
  canvas.Paint(Circle(1490, 150, 44), 0xFFF4C4, 4);
  for (int i = 0; i < 9; ++i) {
    const float x = 110 + 232 * static_cast<float>(i), y = 60 + 110 * Scatter(i + 5),
                wide = 150 + 80 * Scatter(i);
    area.PaintCloud(x, y + 7, wide, 0xA9D9F6);
    area.PaintCloud(x, y, wide, kWhite);
  }
  constexpr float kWallTop = 372;
  float x = -20;
  for (int i = 0; x < kRound; ++i) {
    const float wide = 84 + 60 * Scatter(i + 2);
    PaintTownHouse(canvas, x, wide, 110 + 120 * Scatter(i + 11), i);
    x += wide;
    if (i % 2 == 1) {  // a tree between two of them
      const Shape crown = Circle(0, 0, 34) | Circle(-25, 18, 26) | Circle(25, 18, 26);
      canvas.Paint(crown.Moved(x + 24, 338), 0x3FA86A);
      canvas.Paint(crown.Scaled(0.78f).Moved(x + 19, 330), 0x63C885);
      x += 48;
    }
  }
  PaintStreetWall(canvas, kWallTop);
  for (int i = 0; i < 8; ++i) {
    const float left = 256 * static_cast<float>(i);
    area.PaintBunting(left, left + 256, 262, 312, 6, {kGirls, kSun.face, kBoys, kWhite, kLeaf.face});
  }
}

// ---- Walls

void Spray(Canvas& canvas, const Shape& shape, const Colour& rim, const Colour& face, const Colour& gleam) {
  canvas.Paint(shape.Grown(12), kInk);
  canvas.Paint(shape.Grown(7), rim);
  canvas.Paint(shape, face);
  const Shape inner = shape.Grown(-5);
  canvas.Paint(inner - inner.Moved(3, 4), gleam);
}

// A tube full of light.
void Glow(Canvas& canvas, const Shape& edge, const Colour& colour) {
  const Shape tube = edge.Grown(4) - edge.Grown(-4);
  canvas.Paint(tube.Grown(9), colour.Faded(0.45f), 20);
  canvas.Paint(tube, colour);
  canvas.Paint(edge.Grown(1.4f) - edge.Grown(-1.4f), Mix(colour, kWhite, 0.8f));
}

Shape Heart() {
  return Path("M0 -40 C18 -72 70 -54 44 -10 L0 40 L-44 -10 C-70 -54 -18 -72 0 -40Z");
}

// What each wall shows, for children of all languages. By day it is sprayed, at night it glows.
struct WallStyle {
  Shape emblem;  // as wide as a circle of 100
  Colour disc, ring, face;
  std::vector<Colour> bands;  // sprayed along the whole wall
};

const std::vector<WallStyle>& Walls() {
  static const std::vector<WallStyle> kWalls = {
      {ClearStar(0, 3, 62), kLagoon, 0x4FDDE8, kSun.face, {0x45D3D6, kLagoon}},
      {Heart().Moved(0, 10).Scaled(1.02f),
       0x9B61E0,
       0xC79AFF,
       0xFF6FAE,
       {0xF0584F, 0xFA8038, 0xFFC92E, 0x4FBC6C, 0x2F9CEB, 0x9B61E0}},
      {Path("M-27 -42 L48 -58 V-38 L-27 -22Z", 4) | Rectangle(-27, -38, 10, 76, 3) |
           Rectangle(38, -52, 10, 76, 3) | Ellipse(-36, 42, 40, 30).Turned(-15, {-36, 42}) |
           Ellipse(29, 28, 40, 30).Turned(-15, {29, 28}),
       0x4C6BEA,
       0x6FA8FF,
       0x8CF5E6,
       {0x7380F4, 0x5B66E6}},
      {Path("M-49 34 L-60 -24 L-27 -3 L0 -42 L27 -3 L60 -24 L49 34Z", 5) | Circle(-60, -27, 8) |
           Circle(0, -45, 8) | Circle(60, -27, 8),
       kCoral,
       0xFFA45E,
       kSun.face,
       {kGirls, 0xFF9CC4}}};
  return kWalls;
}

void PaintBands(Canvas& canvas, const std::vector<Colour>& bands, const Colour& wall, float share) {
  const float width = 62 / static_cast<float>(bands.size());
  for (std::size_t i = 0; i < bands.size(); ++i) {
    std::string way = fmt::format("M-256 {}", 196 + width * static_cast<float>(i));
    for (float x = -256; x < kWallWide + 256; x += 512) way += " q128 -74 256 0 q128 74 256 0";
    canvas.Paint(Line(way, width + 1), Mix(wall, bands[i], share));
  }
}

// Small ones fly along the bands, away from the large one.
void PaintTrail(Canvas& canvas, const WallStyle& style, Hour hour, const WallSign& sign) {
  constexpr float kStep = 92;
  for (int i = 0; static_cast<float>(i) * kStep < kWallWide; ++i) {
    const float x = kStep * (static_cast<float>(i) + 0.5f),
                wave = std::sin((x / 256 + 1) * std::numbers::pi_v<float>);
    if (std::abs(x - sign.x) < sign.radius + 50) continue;
    const float size = 0.19f + 0.13f * Scatter(i + 3), y = 227 - 37 * wave + (i % 2 == 0 ? -66.0f : 4.0f);
    const Shape one = style.emblem.Scaled(size).Turned(40 * Scatter(i) - 20, {0, 0}).Moved(x, y);
    const Colour face = i % 2 == 1 ? style.ring : hour == Hour::Night ? style.face : style.disc;
    if (hour == Hour::Night) {
      canvas.Paint(one.Grown(6), face.Faded(0.4f), 14);
      canvas.Paint(one, Mix(face, kWhite, 0.35f));
    } else {
      canvas.Paint(one.Grown(4), kWhite);
      canvas.Paint(one, face);
    }
  }
}

void PaintSign(Canvas& canvas, const WallStyle& style, Hour hour, const WallSign& sign) {
  const Shape disc = Circle(sign.x, sign.y, sign.radius),
              emblem = style.emblem.Scaled(sign.radius / 100).Moved(sign.x, sign.y);
  if (hour == Hour::Night) {
    canvas.Paint(disc.Grown(16), style.ring.Faded(0.35f), 44);
    canvas.Paint(disc, 0x2C2070);
    canvas.Paint(disc.Grown(-sign.radius * 0.4f), style.ring.Faded(0.3f), sign.radius * 0.9f);
    Glow(canvas, disc.Grown(-9), style.ring);
    canvas.Paint(emblem, style.face.Faded(0.42f));
    return Glow(canvas, emblem, style.face);
  }
  canvas.Paint(disc.Moved(0, 5), Colour(0x7A2F3E, 0.35f), 8);
  canvas.Paint(disc, kWhite);
  canvas.Paint(disc.Grown(-8), style.disc);
  canvas.Paint(disc.Grown(-sign.radius * 0.22f), Mix(style.disc, kWhite, 0.22f));
  Spray(canvas, emblem, kWhite, style.face, kWhite.Faded(0.8f));
}

// ---- Floors

// Darker towards its edge.
void PaintDisc(Canvas& canvas, float radius, const Colour& middle, const Colour& edge) {
  constexpr float kStep = 6;
  for (float at = radius; at > 0; at -= kStep) {
    const float share = at / radius;
    canvas.Paint(Circle(kFloor / 2, kFloor / 2, at), Mix(middle, edge, share * share));
  }
}

// Polished tiles: each mirrors a little more or less light than its neighbours.
void PaintTiles(Canvas& canvas, float from, float to, int rings, int tiles) {
  constexpr float c = kFloor / 2;
  const float step = (to - from) / static_cast<float>(rings), angle = 360.0f / static_cast<float>(tiles);
  const float half = to * std::tan(glm::radians(angle / 2)) - 1.2f;
  const Shape wedge = Path(fmt::format("M0 0 L{} {} H{}Z", -half, -to, half));
  for (int ring = 0; ring < rings; ++ring) {
    const Shape band = Ring(c, c, from + step * (static_cast<float>(ring) + 0.5f), step - 3);
    for (int i = 0; i < tiles; ++i) {
      const float light = Scatter(ring * tiles + i);
      canvas.Paint(
          wedge.Turned(angle * (static_cast<float>(i) + 0.5f), {0, 0}).Moved(c, c) & band,
          light > 0.5f ? kWhite.Faded(0.34f * (light - 0.4f)) : Colour(0x1A1050, 0.24f * (0.5f - light)));
    }
  }
}

// The light of the lamps above, in the middle, where everybody dances.
void PaintShine(Canvas& canvas, float radius) {
  constexpr float c = kFloor / 2;
  canvas.Paint(Circle(c, c, radius * 0.45f), kWhite.Faded(0.3f), radius * 0.8f);
}

constexpr float kInner = kFloor / 2 * kLampsFrom;

void PaintRimLamps(Canvas& canvas, const Colour& rim) {
  constexpr float c = kFloor / 2;
  constexpr int kLamps = 40;
  canvas.Paint(Ring(c, c, (c + kInner) / 2, c - kInner + 4), rim);
  canvas.Paint(Ring(c, c, c - 3, 6), Mix(rim, kWhite, 0.6f));
  canvas.Paint(Ring(c, c, kInner + 2, 6), Mix(rim, kWhite, 0.75f));
  for (int i = 0; i < kLamps; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kLamps,
                far = (c + kInner) / 2 + 1;
    const Shape lamp = Circle(c + far * std::sin(turn), c + far * std::cos(turn), 8.5f);
    const bool isOn = i % 4 != 3;
    if (isOn) canvas.Paint(lamp.Grown(5), Colour(0xFFE27A, 0.6f), 9);
    canvas.Paint(lamp, isOn ? (i % 4 == 1 ? Colour(0xFFFFFF) : Colour(0xFFE268)) : Mix(rim, 0x1A1050, 0.4f));
  }
}

void PaintFloorStar(Canvas& canvas, float size, const Colour& shadow) {
  constexpr float c = kFloor / 2;
  const Shape star = ClearStar(c, c, size);
  canvas.Paint(star.Grown(24), shadow.Faded(0.35f), 14);
  canvas.Paint(star.Grown(15), kWhite);
  PaintCutStar(canvas, c, c, size, 0xFFE05A, 0xFFBF26);
}

void PaintRays(Canvas& canvas) {
  constexpr float c = kFloor / 2;
  PaintDisc(canvas, kInner, 0xFF9CC4, 0xE8508F);
  const Shape disc = Circle(c, c, kInner);
  for (int i = 0; i < 12; ++i)
    canvas.Paint(Path("M0 0 L-44 -360 H44Z").Turned(30 * static_cast<float>(i), {0, 0}).Moved(c, c) & disc,
                 kWhite.Faded(0.2f));
  PaintFloorStar(canvas, 270, 0x8A1F56);
}

void PaintStarGround(Canvas& canvas) {
  PaintDisc(canvas, kInner, 0x3FDDE0, 0x1193A8);
  PaintTiles(canvas, 60, kInner, 5, 30);
  PaintFloorStar(canvas, 282, 0x0A4C66);
}

void PaintWheel(Canvas& canvas) {
  constexpr float c = kFloor / 2;
  constexpr Colour kWedges[] = {0xF0609E, 0xFFC92E, 0x2F9CEB, 0x35BF6B};
  const Shape disc = Circle(c, c, kInner);
  for (int i = 0; i < 16; ++i)
    canvas.Paint(Path("M0 0 L-76 -380 H76Z").Turned(22.5f * static_cast<float>(i), {0, 0}).Moved(c, c) & disc,
                 kWedges[i % 4]);
  canvas.Paint(Ring(c, c, kInner - 20, 60), Colour(0x2D2A5C, 0.3f), 60);
  PaintTiles(canvas, 118, kInner, 4, 16);
  for (int i = 0; i < 16; ++i)
    canvas.Paint(
        Line("M0 -110 V-350", 4).Turned(22.5f * (static_cast<float>(i) + 0.5f), {0, 0}).Moved(c, c) & disc,
        kWhite.Faded(0.8f));
  canvas.Paint(Circle(c, c, 118), kWhite);
  canvas.Paint(Circle(c, c, 104), 0x6A4FD0);
  PaintCutStar(canvas, c, c, 92, 0xFFE05A, 0xFFBF26);
}

void PaintHearts(Canvas& canvas) {
  constexpr float c = kFloor / 2;
  PaintDisc(canvas, kInner, 0xC08BFF, 0x7A3FC8);
  PaintTiles(canvas, 170, kInner, 3, 32);
  for (int i = 0; i < 8; ++i) {
    const Shape heart = Heart().Moved(0, -258).Turned(45 * static_cast<float>(i), {0, 0}).Moved(c, c);
    canvas.Paint(heart.Grown(9), i % 2 == 0 ? kGirls : Colour(0xFFFFFF));
    canvas.Paint(heart, i % 2 == 0 ? Colour(0xFFFFFF) : Colour(0xFF7AB8));
  }
  canvas.Paint(Circle(c, c, 168), kWhite);
  canvas.Paint(Circle(c, c, 154), kGirls);
  canvas.Paint(Circle(c, c, 120), 0xFF8CBC);
  canvas.Paint(Heart().Scaled(1.7f).Moved(c, c + 14).Grown(8), kWhite);
  canvas.Paint(Heart().Scaled(1.7f).Moved(c, c + 14), kGirls);
}

void PaintRecord(Canvas& canvas) {
  constexpr float c = kFloor / 2;
  PaintDisc(canvas, kInner, 0x4A4690, 0x1E1A4C);
  for (float radius = 160; radius < kInner; radius += 15) canvas.Paint(Ring(c, c, radius, 3), 0x5A56A4);
  const Shape disc = Circle(c, c, kInner);
  constexpr Colour kGleams[] = {0xFF7AB8, 0x4FDDE8, 0xFFD84A, 0xC79AFF};
  for (int i = 0; i < 4; ++i)  // as it mirrors lamps
    canvas.Paint(
        Path("M0 0 L-52 -380 H52Z").Turned(90 * static_cast<float>(i) + 30, {0, 0}).Moved(c, c) & disc,
        kGleams[i].Faded(0.4f), 34);
  canvas.Paint(Circle(c, c, 148), kWhite);
  canvas.Paint(Circle(c, c, 136), kCoral);
  canvas.Paint(Circle(c, c, 106), kSun.face);
  canvas.Paint(ClearStar(c, c, 76).Grown(4), kWhite);
}

struct Ground {
  void (*paint)(Canvas&);
  Colour rim;
};
// The intro's, then those among which players choose.
constexpr Ground kGrounds[] = {{PaintRays, 0xB03A80},
                               {PaintStarGround, 0x7541B6},
                               {PaintWheel, 0x4A3BA8},
                               {PaintHearts, 0xB03A80},
                               {PaintRecord, 0x2A2368}};

}  // namespace

void PaintRound(Canvas& canvas, Hour hour) {
  if (hour == Hour::Night) return PaintRoundNight(canvas);
  PaintRoundDay(canvas);
}

void PaintField(Canvas& canvas, Hour hour, float middle) {
  constexpr float c = kField / 2;
  const bool isNight = hour == Hour::Night;
  const Colour edge = isNight ? 0x2A2168 : 0xE59A62, near = isNight ? 0x8A6BE0 : 0xFFE2A6;
  canvas.Paint(Rectangle(0, 0, kField, kField), edge);
  for (float radius = 190; radius > 40; radius -= 3) {
    const float share = (radius - 40) / 150;
    canvas.Paint(Circle(c, middle, radius), Mix(near, edge, share * (2 - share)), 4);
  }
  constexpr Colour kPools[] = {0xFF7AB8, 0x4FDDE8, 0xFFD84A, 0xC79AFF};
  for (int i = 0; isNight && i < 14; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * (static_cast<float>(i) + 0.5f) / 14;
    canvas.Paint(Circle(c + 86 * std::sin(turn), middle + 86 * std::cos(turn), 7), kPools[i % 4].Faded(0.5f),
                 20);
  }
  // Painted on the street.
  for (const float radius : {66.0f, 74.0f})
    canvas.Paint(Ring(c, middle, radius, 2.6f), isNight ? Colour(0xC9B6FF, 0.5f) : Colour(0xFFFFFF, 0.75f));
}

void PaintGraffiti(Canvas& canvas, int number, Hour hour, const WallSign& sign) {
  const bool isNight = hour == Hour::Night;
  // The bricks are quiet: people stand before them.
  canvas.Paint(Rectangle(0, 0, kWallWide, kWallHigh), isNight ? 0x4D3C9C : 0xE08A70);
  const int columns = static_cast<int>(kWallWide / 64) + 2;
  for (int row = 0; row < 10; ++row) {
    for (int column = 0; column < columns; ++column) {
      const float light = Scatter(row * columns + column);
      canvas.Paint(Rectangle(64 * static_cast<float>(column) - (row % 2 == 0 ? 0.0f : 32.0f),
                             3 + 32 * static_cast<float>(row), 60, 28, 4),
                   isNight ? Mix(0x6350B8, 0x5846A8, light) : Mix(0xF3A084, 0xEB9478, light));
    }
  }
  const WallStyle& style = Walls()[static_cast<std::size_t>(number - 1)];
  PaintBands(canvas, style.bands, isNight ? 0x5E4CB0 : 0xFFC4A8, isNight ? 0.4f : 0.66f);
  const Colour stone = isNight ? 0x8C78DC : 0xFFD9C0, shade = isNight ? 0x2A1D6E : 0xA8503C;
  canvas.Paint(Rectangle(0, 16, kWallWide, 7), shade.Faded(0.35f), 6);
  canvas.Paint(Rectangle(0, 0, kWallWide, 16), stone);
  PaintTrail(canvas, style, hour, sign);
  PaintSign(canvas, style, hour, sign);
}

void PaintGround(Canvas& canvas, int number) {
  const Ground& ground = kGrounds[number];
  ground.paint(canvas);
  PaintShine(canvas, kInner);
  PaintRimLamps(canvas, ground.rim);
}

int CountWalls() {
  return static_cast<int>(Walls().size());
}

int CountGrounds() {
  return static_cast<int>(std::size(kGrounds)) - 1;
}

}  // namespace art
