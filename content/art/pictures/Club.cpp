#include <fmt/format.h>

#include <cmath>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Confetti.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

// The team club: its room, and the cards on which six friends stand.
namespace art {
namespace {

// Where a friend stands in the club, and the lamp that hangs over the place.
struct Podium {
  float x, y, width;
  Colour light;
};
constexpr Podium kPodiums[] = {
    {kMiddle - 330, 634, 270, kGirls}, {kMiddle + 330, 634, 270, 0x20B9C2}, {kMiddle, 682, 356, 0xFFC92E}};

// Light or shade on the floor, fading to all sides.
void PaintPool(Canvas& canvas, Point centre, float width, float height, const Colour& colour) {
  constexpr int kSteps = 48;
  for (int i = 1; i <= kSteps; ++i) {
    const float share = static_cast<float>(i) / kSteps;
    canvas.Paint(Ellipse(centre.x, centre.y, width * share, height * share), colour.Faded(1.6f / kSteps), 3);
  }
}

void PaintLockers(const Area& area) {
  area.Paint(Rectangle(kLeft, 166, kRight - kLeft, 396), 0x3D8EDB);
  for (int i = 0; i < 18; ++i) {
    const float x = kLeft - 28 + 104 * static_cast<float>(i);
    const Shape door = Rectangle(x + 3, 172, 98, 384, 10);
    area.Paint(door, i % 2 == 0 ? 0x74B8F0 : 0x82C2F4);
    area.Paint(door - door.Moved(6, 5), kWhite.Faded(0.4f));
    area.Paint(door - door.Moved(-6, -5), Colour(0x1D62AE, 0.3f));
    // Plain where friends stand: their heads and hands are seen better.
    if (std::abs(std::abs(x + 52 - kMiddle) - 330) < 110) continue;
    area.Paint(Line("M28 204 H76 M28 220 H76 M28 236 H76", 7).Moved(x, 0), 0x4E9BE0);
    area.Paint(Rectangle(x + 80, 352, 11, 44, 5.5f), 0x3179C6);
    area.Paint(Rectangle(x + 80, 350, 11, 40, 5.5f), 0xEAF6FF);
  }
}

// Flat and askew: nothing here may look like a button.
void PaintStickers(const Area& area) {
  struct Sticker {
    std::string_view sign;
    float x, y, turn, size;
    Colour colour;
  };
  constexpr Sticker kStickers[] = {
      {"star", -92, 300, -14, 0.5f, 0xFFE08A},   {"heart", 12, 420, 12, 0.46f, 0xFFB3D0},
      {"star", 116, 318, 9, 0.56f, 0xFFE08A},    {"heart", 206, 516, -12, 0.5f, 0xFFB3D0},
      {"star", 1160, 330, 14, 0.5f, 0xFFE08A},   {"heart", 1256, 312, -10, 0.5f, 0xFFB3D0},
      {"star", 1420, 452, -12, 0.46f, 0xFFE08A}, {"heart", 1464, 330, 10, 0.5f, 0xFFB3D0}};
  for (const Sticker& sticker : kStickers) {
    const Shape shape =
        (sticker.sign == "star" ? Star(0, 0, 44, 5, 0.53f, 6) : FindIcon("heart").Outline().Moved(-50, -50))
            .Scaled(sticker.size)
            .Turned(sticker.turn, {0, 0})
            .Moved(sticker.x, sticker.y);
    area.Paint(shape.Grown(4), kWhite.Faded(0.85f));
    area.Paint(shape, sticker.colour);
  }
}

void PaintRadio(const Area& area, float x, float y, float size) {
  const auto paint = [&](const Shape& shape, const Colour& colour) {
    area.Paint(shape.Scaled(size).Moved(x, y), colour);
  };
  paint(Line("M34 12 V-8 H126 V12", 9, 8), 0x3A3376);
  paint(Rectangle(0, 6, 160, 84, 16), 0xF0609E);
  paint(Rectangle(0, 6, 160, 40, 16), 0xF78CB7);
  paint(Rectangle(58, 20, 44, 22, 5), 0x3A3376);
  for (const float cone : {34.0f, 126.0f}) {
    paint(Circle(cone, 54, 27), 0x3A3376);
    paint(Circle(cone, 54, 17), 0x6B60B9);
    paint(Circle(cone, 54, 7), 0xFFC92E);
  }
  paint(Line("M66 58 H94 M66 70 H94", 6), kWhite);
}

// What the crew has won, plays with and dances to, on top of the lockers. On a tablet nothing of it lies
// behind a button or the edge.
void PaintTreasures(const Area& area, Canvas& canvas) {
  for (const float x : {300.0f, 1290.0f}) {
    canvas.Paint(Ellipse(x, 168, 78, 10), Colour(0x1D62AE, 0.5f), 8);
    FindIcon("trophy").Draw(canvas, {x, 136}, 72, 0xFFC92E, 0xEE9420);
  }
  const Point place(226, 143);
  const Shape ball = Circle(place.x, place.y, 26);
  area.Paint(ball, 0xFA8038);
  area.Paint(ball & Circle(place.x - 7, place.y - 10, 18), 0xFF9C5C);
  area.Paint(
      ball & Line("M-26 0 H26 M0 -26 V26 M-18 -24 Q0 0 -18 24 M18 -24 Q0 0 18 24", 3).Moved(place.x, place.y),
      0xB44E14);
  PaintRadio(area, 1058, 96, 0.8f);
}

// Beside the places of the crew. Tablets do not show it.
void PaintCorners(const Area& area, Canvas& canvas) {
  PaintPool(canvas, {62, 606}, 270, 40, Colour(0x123F7E, 0.7f));
  for (const float x : {-30.0f, 136.0f}) {
    area.Paint(Rectangle(x, 540, 16, 66, 5), 0x1F5CA8);
    area.Paint(Rectangle(x + 3, 544, 5, 58, 2), 0x5E9FE2);
  }
  area.Paint(Rectangle(-52, 526, 226, 24, 9), 0xE59A2E);
  area.Paint(Rectangle(-52, 526, 226, 15, 7), 0xFFC65A);
  area.Paint(Line("M46 478 C52 430 106 430 112 478", 9), 0xB8347A);
  const Shape bag = Rectangle(10, 466, 138, 62, 27);
  area.Paint(bag, 0xF0609E);
  area.Paint(bag & Rectangle(10, 466, 138, 20), 0xF98FBE);
  area.Paint(bag & (Rectangle(38, 460, 11, 80) | Rectangle(109, 460, 11, 80)), 0xB8347A);
  area.Paint(Star(79, 502, 17, 5, 0.53f, 3), kWhite);
  area.Paint(Rectangle(-34, 482, 27, 45, 8), 0x2BB7BE);
  area.Paint(Rectangle(-30, 488, 6, 32, 3), 0x8FE6E6);
  area.Paint(Rectangle(-30, 470, 19, 14, 4), kWhite);

  PaintPool(canvas, {1288, 604}, 220, 40, Colour(0x123F7E, 0.7f));
  area.PaintSpeaker(1222, 418, 130, 0x7A5CD6, 0x35206F, kSun.face);
}

void PaintStand(Canvas& canvas, const Podium& podium) {
  const float height = podium.width * 0.26f, rise = podium.width * 0.085f;
  const auto disc = [&](float share, float y) {
    return Ellipse(podium.x, podium.y + y, podium.width * share, height * share);
  };
  PaintPool(canvas, {podium.x, podium.y + rise + 8}, podium.width * 1.3f, height * 1.5f,
            Colour(0x123F7E, 0.7f));
  const Shape side =
      disc(1, rise) | Rectangle(podium.x - podium.width / 2, podium.y, podium.width, rise) | disc(1, 0);
  canvas.Paint(side, 0x2A6DB9);
  canvas.Paint((disc(1, rise * 0.66f) - disc(1, rise * 0.3f)) & Rectangle(0, podium.y, kWidth, 200),
               podium.light);
  canvas.Paint(disc(1, 0), kWhite);
  canvas.Paint(disc(0.94f, 0), 0xCBE6FB);
  // In the middle the player stands: on yellow, a shadow would look like dirt.
  PaintPool(canvas, {podium.x, podium.y}, podium.width * 0.92f, height * 0.92f,
            podium.x == kMiddle ? Colour(0xEAF6FF) : Mix(podium.light, kWhite, 0.5f));
}

// The friends' own room. Flags, bulbs and beams of light are not painted: they move.
void PaintClub(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 170, 0x2C7FD3, 0x5BABEB);
  PaintLockers(area);
  // Light from the front, and shade in the corners.
  canvas.Paint(Ellipse(kMiddle, 330, 900, 620), Colour(0xDDF1FF, 0.5f), 420);
  canvas.Paint(Rectangle(kLeft - 300, -300, kRight - kLeft + 600, 1100) - Ellipse(kMiddle, 380, 1640, 900),
               Colour(0x123F8E, 0.5f), 520);

  PaintStickers(area);
  PaintTreasures(area, canvas);

  // The crew's sign, a round window of light behind the middle.
  canvas.Paint(Circle(kMiddle, 272, 246), Colour(0xFFE9A0, 0.75f), 110);
  canvas.Paint(Circle(kMiddle, 272, 216), kWhite);
  canvas.Paint(Circle(kMiddle, 272, 208), 0x1C5CB0);
  canvas.Paint(Circle(kMiddle, 272, 187), kWhite);
  canvas.Paint(Circle(kMiddle, 272, 180), 0x3D97E6);
  for (int i = 0; i < 12; ++i) {
    const Shape ray = Path("M0 0 L-24 -182 H24Z").Turned(static_cast<float>(i) * 30 + 15, {0, 0});
    canvas.Paint(ray.Moved(kMiddle, 272) & Circle(kMiddle, 272, 180), 0x62B1F1);
  }
  canvas.Paint(Circle(kMiddle, 272, 120), Colour(0xFFFFFF, 0.6f), 130);

  area.PaintBand(546, 566, 0x2A6DB9);
  area.PaintBand(546, 551, 0x8CC8F7);
  area.PaintFade(566, kHeight, 0x3583D0, 0x6DB4EF);
  for (int i = -20; i <= 20; ++i) {  // the boards run to a point far behind the wall
    const float slope = static_cast<float>(i) * 0.3f;
    area.Paint(Path(fmt::format("M{} 566 H{} L{} 768 H{}Z", kMiddle + slope * 340 - 0.8f,
                                kMiddle + slope * 340 + 0.8f, kMiddle + slope * 560 + 2.4f,
                                kMiddle + slope * 560 - 2.4f)),
               Colour(0x1F66B2, 0.4f));
  }
  PaintPool(canvas, {kMiddle, 680}, 1300, 200, Colour(0xE4F4FF, 0.6f));
  PaintCorners(area, canvas);
  for (const Podium& podium : kPodiums) PaintStand(canvas, podium);
  for (const Point& side : {Point(-214, 293), Point(413, 623), Point(743, 953), Point(1073, 1580)}) {
    area.Paint(Line(fmt::format("M{} 30 Q{} 92 {} 30", side.x, (side.x + side.y) / 2, side.y), 3),
               kWhite.Faded(0.8f));
  }
  // The bar from which the lamps hang.
  area.PaintBand(0, 13, 0x173F80);
  area.PaintBand(13, 17, 0x4E9BE0);
  for (const Podium& podium : kPodiums) {
    area.Paint(Rectangle(podium.x - 27, 8, 54, 34, 10), 0x173F80);
    area.Paint(Ellipse(podium.x, 42, 46, 15), Mix(podium.light, kWhite, 0.5f));
  }
}

// Above the room, whose bar it ends with. Only a narrow screen shows it, while the tasks are open.
constexpr float kHall = 400;

void PaintHall(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, kHall, 0x1A56A8, 0x3C86CF);
  area.PaintBand(110, 118, 0x1B55A4);
  area.PaintBand(118, 121, 0x4E9BE0);
  constexpr float kStep = 330;
  constexpr Colour kBanners[] = {kGirls, 0xFFC92E, 0x20B9C2}, kFrame = 0xC4E2F9;
  const Shape cloud = Rectangle(-70, -16, 140, 32, 16) | Circle(-24, -18, 25) | Circle(18, -26, 34);
  for (int i = -3; i <= 3; ++i) {
    const float x = kMiddle + kStep * static_cast<float>(i);
    const Shape frame = Rectangle(x - 106, 170, 212, 134, 34), pane = frame.Grown(-8);
    canvas.Paint(frame, Colour(0xDDF1FF, 0.4f), 40);
    area.Paint(frame, kFrame);
    for (float y = 178; y < 296; y += 2)
      area.Paint(pane & Rectangle(x - 106, y, 212, 3), Mix(0x62B1F1, 0xB4DEFB, (y - 178) / 118));
    area.Paint(pane & cloud.Moved(x + (i % 2 == 0 ? -72.0f : 84.0f), 276), kWhite.Faded(0.6f));
    area.Paint(Rectangle(x - 38, 174, 7, 126) | Rectangle(x + 31, 174, 7, 126), kFrame);
    area.Paint(Rectangle(x - 118, 300, 236, 12, 5), 0xDDF1FF);

    const Shape banner = Path("M-27 0 H27 V112 L0 94 L-27 112Z", 3).Moved(x + kStep / 2, 174);
    area.Paint(banner.Moved(4, 6), Colour(0x123F8E, 0.35f));
    area.Paint(banner, kBanners[static_cast<std::size_t>(i + 3) % std::size(kBanners)]);
    area.Paint(Star(x + kStep / 2, 216, 18, 5, 0.53f, 3), kWhite);
    area.Paint(Rectangle(x + kStep / 2 - 33, 168, 66, 9, 4), 0xDDF1FF);
  }
  // The upper half of the lamps' bar.
  for (float x = kLeft - 10; x < kRight; x += 56)
    area.Paint(Line("M0 394 L28 346 L56 394", 7).Moved(x, 0), 0x1F5FB4);
  area.PaintBand(338, 349, 0x173F80);
  area.PaintBand(349, 352, 0x4E9BE0);
  area.PaintBand(390, kHall, 0x173F80);
}

// Behind the friends while one is chosen.
void PaintCasting(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, kHeight, 0x1B5FB8, 0x3FA0EE);
  for (int i = 0; i < 18; ++i) {
    const Shape ray = Path("M0 0 L-105 -1200 H105Z").Turned(static_cast<float>(i) * 20 + 10, {0, 0});
    area.Paint(ray.Moved(kMiddle, 470), kWhite.Faded(0.09f));
  }
  canvas.Paint(Ellipse(kMiddle, 420, 1300, 900), Colour(0x8FD0FF, 0.7f), 620);
  PaintPool(canvas, {kMiddle, 740}, 1500, 200, Colour(0xFFFFFF, 0.5f));
  for (const float side : {-1.0f, 1.0f}) {
    const float x = kMiddle + side * 480;
    const Shape beam = Path(
        fmt::format("M{} 20 H{} L{} 800 H{}Z", x - 20, x + 20, kMiddle + side * 190, kMiddle + side * 560));
    area.Paint(beam, Colour(0xFFF3C8, 0.16f));
    area.Paint(Rectangle(x - 34, -20, 68, 62, 14).Turned(side * 24, {x, 0}), 0x173F80);
    area.Paint(Ellipse(x - side * 14, 40, 54, 18).Turned(side * 24, {x - side * 14, 40}), 0xFFF3C8);
  }
}

// One for each of six friends. The friend stands before it.
void AddFriendCards(Album& album) {
  struct Light {
    Colour top, low;
  };
  constexpr Light kLights[] = {{0xFF9CC4, 0xFFE0EC}, {0xFFC860, 0xFFF0C4}, {0xB48AF0, 0xE9DBFD},
                               {0x4FD0C8, 0xCFF6F0}, {0xFF9A6B, 0xFFE2D0}, {0x7CD67A, 0xDDF7D6}};
  constexpr float kWide = 252, kHigh = 560;
  for (int i = 0; i < 6; ++i) {
    album.Add(
        fmt::format("ui/panels/friend-{}", i + 1), {252, 560, 12}, "card behind a friend",
        [light = kLights[i]](Canvas& canvas) {
          const Shape card = Rectangle(0, 0, kWide, kHigh, 36), field = card.Grown(-9);
          canvas.Paint(card.Moved(0, 8), Colour(0x123F7E, 0.45f), 8);
          canvas.Paint(card, kWhite);
          for (float y = 0; y < kHigh; y += 2)
            canvas.Paint(field & Rectangle(0, y, kWide, 3), Mix(light.top, light.low, y / kHigh));
          for (int ray = 0; ray < 10; ++ray)
            canvas.Paint(
                Path("M0 0 L-62 -620 H62Z").Turned(static_cast<float>(ray) * 36, {0, 0}).Moved(126, 210) &
                    field,
                kWhite.Faded(0.16f));
          canvas.Paint(Circle(126, 190, 92) & field, kWhite.Faded(0.55f), 90);
          struct Piece {
            Confetti kind;
            float x, y, turn, size;
          };
          constexpr Piece kPieces[] = {
              {Confetti::Star, 36, 44, 12, 34},  {Confetti::Wave, 212, 70, 30, 34},
              {Confetti::Ring, 30, 250, 0, 26},  {Confetti::Star, 218, 300, -12, 28},
              {Confetti::Dot, 40, 400, 0, 20},   {Confetti::Stroke, 214, 190, 40, 26},
              {Confetti::Ring, 216, 420, 0, 24}, {Confetti::Dot, 150, 36, 0, 18}};
          for (const Piece& piece : kPieces)
            canvas.Paint(ConfettiShape(piece.kind)
                             .Scaled(piece.size / 20)
                             .Turned(piece.turn, {0, 0})
                             .Moved(piece.x, piece.y),
                         kWhite.Faded(0.8f));
          canvas.Paint(Ellipse(126, 518, 204, 48), Mix(light.top, kInk, 0.22f).Faded(0.45f));
          canvas.Paint(Ellipse(126, 512, 204, 48), kWhite);
          canvas.Paint(Ellipse(126, 512, 180, 38), Mix(light.top, kWhite, 0.45f));
        });
  }
  album.Add("ui/panels/friend-end", {252, 560, 12}, "beside the first friend's card and the last one's",
            [](Canvas& canvas) {
              const Area area(canvas, -12, 264);
              PaintPool(canvas, {126, 512}, 270, 52, Colour(0x123F7E, 0.7f));
              area.PaintSpeaker(39, 262, 174, 0x7A5CD6, 0x35206F, kSun.face);
              area.PaintSpeaker(66, 92, 120, 0x2BB7BE, 0x0D5563, kWhite);
              PaintRadio(area, 60, 20, 0.82f);
            });
  album.Add("ui/panels/friend-light", {276, 584, 30}, "frame of light round the friend in front",
            [](Canvas& canvas) {
              const Shape card = Rectangle(0, 0, 276, 584, 46);
              canvas.Paint(card.Grown(8), Colour(0xFFE27A, 0.9f), 34);
              canvas.Paint(card, kSun.face);
            });
  album.Add("ui/panels/friend-stand", {480, 150}, "below a friend who tries outfits", [](Canvas& canvas) {
    canvas.Paint(Ellipse(240, 92, 480, 112), Colour(0x123F7E, 0.35f));
    canvas.Paint(Ellipse(240, 80, 452, 112) | Rectangle(14, 66, 452, 14), 0x2A6DB9);
    canvas.Paint(Ellipse(240, 74, 452, 108) - Ellipse(240, 66, 452, 108), kSun.face);
    canvas.Paint(Ellipse(240, 62, 452, 108), kWhite);
    canvas.Paint(Ellipse(240, 62, 424, 96), 0xCBE6FB);
    canvas.Paint(Ellipse(240, 62, 280, 58), kWhite.Faded(0.6f), 12);
  });
  album.Add("ui/panels/friend-rail", {330, 500, 10}, "for clothes beside a friend who tries outfits",
            [](Canvas& canvas) {
              for (const float x : {20.0f, 310.0f}) {
                canvas.Paint(Ellipse(x, 488, 62, 16), Colour(0x123F7E, 0.35f));
                canvas.Paint(Line("M0 22 V470", 14).Moved(x, 0), kWhite);
                canvas.Paint(Line("M4 26 V466", 4).Moved(x, 0), 0x9CC9EE);
                canvas.Paint(Circle(x, 478, 12), 0x173F80);
              }
              for (const float y : {22.0f, 192.0f}) {
                canvas.Paint(Rectangle(12, y - 7, 306, 15, 7), kWhite);
                canvas.Paint(Rectangle(16, y + 3, 298, 4, 2), 0x9CC9EE);
              }
              for (const float x : {81.0f, 165.0f, 249.0f})
                canvas.Paint(Line("M0 30 V46 M0 200 V216", 5).Moved(x, 0), 0x173F80);
              canvas.Paint(Rectangle(14, 440, 302, 20, 6), kWhite);
              canvas.Paint(Rectangle(14, 453, 302, 8, 4), 0x9CC9EE);
            });
  album.Add("ui/panels/side-300x768", {300, 768}, "outfits along the whole right edge", [](Canvas& canvas) {
    canvas.Paint(Rectangle(0, 0, 6, 768), kShadow);
    canvas.Paint(Rectangle(6, 0, 294, 768), kWhite);
    canvas.Paint(Rectangle(14, 0, 286, 768), kPaper);
  });
}

Shape Note() {
  return Ellipse(0, 27, 20, 15).Turned(-15, {0, 27}) | Line("M8 25 V0 C10 10 22 8 21 20", 5.5f);
}

// What a friend dances, for whoever does not read yet.
struct Talent {
  std::string_view name;
  Colour colour;
  Icon icon;
};

std::vector<Talent> Talents() {
  const Shape cap = Path("M11 62 C9 38 25 22 47 22 C69 22 84 38 83 62Z").Grown(3) | Circle(47, 18, 7),
              peak = Path("M45 69 H88 C102 69 102 84 90 84 H61 C51 84 46 78 45 69Z");
  const Icon hiphop = Icon().Add(cap).Add(peak).Cut(Star(45, 46, 13, 5, 0.5f, 2));

  const Shape horn =
      Line("M17 12 L32 17 V64 C32 90 68 90 68 64 V50", 12) | Path("M51 46 L58 28 H92 L79 58Z", 5);
  const Icon jazz = Icon()
                        .Add(horn)
                        .Cut(Circle(32, 36, 3.6f) | Circle(32, 49, 3.6f) | Circle(32, 62, 3.6f))
                        .Add(Note().Scaled(0.8f).Moved(78, 0));

  const Icon street = Icon()
                          .Add(Rectangle(3, 32, 94, 56, 11) | Line("M20 36 V16 H80 V36", 8, 6))
                          .Cut(Ring(26, 62, 13, 7) | Ring(74, 62, 13, 7) | Rectangle(42, 44, 16, 9, 3) |
                               Rectangle(42, 66, 16, 6, 3));

  Shape skirt = Ellipse(50, 63, 84, 26);
  for (int i = 0; i < 6; ++i)
    skirt =
        skirt | Circle(10 + 16 * static_cast<float>(i), 70 + 6 * std::sin(static_cast<float>(i) * 0.63f), 10);
  const Icon ballet = Icon()
                          .Add(Path("M34 8 H41 C43 24 57 24 59 8 H66 L62 52 H38Z", 2).Grown(1) | skirt)
                          .Cut(Line("M34 49 H66", 5.5f));

  const Icon gymnastics =
      Icon().Add(Circle(50, 77, 12) | Line("M50 62 V42 M50 60 L25 68 L16 92 M50 60 L75 68 L84 92", 11) |
                 Line("M48 42 L21 9 M52 42 L79 9", 12));

  const Shape ball = Circle(50, 58, 37);
  Shape seams = Rectangle(0, 41, 100, 5) | Rectangle(0, 56, 100, 5) | Rectangle(0, 71, 100, 5);
  for (const float width : {26.0f, 56.0f})
    seams = seams | (Ellipse(50, 58, width + 5, 80) - Ellipse(50, 58, width - 5, 76));
  const Icon disco = Icon().Add(ball | Line("M50 0 V24", 6)).Cut(seams & ball);

  const Icon breakdance =
      Icon()
          .Add(Line("M50 6 V24", 10) | Path("M12 28 H88 C86 54 64 60 50 90 C36 60 14 54 12 28Z").Grown(3))
          .Cut(Line("M14 40 C36 52 64 52 86 40", 6))
          .Add(Line("M22 80 C12 88 16 96 32 98 M78 80 C88 88 84 96 68 98", 5.5f));

  const Icon robot = Icon()
                         .Add(Rectangle(15, 26, 70, 62, 13) | Line("M50 28 V10", 7) | Circle(50, 9, 8) |
                              Rectangle(2, 46, 11, 22, 5) | Rectangle(87, 46, 11, 22, 5))
                         .Cut(Circle(35, 48, 8) | Circle(65, 48, 8) | Line("M35 70 H65", 7));

  const Icon popping =
      Icon()
          .Add(Line("M8 84 H76 C90 84 88 66 88 52", 15) | Line("M84 48 L76 28 M91 48 L97 28", 5.5f))
          .Add(Circle(43, 51, 31))
          .Cut(Line("M43 54 C37 54 37 44 45 44 C57 44 58 64 43 65 C24 65 24 35 45 33", 6));

  const Icon freestyle = FindIcon("star");

  const Icon tap = Icon()
                       .Add(Path("M11 46 H37 C39 62 54 68 76 73 C85 75 89 80 89 87 H11Z").Grown(3))
                       .Cut(Line("M42 63 L52 54", 6) | Line("M7 82 H93", 4))
                       .Add(Note().Moved(60, 8) | Note().Scaled(0.8f).Moved(90, 24));

  return {{"girl_01", 0xF0609E, hiphop},    {"girl_02", 0xEE9420, jazz},       {"girl_03", 0x9B61E0, street},
          {"girl_04", 0x20B9C2, ballet},    {"girl_05", 0xFA8038, gymnastics}, {"girl_06", 0x35BF6B, disco},
          {"boy_01", 0xF0609E, breakdance}, {"boy_02", 0xEE9420, robot},       {"boy_03", 0x9B61E0, hiphop},
          {"boy_04", 0x20B9C2, popping},    {"boy_05", 0xFA8038, freestyle},   {"boy_06", 0x35BF6B, tap}};
}

void AddTalents(Album& album) {
  for (const Talent& talent : Talents()) {
    album.Add(fmt::format("teamui/talent_{}", talent.name), {104, 104}, "what a friend dances",
              [talent](Canvas& canvas) {
                canvas.Paint(Circle(52, 52, 52), kWhite);
                canvas.Paint(Circle(52, 52, 46), talent.colour);
                talent.icon.Draw(canvas, {52, 52}, 62, kWhite, talent.colour);
              });
  }
}

}  // namespace

void AddClub(Album& album) {
  constexpr Album::Size kRoom = {static_cast<int>(kWidth), static_cast<int>(kHeight),
                                 static_cast<int>(kBleed), 0};
  album.Add("ui/backgrounds/team", kRoom, "team club", PaintClub);
  album.Add("ui/backgrounds/team-above", {kRoom.width, static_cast<int>(kHall), kRoom.marginX, 0},
            "team club, above its room", PaintHall);
  album.Add("ui/backgrounds/team-cards", kRoom, "team club, while a friend is chosen", PaintCasting);
  AddFriendCards(album);
  AddTalents(album);
}

}  // namespace art
