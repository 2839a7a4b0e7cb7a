#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <tuple>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

// Where a photo can be taken. The camera sees the horizon at kHorizon, and feet on the ground at kFeet: what
// is painted fits under them.
namespace art {
namespace {

constexpr float kHorizon = 250, kFeet = 672;

// Fades from its middle to its edge, where nothing of it is left.
void Glow(Canvas& canvas, Point middle, float width, float height, const Colour& colour) {
  const float least = std::min(width, height);
  const int steps = std::clamp(static_cast<int>(least / 6), 6, 40);
  for (int i = 1; i <= steps; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(steps);
    canvas.Paint(Ellipse(middle.x, middle.y, width * share, height * share),
                 colour.Faded(3 * (1.02f - share) / static_cast<float>(steps)),
                 2 * least / static_cast<float>(steps));
  }
}

// From 0 to 1, as if thrown with dice, but the same each time.
float Chance(int number, int salt) {
  std::uint32_t bits =
      static_cast<std::uint32_t>(number) * 374761393u + static_cast<std::uint32_t>(salt) * 668265263u;
  bits = (bits ^ (bits >> 13)) * 1274126177u;
  return static_cast<float>((bits ^ (bits >> 16)) & 0xFFFF) / 65535;
}

// Lights far away, out of focus.
void PaintSparks(const Area& area, float top, float bottom, int count,
                 std::initializer_list<Colour> colours) {
  for (int i = 0; i < count; ++i) {
    const float x = area.Left() + (area.Right() - area.Left()) * Chance(i, 3),
                y = top + (bottom - top) * Chance(i, 7), size = 5 + 15 * Chance(i, 11);
    const Colour& colour = colours.begin()[static_cast<std::size_t>(i) % colours.size()];
    area.Paint(Circle(x, y, size), colour.Faded(0.16f + 0.22f * Chance(i, 5)));
  }
}

// ---- On stage

void PaintBeam(Canvas& canvas, float from, float to, float wide, const Colour& colour) {
  const Shape beam =
      Path(fmt::format("M{} 34 H{} L{} {} H{}Z", from - 12, from + 12, to + wide, kFeet, to - wide));
  canvas.Paint(beam, colour.Faded(0.20f), 34);
  canvas.Paint(beam.Grown(-18), colour.Faded(0.12f), 30);
}

void PaintDrape(const Area& area, float x, bool isLeft) {
  for (int i = 0; i < 7; ++i) {
    const float at = x + (isLeft ? 1.0f : -1.0f) * 46 * static_cast<float>(i);
    const float low = 690 - 16 * static_cast<float>(i);
    area.Paint(Rectangle(at - 26, -40, 52, low + 40, 20), i % 2 == 0 ? 0xD8325F : 0xEE4A72);
    area.Paint(Rectangle(at - 14, -40, 9, low + 16, 4), Colour(0xFF9AB2, 0.5f));
    area.Paint(Rectangle(at + 14, -40, 12, low + 28, 6), Colour(0x7E1448, 0.35f));
  }
}

void PaintStage(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 300, 0x2A1A66, 0x7A2E9E);
  area.PaintFade(300, 500, 0x7A2E9E, 0xD94C9C);
  constexpr Point kStar(630, 292);
  Glow(canvas, kStar, 1300, 900, Colour(0xFF7AC0, 0.6f));
  for (int i = 0; i < 16; ++i)
    canvas.Paint(Path("M0 0 L-46 -900 H46Z")
                         .Turned(22.5f * static_cast<float>(i) + 6, {0, 0})
                         .Moved(kStar.x, kStar.y) &
                     Rectangle(kLeft, 0, kRight - kLeft, 500),
                 Colour(0xFFB6E0, 0.11f), 12);

  // A star of lamps, round whoever stands before it.
  const Shape star = Star(kStar.x, kStar.y, 292, 5, 0.56f).Grown(20);
  canvas.Paint(star.Grown(30), Colour(0xFFD36B, 0.5f), 60);
  canvas.Paint(star, 0x5A1F86);
  canvas.Paint(star.Grown(-7), kSun.face);
  canvas.Paint(star.Grown(-42), 0xE0589F);
  canvas.Paint(star.Grown(-50), 0x8A3BB0);
  Glow(canvas, kStar, 420, 420, Colour(0xFF9AD0, 0.5f));
  for (int i = 0; i < 10; ++i) {
    const auto corner = [&](int number) {
      const float turn = 0.628319f * static_cast<float>(number), far = number % 2 == 0 ? 284.0f : 166.0f;
      return kStar + far * Point(std::sin(turn), -std::cos(turn));
    };
    const Point from = corner(i), way = corner(i + 1) - from;
    for (int lamp = 0; lamp < 4; ++lamp) {
      const Point at = from + way * (static_cast<float>(lamp) / 4);
      Glow(canvas, at, 46, 46, Colour(0xFFFFFF, 0.7f));
      canvas.Paint(Circle(at.x, at.y, 9), 0xFFFBE6);
    }
  }

  // Shining boards, with the star in them.
  area.PaintFade(496, kHeight, 0xA2379F, 0x5B2A9A);
  for (int i = -16; i <= 16; ++i) {
    const float slope = static_cast<float>(i) * 0.36f;
    canvas.Paint(Path(fmt::format("M{} 500 H{} L{} 768 H{}Z", 630 + slope * 250 - 1, 630 + slope * 250 + 1,
                                  630 + slope * 520 + 2.5f, 630 + slope * 520 - 2.5f)),
                 Colour(0xFFB6E8, 0.14f));
  }
  Glow(canvas, {630, 560}, 900, 150, Colour(0xFFC1E6, 0.55f));
  for (int i = 0; i < 27; ++i) {
    const float x = kLeft + 32 + 68 * static_cast<float>(i);
    Glow(canvas, {x, 498}, 70, 50, Colour(0xFFE7A0, 0.6f));
    area.Paint(Circle(x, 498, 9), 0xFFF6D2);
  }
  area.PaintBand(506, 514, Colour(0x3A1470, 0.5f));
  for (float x : {170.0f, 1050.0f}) area.PaintSpeaker(x, 330, 128, 0x4A2387, 0x2A1258, 0xB46BE0);

  PaintBeam(canvas, 130, 470, 120, 0xBDF3FF), PaintBeam(canvas, 380, 560, 120, 0xFFF3C8);
  PaintBeam(canvas, 880, 700, 120, 0xFFF3C8), PaintBeam(canvas, 1130, 790, 120, 0xBDF3FF);
  Glow(canvas, {630, kFeet}, 760, 150, Colour(0xFFE3F4, 0.75f));
  area.PaintBand(16, 32, 0x1C1148);
  for (float x : {130.0f, 380.0f, 880.0f, 1130.0f}) {
    area.Paint(Rectangle(x - 26, 20, 52, 36, 10), 0x352070);
    Glow(canvas, {x, 56}, 90, 60, kWhite.Faded(0.8f));
  }
  PaintDrape(area, kLeft + 20, true), PaintDrape(area, kRight - 20, false);
  PaintSparks(area, 60, 470, 46, {0xFFC1E6, 0xFFE58A, 0x9BE9FF});
}

// ---- At the sea, in the evening

Shape Frond(float long_, float turn, float droop) {
  const Shape leaf = Path(fmt::format("M0 -9 Q{} {} {} {} Q{} {} 0 11Z", long_ * 0.5f, -droop * 1.15f, long_,
                                      droop * 0.7f, long_ * 0.52f, -droop * 0.42f));
  return leaf.Turned(turn, {0, 0});
}

void PaintPalm(const Area& area, float x, float foot, float top, float lean, float size) {
  const Colour trunk = 0x7A3F6B, light = 0xE98474, leaf = 0x2F6B74, rim = 0x6FA46E;
  const Shape stem = Path(fmt::format("M{} {} Q{} {} {} {} L{} {} Q{} {} {} {}Z", x - 24 * size, foot, x - 10,
                                      (foot + top) / 2, x + lean - 9 * size, top, x + lean + 9 * size, top,
                                      x + 22 * size, (foot + top) / 2, x + 24 * size, foot));
  area.Paint(stem, trunk);
  area.Paint(stem - stem.Moved(-7 * size, 0), light);
  for (int i = 0; i < 9; ++i) {
    const float share = static_cast<float>(i) / 9, y = foot + (top - foot) * share;
    area.Paint(
        Line(fmt::format("M{} {} q{} 8 {} 0", x + lean * share * share - 18 * size, y, 18 * size, 36 * size),
             3) &
            stem,
        Colour(0x4A2050, 0.5f));
  }
  struct Leaf {
    float long_, turn, droop;
  };
  constexpr Leaf kLeaves[] = {{210, -8, 70},   {190, 32, 70},   {200, -48, 60}, {205, 188, -70},
                              {185, 148, -70}, {200, 228, -60}, {150, 78, 40}};
  for (const Leaf& one : kLeaves) {
    const Shape frond = Frond(one.long_ * size, one.turn, one.droop * size).Moved(x + lean, top);
    area.Paint(frond, leaf);
    area.Paint(frond - frond.Moved(0, 7 * size), rim);
  }
  area.Paint(Circle(x + lean - 12 * size, top + 15 * size, 14 * size) |
                 Circle(x + lean + 13 * size, top + 17 * size, 14 * size),
             0x8A4A3E);
}

void PaintBeach(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 110, 0x6D5BC4, 0xC56CC0);
  area.PaintFade(110, 190, 0xC56CC0, 0xFF8F8F);
  area.PaintFade(190, kHorizon, 0xFF8F8F, 0xFFD08A);
  constexpr Point kSunset(860, 214);
  Glow(canvas, kSunset, 900, 560, Colour(0xFFE08E, 0.75f));
  canvas.Paint(Circle(kSunset.x, kSunset.y, 100), Colour(0xFFF0B4, 0.6f), 44);
  area.Paint(Circle(kSunset.x, kSunset.y, 84), 0xFFF6CF);
  struct Cloud {
    float x, y, wide;
  };
  for (const Cloud& cloud : {Cloud{250, 96, 330},
                             {470, 58, 210},
                             {1130, 84, 360},
                             {1350, 140, 240},
                             {30, 168, 260},
                             {640, 150, 230}}) {
    area.PaintCloud(cloud.x, cloud.y + 5, cloud.wide, Colour(0xB45FB4, 0.45f));
    area.PaintCloud(cloud.x, cloud.y, cloud.wide, Colour(0xFFC0AE, 0.9f));
  }

  area.PaintFade(kHorizon, 360, 0xFFA98A, 0xB678B8);
  area.PaintFade(360, 520, 0xB678B8, 0x4FA7BE);
  area.PaintBand(kHorizon - 1, kHorizon + 3, Colour(0xFFE9B0, 0.9f));
  for (int i = 0; i < 24; ++i) {  // the sun's road
    const float share = static_cast<float>(i) / 24, y = kHorizon + 8 + 236 * share * (0.4f + 0.6f * share),
                wide = (46 + 150 * share) * (0.55f + 0.45f * Chance(i, 2));
    area.Paint(Rectangle(kSunset.x - wide + 44 * (Chance(i, 9) - 0.5f), y, 2 * wide, 4 + 5 * share, 4),
               Colour(0xFFF0BC, 0.8f - 0.4f * share));
  }
  for (int i = 0; i < 46; ++i) {
    const float share = Chance(i, 4), y = kHorizon + 20 + 220 * share, x = kLeft + 1794 * Chance(i, 8);
    area.Paint(Rectangle(x, y, 40 + 80 * share, 3 + 2 * share, 2), Colour(0xFFD7CC, 0.35f));
  }
  const Shape boat = Path("M-34 0 H34 L24 16 H-24Z", 4), sail = Path("M-2 -6 V-66 L-30 -6Z", 3),
              jib = Path("M4 -6 V-56 L26 -6Z", 3);
  area.Paint(boat.Moved(300, 272), 0x8A3F7A);
  area.Paint(sail.Moved(300, 272), 0xFFF3E2), area.Paint(jib.Moved(300, 272), 0xFF8F7A);

  // The last wave, and wet sand before it.
  const auto shore = [](float y) {
    return Path(fmt::format(
        "M-240 {0} C-60 {1} 120 {2} 330 {0} C560 {3} 700 {2} 930 {0} C1140 {1} 1330 {2} 1620 {0} V900 H-240Z",
        y, y - 26, y + 26, y - 20));
  };
  area.Paint(shore(488), kWhite.Faded(0.55f));
  area.Paint(shore(497), 0x8FCFCF);
  area.Paint(shore(516), 0xFFF6EE);
  area.Paint(shore(530), 0xDFA08E);
  canvas.Paint(shore(560) & Rectangle(kLeft, 0, kRight - kLeft, kHeight), 0xF7C695, 36);
  canvas.Paint(Rectangle(kLeft - 100, 640, 2000, 300), Colour(0xFFE2B4, 0.9f), 130);
  Glow(canvas, {820, 640}, 1200, 240, Colour(0xFFF0C8, 0.6f));
  for (int i = 0; i < 90; ++i)
    area.Paint(Ellipse(kLeft + 1794 * Chance(i, 6), 592 + 170 * Chance(i, 10), 7, 4),
               Colour(0xC98462, 0.35f));

  // What the sea has left.
  const Shape fish = Star(0, 0, 30, 5, 0.5f).Grown(7);
  area.Paint(fish.Turned(20, {0, 0}).Stretched(1, 0.62f).Moved(338, 716), Colour(0xA85A48, 0.35f));
  area.Paint(fish.Turned(20, {0, 0}).Stretched(1, 0.62f).Moved(336, 709), 0xFF7A62);
  for (int i = 0; i < 5; ++i)
    area.Paint(Circle(336 + 14 * std::sin(1.2566f * static_cast<float>(i) + 0.35f),
                      709 - 9 * std::cos(1.2566f * static_cast<float>(i) + 0.35f), 2.6f),
               0xFFC2AE);
  const Shape shell = Path("M0 20 L-26 -2 C-24 -22 -8 -28 0 -28 C8 -28 24 -22 26 -2Z", 4);
  area.Paint(shell.Moved(946, 716), Colour(0xA85A48, 0.35f));
  area.Paint(shell.Moved(944, 710), 0xFFF0E6);
  area.Paint(Line("M0 16 L-16 -8 M0 16 L-6 -20 M0 16 L6 -20 M0 16 L16 -8", 3).Moved(944, 710), 0xF5B3A6);

  // A board, stuck in the sand.
  const Shape board =
      Path("M0 -190 C46 -130 50 20 34 150 H-34 C-50 20 -46 -130 0 -190Z").Turned(9, {0, 0}).Moved(296, 500);
  Glow(canvas, {304, 654}, 230, 52, Colour(0x8A4A5A, 0.5f));
  area.Paint(board, 0x2FB6BE);
  area.Paint(board & Rectangle(-42, -400, 30, 700).Turned(9, {0, 0}).Moved(296, 500), kSun.face);
  area.Paint(board & Rectangle(8, -400, 12, 700).Turned(9, {0, 0}).Moved(296, 500), kWhite);
  area.Paint(board - board.Moved(-8, -3), Colour(0x17586E, 0.45f));
  area.Paint(Ellipse(286, 658, 128, 34), 0xFBD6A2), area.Paint(Ellipse(280, 653, 84, 18), 0xFFE4BC);
  const Shape flower = Circle(0, -17, 13) | Circle(16, -5, 13) | Circle(10, 14, 13) | Circle(-10, 14, 13) |
                       Circle(-16, -5, 13);
  area.Paint(flower.Moved(300, 470), kGirls), area.Paint(Circle(300, 470, 9), 0xFFF3C8);

  PaintPalm(area, 116, 800, 210, 62, 1.12f);
  PaintPalm(area, 1306, 800, 150, -70, 1.2f);
}

// ---- Over the roofs, at night

void PaintNeon(Canvas& canvas, std::string_view icon, Point middle, float size, const Colour& colour) {
  const Shape sign =
      FindIcon(icon).Outline().Scaled(size / 100).Moved(middle.x - size / 2, middle.y - size / 2);
  canvas.Paint(sign.Grown(16), colour.Faded(0.55f), 40);
  canvas.Paint(sign.Grown(5) - sign.Grown(-1), colour);
  canvas.Paint(sign.Grown(3) - sign.Grown(1), kWhite.Faded(0.9f));
}

void PaintRow(Canvas& canvas, float ground, float tallest, int salt, const Colour& top, const Colour& bottom,
              float windows) {
  const Area area(canvas);
  int number = salt;
  for (float x = kLeft - 20; x < kRight; ++number) {
    const float wide = 74 + 62 * Chance(number, 1), high = tallest * (0.45f + 0.55f * Chance(number, 5)),
                roof = ground - high;
    const Shape house = Rectangle(x, roof, wide, high + 60, 6);
    area.Paint(house, top);
    canvas.Paint(Rectangle(x, ground - high * 0.35f, wide, high, 0) & house &
                     Rectangle(kLeft, 0, kRight - kLeft, kHeight),
                 bottom, high * 0.6f);
    if (number % 3 == 0)
      area.Paint(Rectangle(x + wide / 2 - 2, roof - 38, 4, 42), top),
          area.Paint(Circle(x + wide / 2, roof - 38, 4), 0xFF6B7A);
    for (float y = roof + 16; y < ground - 8; y += 23) {
      for (float at = x + 12; at < x + wide - 16; at += 19) {
        const int which = static_cast<int>(at * 3 + y * 7) + number;
        constexpr Colour kWindows[] = {0xFFDf8A, 0xFFC56B, 0xFFF1C2, 0x9FE3FF};
        if (Chance(which, 3) < windows) area.Paint(Rectangle(at, y, 10, 13, 2), kWindows[which % 4]);
      }
    }
    x += wide + 5;
  }
}

void PaintTub(Canvas& canvas, const Area& area, float x, const Colour& side, const Colour& rim) {
  Glow(canvas, {x, 641}, 250, 56, Colour(0x2A1650, 0.6f));
  area.Paint(Path("M-58 0 H58 L46 92 H-46Z", 10).Moved(x, 548), side);
  area.Paint(Rectangle(x - 64, 540, 128, 22, 9), rim);
}

// Sits on the railing, and wants to be in the photo.
void PaintCat(const Area& area, Point seat) {
  const Shape ears = Path("M-22 -84 L-19 -112 L-2 -96Z M22 -84 L19 -112 L2 -96Z", 3);
  const Shape cat = Ellipse(0, -32, 52, 68) | Ellipse(0, -82, 50, 42) | ears | Ellipse(-10, -3, 18, 12) |
                    Ellipse(10, -3, 18, 12) | Line("M20 -10 C52 4 50 44 30 58", 9);
  const auto paint = [&](const Shape& shape, const Colour& colour) {
    area.Paint(shape.Moved(seat.x, seat.y), colour);
  };
  paint(cat, 0xF2935A);
  paint(cat - cat.Moved(4, 5), 0xFFD2A6);
  paint(Ellipse(2, -34, 26, 44), 0xFFE9D2);
  paint(Line("M0 -101 V-94 M-8 -99 L-6 -93 M8 -99 L6 -93", 3), 0xC9652F);
  for (const float x : {-11.0f, 11.0f}) {
    paint(Ellipse(x, -84, 9, 12), 0x3A1B3C);
    paint(Circle(x - 1.5f, -87, 2), kWhite);
  }
  paint(Path("M-4 -76 H4 L0 -71Z", 1), 0xE0507F);
}

void PaintRoof(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 210, 0x1B1C5C, 0x4C3AA0);
  area.PaintFade(210, 470, 0x4C3AA0, 0xE56FA6);
  for (int i = 0; i < 110; ++i)
    area.Paint(Circle(kLeft + 1794 * Chance(i, 2), 230 * Chance(i, 6), i % 5 == 0 ? 3.0f : 1.6f),
               kWhite.Faded(0.4f + 0.5f * Chance(i, 9)));
  Glow(canvas, {938, 128}, 420, 420, Colour(0xFFF0C0, 0.4f));
  area.Paint(Circle(938, 128, 62), 0xFFF6D8);
  area.Paint(Circle(920, 110, 12) | Circle(958, 142, 16) | Circle(930, 156, 7), 0xF3DFB0);
  PaintRow(canvas, 470, 250, 3, 0x6A4BB4, 0xB863B4, 0.25f);
  PaintRow(canvas, 484, 190, 40, 0x41318E, 0x7C479F, 0.5f);
  PaintNeon(canvas, "music", {372, 318}, 78, 0x5FE6FF);
  PaintNeon(canvas, "heart", {1012, 312}, 74, 0xFF5FA8);
  PaintRow(canvas, 500, 112, 77, 0x2A2268, 0x4A348A, 0.6f);

  // The terrace: boards, a railing, lamps on strings.
  area.PaintFade(500, kHeight, 0x8A4A6E, 0xC9806A);
  for (int i = -18; i <= 18; ++i) {
    const float slope = static_cast<float>(i) * 0.33f;
    canvas.Paint(Path(fmt::format("M{} 500 H{} L{} 768 H{}Z", 630 + slope * 250 - 1, 630 + slope * 250 + 1,
                                  630 + slope * 520 + 3, 630 + slope * 520 - 3)),
                 Colour(0x5A2A5A, 0.5f));
  }
  area.PaintBand(500, 520, Colour(0x2A1650, 0.5f));
  area.Paint(Rectangle(kLeft, 404, kRight - kLeft, 100), Colour(0xBFD8FF, 0.13f));
  area.PaintBand(396, 408, 0xFFD9A0);
  for (float x = kLeft + 20; x < kRight; x += 172) area.Paint(Rectangle(x, 396, 9, 122, 3), 0xF2B67E);
  Glow(canvas, {630, kFeet}, 1000, 260, Colour(0xFFE0A0, 0.6f));
  constexpr float kSpan = 460;
  for (int span = -1; span < 4; ++span) {
    const float left = kLeft + 40 + kSpan * static_cast<float>(span) + 120;
    area.Paint(Line(fmt::format("M{} 20 Q{} 150 {} 20", left, left + kSpan / 2, left + kSpan), 3.5f),
               0x2A1650);
    for (int lamp = 0; lamp < 8; ++lamp) {
      const float share = (static_cast<float>(lamp) + 0.5f) / 8, x = left + kSpan * share,
                  y = 20 + 260 * share * (1 - share) + 12;
      Glow(canvas, {x, y}, 66, 66, Colour(0xFFD98A, 0.6f));
      area.Paint(Circle(x, y, 9.5f), 0xFFF7DA);
    }
  }
  PaintTub(canvas, area, 214, 0xF2705E, 0xFF8F78);
  const Shape bush =
      Circle(214, 486, 60) | Circle(168, 512, 40) | Circle(260, 512, 40) | Circle(214, 440, 38);
  area.Paint(bush, 0x2E8A78);
  area.Paint(bush - bush.Moved(6, 10), 0x58B88C);
  for (int i = 0; i < 9; ++i)
    area.Paint(Circle(148 + 132 * Chance(i, 2), 430 + 96 * Chance(i, 7), 5.5f) & bush, 0xFFE9A8);

  PaintTub(canvas, area, 1036, 0x2FA7B8, 0x5CC9D2);
  for (const auto& [x, y, size] :
       {std::tuple(984.0f, 462.0f, 0.9f), {1086.0f, 452.0f, 0.96f}, {1034.0f, 424.0f, 1.2f}}) {
    area.Paint(Line(fmt::format("M1036 552 Q{} 510 {} {}", (x + 1036) / 2, x, y), 7), 0x2E8A78);
    area.Paint(Ellipse((x + 1036) / 2 + 14, (y + 552) / 2 + 12, 54, 24), 0x3E9F80);
    for (int leaf = 0; leaf < 8; ++leaf)
      area.Paint(
          Ellipse(0, -23, 20, 32).Turned(45 * static_cast<float>(leaf), {0, 0}).Scaled(size).Moved(x, y),
          leaf % 2 == 0 ? 0xFF7FB4 : 0xFF9CC6);
    area.Paint(Circle(x, y, 14 * size), kSun.face);
  }
  PaintCat(area, {892, 400});
  PaintSparks(area, 250, 480, 30, {0xFFC56B, 0xFF8FC0, 0x9FE3FF});
}

// ---- Round the picture

// A small photo in which fingers show what they can do.
void DrawTip(Canvas& canvas) {
  const Shape paper = Rectangle(0, 0, 214, 131, 22);
  canvas.Paint(paper.Moved(0, 6), Colour(0x1A1640, 0.4f), 8);
  canvas.Paint(paper, kWhite);
  canvas.Paint(Rectangle(12, 12, 190, 107, 10), 0xE4DCEC);
}

// As from a camera that prints at once. The photo shows through it.
void DrawFrame(Canvas& canvas) {
  const Shape paper = Rectangle(0, 0, 860, 620, 26);
  canvas.Paint(paper.Moved(0, 14), Colour(0x1A1640, 0.35f), 26);
  canvas.Paint(paper, 0xE4DCEC);
  canvas.Paint(Rectangle(0, 0, 860, 612, 26), kWhite);
  canvas.Paint(Rectangle(34, 49, 792, 450, 8), 0xE4DCEC);
  canvas.Erase(Rectangle(40, 55, 780, 438, 5));
}

// The same, small and empty: it waits for the first photo.
void DrawPrint(Canvas& canvas) {
  const Shape paper = Rectangle(0, 0, 96, 84, 12), field = Rectangle(8, 8, 80, 60, 5);
  canvas.Paint(paper.Moved(0, 5), kShadow, 4);
  canvas.Paint(paper, kWhite);
  canvas.Paint(field, 0xDDD4EE);
  FindIcon("picture").Draw(canvas, {48, 38}, 52, 0xA79CC9, 0xDDD4EE);
}

void DrawTape(Canvas& canvas) {
  Shape tape = Rectangle(0, 8, 190, 48);
  for (int i = 0; i < 6; ++i)
    for (const float x : {0.0f, 190.0f}) tape = tape - Circle(x, 12 + 8 * static_cast<float>(i), 3.5f);
  canvas.Paint(tape, Colour(0xFFD34D, 0.92f));
  for (int i = 0; i < 8; ++i)
    canvas.Paint(Rectangle(10 + 24 * static_cast<float>(i), 0, 10, 70).Turned(24, {95, 32}) & tape,
                 kWhite.Faded(0.5f));
}

}  // namespace

void AddPhotos(Album& album) {
  struct Entry {
    std::string_view path, use;
    void (*paint)(Canvas&);
  };
  for (const Entry& place : {Entry{"photo-01", "photo studio: on stage", PaintStage},
                             Entry{"photo-02", "photo studio: at the sea", PaintBeach},
                             Entry{"photo-03", "photo studio: over the roofs", PaintRoof}})
    album.Add(std::string(place.path),
              {static_cast<int>(kWidth), static_cast<int>(kHeight), static_cast<int>(kBleed), 0},
              std::string(place.use), place.paint);
  for (const auto& [path, paint] :
       {std::pair("photo-tip-beach", &PaintBeach), {"photo-tip-roof", &PaintRoof}})
    album.Add(path, {285, 160}, "a place, in the tips", [paint = paint](Canvas& canvas) {
      Canvas whole(static_cast<int>(kWidth), static_cast<int>(kHeight));
      paint(whole);
      canvas.LayShrunk(whole, Rectangle(0, 0, 285, 160));
    });
  album.Add("ui/photo/tip", {214, 131, 12}, "round what fingers can do", DrawTip);
  album.Add("ui/photo/finger", {44, 44}, "a finger that touches", [](Canvas& canvas) {
    canvas.Paint(Circle(22, 22, 20), kWhite);
    canvas.Paint(Circle(22, 22, 16), kGirls);
    canvas.Paint(Circle(22, 22, 7), kWhite);
  });
  album.Add("ui/photo/frame", {860, 620, 30}, "round a finished photo", DrawFrame);
  album.Add("ui/photo/print", {96, 84, 8}, "where the photo of a visit goes", DrawPrint);
  album.Add("ui/photo/tape", {190, 64}, "holds it", DrawTape);
}

}  // namespace art
