#include <fmt/format.h>

#include <cmath>
#include <iterator>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Confetti.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"

namespace art {
namespace {

// On its cord.
void DrawMirrorBall(Canvas& canvas, float x, float y, float radius) {
  constexpr Colour kTiles[] = {0xCFE3F2, 0xF6FBFF, 0xF7B9D6, 0xBFD2EC, 0xFFE6A6, 0xAEE3E2};
  canvas.Paint(Rectangle(x - 2, 0, 4, y - radius), 0xA6522A);
  const Shape ball = Circle(x, y, radius);
  canvas.Paint(ball, 0x8FA6C8);
  std::size_t i = 0;
  for (int row = -4; row <= 4; ++row) {
    // Tiles narrow towards the rim, as they turn away.
    const float up = std::sin(static_cast<float>(row) * 0.35f);
    const float wide = std::sqrt(1 - up * up);
    for (int column = -4; column <= 4; ++column, i += 5) {
      const float across = std::sin(static_cast<float>(column) * 0.35f);
      const float width = 0.31f * radius * wide * std::sqrt(1 - across * across);
      const float height = 0.31f * radius * wide;
      canvas.Paint(Rectangle(x + across * wide * radius - width / 2, y + up * radius - height / 2, width,
                             height, 1.5f) &
                       ball,
                   kTiles[i % std::size(kTiles)]);
    }
  }
  canvas.Paint(Ellipse(x - radius * 0.35f, y - radius * 0.4f, radius * 0.5f, radius * 0.34f),
               kWhite.Faded(0.7f));
}

// The hand that shows what to press. Its fingertip rests at (0, 0).
void DrawHand(Canvas& canvas, Point tip, float size) {
  auto place = [&](const Shape& shape) { return shape.Moved(-41, -30).Scaled(size).Moved(tip.x, tip.y); };
  const Shape hand = Path(
      "M31.5 37.5 C27 25 46 17 51 31 L63.8 61 C68 53.5 77 53 81 60.5 C86 54.5 95 55 97.6 63 "
      "C102 58.5 108 61.5 109.5 69 L116 99 C117.5 106 115.5 112 111 117 L76 132 C71 132 66.5 129 62 126 "
      "L33 108 C24 102 28 90 38 93.5 L58 100Z");
  const Shape cuff = Rectangle(80, 122.5f, 36, 18, 6).Turned(-26, {98, 131.5f});
  canvas.Paint(place(hand.Grown(3.5f) | cuff.Grown(3.5f)), kInk);
  canvas.Paint(place(hand.Grown(-3.5f)), kWhite);
  canvas.Paint(place(Line("M66 66 L74.5 83 M83.5 65 L89.5 79.5 M99 67 L102.5 79", 3.4f)),
               Mix(kWhite, kInk, 0.55f));
  canvas.Paint(place(cuff.Grown(3.5f)), kInk);
  canvas.Paint(place(cuff.Grown(-3.5f)), kGirls);
}

void AddHand(Album& album) {
  struct Frame {
    float away, size;     // how far the hand is from the target
    float radius, width;  // of the ring that a tap sends out
  };
  constexpr Frame kFrames[] = {{8, 1, 0, 0},         {4, 0.98f, 0, 0},     {0, 0.94f, 0, 0},
                               {0, 0.94f, 17, 6.5f}, {4, 0.98f, 28, 4.5f}, {8, 1, 38, 2}};
  int number = 0;
  for (const Frame& frame : kFrames) {
    album.Add(fmt::format("ui/hand/{}", ++number), {256, 256},
              fmt::format("pointing hand, frame {} of 6; what it points at is the middle", number),
              [frame](Canvas& canvas) {
                if (frame.radius > 0) {
                  canvas.Paint(Ring(128, 128, frame.radius, frame.width + 4), kWhite);
                  canvas.Paint(Ring(128, 128, frame.radius, frame.width), kGirls);
                }
                DrawHand(canvas, Point(128 + frame.away * 0.45f, 128 + frame.away), frame.size);
              });
  }
}

// What flies about in a show. A white rim lets it stand out before any wall, by day and by night.
void AddStickers(Album& album) {
  auto add = [&](std::string_view name, const Shape& shape, const Colour& face, const Colour& lip) {
    album.Add(fmt::format("ui/particles/party-{}", name), {96, 96}, "sticker that flies about in a show",
              [=](Canvas& canvas) {
                const Shape whole = shape.Moved(48, 48);
                canvas.Paint(whole.Grown(6), kWhite);
                canvas.Paint(whole, lip);
                canvas.Paint(whole & whole.Moved(0, -6), face);
                canvas.Paint(
                    whole.Grown(-7) - whole.Grown(-12) - Rectangle(40, 0, 60, 96) - Rectangle(0, 46, 96, 50),
                    kGlint);
              });
  };
  const Shape heart = FindIcon("heart").Outline().Moved(-50, -50).Scaled(0.8f);
  const Shape star = Star(0, 3, 40, 5, 0.52f, 6);
  const Shape note = Ellipse(-12, 23, 32, 25).Turned(-18, {-12, 23}) | Rectangle(-5, -34, 9, 58, 3) |
                     Line("M0 -30 C4 -16 24 -16 22 6", 10);
  const Shape balloon = Ellipse(0, -8, 56, 66) | Path("M0 20 L9 34 H-9Z", 3);
  add("heart-pink", heart, kGirls, 0xC63F7C);
  add("heart-violet", heart, 0x9B61E0, 0x7541B6);
  add("star-sun", star, kSun.face, kSun.lip);
  add("star-teal", star, 0x20B9C2, 0x128F99);
  add("star-blue", star, kBoys, 0x1A77BE);
  add("note-violet", note, 0x9B61E0, 0x7541B6);
  add("note-teal", note, 0x20B9C2, 0x128F99);
  add("note-pink", note, kGirls, 0xC63F7C);
  add("balloon-pink", balloon, kGirls, 0xC63F7C);
  add("balloon-sun", balloon, kSun.face, kSun.lip);
  add("balloon-blue", balloon, kBoys, 0x1A77BE);
  // Many pieces for the price of one.
  for (int number = 1; number <= 3; ++number) {
    album.Add(fmt::format("ui/particles/party-confetti-{}", number), {96, 96}, "five pieces of confetti",
              [number](Canvas& canvas) {
                constexpr Colour kColours[] = {kGirls,     kSun.face, 0x20B9C2, 0x9B61E0,
                                               kLeaf.face, kBoys,     0xFA8038};
                constexpr Point kPlaces[] = {{20, 24}, {72, 18}, {48, 50}, {22, 76}, {76, 74}};
                for (int i = 0; i < 5; ++i) {
                  const Shape piece = ConfettiShape(static_cast<Confetti>((i + 2 * number) % 6));
                  canvas.Paint(piece.Scaled(1.35f)
                                   .Turned(static_cast<float>(70 * i + 50 * number), {0, 0})
                                   .Moved(kPlaces[i].x, kPlaces[i].y),
                               kColours[(i + 3 * number) % 7]);
                }
              });
  }
  album.Add("ui/particles/party-bubble", {96, 96}, "soap bubble", [](Canvas& canvas) {
    canvas.Paint(Circle(48, 48, 42), Colour(0x7FE3F0, 0.35f));
    canvas.Paint(Ring(48, 48, 41, 5), kWhite);
    canvas.Paint(Arc(48, 48, 33, 5, 100, 170), Colour(kGirls).Faded(0.7f));
    canvas.Paint(Arc(48, 48, 30, 8, 285, 330) | Circle(39, 20, 4), kWhite);
  });
}

// On the buttons of effects that no sticker stands for.
void AddEffectSigns(Album& album) {
  const auto sparks = [](Canvas& canvas, std::initializer_list<Point> places) {
    constexpr Colour kColours[] = {kGirls, 0x20B9C2, kSun.face, 0x9B61E0};
    int i = 0;
    for (const Point& place : places) canvas.Paint(Circle(place.x, place.y, 5.5f), kColours[i++ % 4]);
  };
  album.Add("ui/effects/wand", {96, 96}, "magic wand", [=](Canvas& canvas) {
    canvas.Paint(Line("M16 80 L50 46", 12), 0x9B61E0);
    canvas.Paint(Line("M16 80 L22 74", 12), 0x7541B6);
    canvas.Paint(Star(60, 36, 30, 5, 0.52f, 5), kSun.lip);
    canvas.Paint(Star(60, 34, 27, 5, 0.52f, 5), kSun.face);
    sparks(canvas, {{22, 40}, {34, 16}, {78, 74}, {56, 82}});
  });
  album.Add("ui/effects/hand", {96, 96}, "waving hand", [](Canvas& canvas) {
    const Shape hand = Line("M34 50 L22 26 M43 44 L38 14 M54 44 L58 14 M63 50 L74 26", 11.5f) |
                       Line("M60 72 L84 52", 12) | Rectangle(28, 40, 41, 44, 18);
    canvas.Paint(hand, 0xC98255);
    canvas.Paint(Rectangle(30, 80, 36, 14, 5), 0x20B9C2);
  });
  album.Add("ui/effects/popper", {96, 96}, "party popper", [=](Canvas& canvas) {
    const Shape cone = Path("M10 86 L34 34 L62 62Z", 5);
    canvas.Paint(cone, kGirls);
    canvas.Paint(cone & (Line("M20 52 L44 76", 8) | Line("M30 34 L62 66", 7)), kSun.face);
    canvas.Paint(Line("M52 44 C62 36 54 24 66 14", 6), 0x20B9C2);
    canvas.Paint(Line("M58 54 C68 46 74 56 86 48", 6), 0x9B61E0);
    sparks(canvas, {{40, 18}, {82, 30}, {66, 34}, {78, 70}});
  });
  album.Add("ui/effects/fountain", {96, 96}, "fountain of sparks", [=](Canvas& canvas) {
    canvas.Paint(Line("M48 66 V22 M42 66 C40 44 32 34 20 34 M54 66 C56 44 64 34 76 34", 7), 0xFF9D1E);
    canvas.Paint(Path("M32 66 H64 L58 90 H38Z", 5), 0x9B61E0);
    canvas.Paint(
        Star(48, 14, 12, 5, 0.52f, 2) | Star(14, 42, 10, 5, 0.52f, 2) | Star(82, 42, 10, 5, 0.52f, 2),
        kSun.face);
    sparks(canvas, {{28, 18}, {68, 18}, {10, 62}, {86, 62}});
  });
}

// Somebody in the audience stretches a hand up. The lower end stays below the screen.
void AddFans(Album& album) {
  constexpr Colour kSkins[] = {0xFFD3AE, 0xC98255, 0x8A5134, 0xF2B58A};
  constexpr Colour kSleeves[] = {kGirls, 0x20B9C2, kSun.face, 0x9B61E0};
  for (int i = 0; i < 4; ++i) {
    album.Add(fmt::format("ui/effects/fan-{}", i + 1), {160, 340}, "raised hand of the audience",
              [=](Canvas& canvas) {
                const Shape fingers = Line("M62 88 L46 40 M74 82 L70 24 M91 82 L96 24 M104 90 L121 42", 17) |
                                      Line("M104 122 L134 98", 18);
                const Shape hand = fingers | Rectangle(53, 74, 60, 70, 26) | Rectangle(62, 120, 42, 220, 10);
                const Shape sleeve = Path("M54 206 H112 L124 345 H42Z", 10);
                canvas.Paint((hand | sleeve).Grown(6), kWhite);
                canvas.Paint(hand, kSkins[i]);
                canvas.Paint(sleeve, kSleeves[i]);
                canvas.Paint(sleeve & Rectangle(30, 206, 110, 18), kWhite);
              });
  }
}

// Light that falls from above, to be tinted: a beam that fades downwards, and its pool on the floor.
void AddSpotlight(Album& album) {
  album.Add("ui/effects/beam", {128, 256}, "beam of a spotlight", [](Canvas& canvas) {
    constexpr int kSteps = 32;
    const Shape beam = Path("M50 0 H78 L122 256 H6Z");
    canvas.Paint(beam & Rectangle(0, -20, 128, 262), kWhite.Faded(0.2f), 14);
    for (int i = 1; i <= kSteps; ++i) {
      canvas.Paint(beam & Rectangle(0, -20, 128, 20 + 256.0f * static_cast<float>(i) / kSteps),
                   kWhite.Faded(0.03f), 14);
    }
  });
  album.Add("ui/effects/pool", {128, 128}, "pool of a spotlight", [](Canvas& canvas) {
    canvas.Paint(Circle(64, 64, 52), kWhite.Faded(0.55f), 16);
    canvas.Paint(Circle(64, 64, 36), kWhite.Faded(0.4f), 20);
  });
}

}  // namespace

Shape ConfettiShape(Confetti kind) {
  switch (kind) {
    case Confetti::Dot:
      return Circle(0, 0, 8);
    case Confetti::Ring:
      return Ring(0, 0, 7.5f, 5);
    case Confetti::Triangle:
      return Path("M-9 -8 L9 -8 L0 10Z", 2);
    case Confetti::Star:
      return Star(0, 0.5f, 12, 5, 0.5f, 1.5f);
    case Confetti::Stroke:
      return Line("M-8 0 H8", 6);
    case Confetti::Wave:
      return Line("M-12 2 C-9 -8 -5 -8 -3 0 C-1 8 3 8 5 0 C7 -7 10 -7 12 -3", 4.5f);
  }
  return {};
}

void AddEffects(Album& album) {
  AddHand(album);

  for (int i = 0; i < 6; ++i) {
    const Shape shape = ConfettiShape(static_cast<Confetti>(i)).Scaled(1.6f).Moved(24, 24);
    album.Add(fmt::format("ui/particles/{}", kConfettiNames[i]), {48, 48}, "confetti in white, to be tinted",
              [shape](Canvas& canvas) { canvas.Paint(shape, kWhite); });
  }
  album.Add("ui/particles/sparkle", {48, 48}, "four-pointed gleam in white", [](Canvas& canvas) {
    const Shape gleam =
        Path("M0 -20 C1.5 -5 5 -1.5 20 0 C5 1.5 1.5 5 0 20 C-1.5 5 -5 1.5 -20 0 C-5 -1.5 -1.5 -5 0 -20Z");
    canvas.Paint(gleam.Grown(1.5f).Moved(24, 24), kWhite);
  });
  album.Add("ui/particles/puff", {64, 64}, "soft cloud in white",
            [](Canvas& canvas) { canvas.Paint(Circle(32, 32, 18), kWhite.Faded(0.8f), 24); });
  album.Add("ui/particles/drop", {48, 48}, "drop of water", [](Canvas& canvas) {
    const Shape drop =
        Path("M24 6 C28 18 36 24 36 32 C36 39 31 43 24 43 C17 43 12 39 12 32 C12 24 20 18 24 6Z");
    canvas.Paint(drop, 0x8FDCF7);
    canvas.Paint(Arc(24, 31, 7.5f, 4, 190, 270), kWhite);
  });
  album.Add("ui/particles/gold-star", {48, 48}, "star that flies to the bar", [](Canvas& canvas) {
    FindIcon("star").Draw(canvas, {24, 24}, 48, kSun.face, kSun.lip);
  });

  AddStickers(album);
  AddEffectSigns(album);
  AddFans(album);
  AddSpotlight(album);

  album.Add("ui/stage/woofer", {76, 76}, "beats on the dance studio's loudspeakers", [](Canvas& canvas) {
    canvas.Paint(Circle(38, 38, 36), 0x5C326E);
    canvas.Paint(Circle(38, 38, 30), 0x6C3D80);
    canvas.Paint(Circle(38, 38, 17), 0xB78AC9);
    canvas.Paint(Circle(33, 32, 5), 0xD9BBE4);
  });
  album.Add("ui/stage/mirror-ball", {84, 134}, "hangs in the dance studio",
            [](Canvas& canvas) { DrawMirrorBall(canvas, 42, 92, 42); });
  album.Add("ui/stage/ball", {44, 44}, "on the map's court", [](Canvas& canvas) {
    const Shape ball = Circle(22, 22, 22);
    canvas.Paint(ball, 0xF27C35);
    canvas.Paint(Circle(15.5f, 15, 11), 0xFF9A55);
    canvas.Paint((Line("M0 22 H44 M22 0 V44", 3) | Ring(-6.5f, 22, 21, 3) | Ring(50.5f, 22, 21, 3)) & ball,
                 0xA94A1C);
  });
  album.Add("ui/effects/glow", {256, 256}, "soft white light",
            [](Canvas& canvas) { canvas.Paint(Circle(128, 128, 64), kWhite, 124); });
  album.Add("ui/effects/halo", {280, 280}, "two pale discs behind the start button", [](Canvas& canvas) {
    canvas.Paint(Circle(140, 140, 140), kWhite.Faded(0.25f));
    canvas.Paint(Circle(140, 140, 121), kWhite.Faded(0.3f));
  });
  album.Add("role/turn", {440, 150}, "round somebody's feet: they can be turned, to be tinted",
            [](Canvas& canvas) {
              const Shape line =
                  Ellipse(220, 78, 410, 116) - Ellipse(220, 74, 378, 84) - Rectangle(114, 0, 212, 60);
              const Shape tip = Path("M0 -27 L46 0 L0 27Z", 6).Turned(-12, {0, 0}).Moved(102, 33);
              canvas.Paint(line | tip | tip.Mirrored(220), kWhite);
            });
  // Figures stand on it. White, so that the material sets how dark it is.
  album.Add("role/shadow", {128, 128}, "soft round shadow, to be tinted",
            [](Canvas& canvas) { canvas.Paint(Circle(64, 64, 46), kWhite, 30); });
}

}  // namespace art
