#include <fmt/format.h>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Confetti.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"

namespace art {
namespace {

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
  album.Add("ui/particles/heart", {32, 32}, "heart in white, to be tinted",
            [](Canvas& canvas) { FindIcon("heart").DrawPlain(canvas, 32); });
  album.Add("ui/particles/gold-star", {48, 48}, "star that flies to the bar",
            [](Canvas& canvas) { FindIcon("star").Draw(canvas, {24, 24}, 48, kSun.face, kSun.lip); });

  album.Add("ui/effects/glow", {256, 256}, "soft white light",
            [](Canvas& canvas) { canvas.Paint(Circle(128, 128, 64), kWhite, 124); });
  album.Add("ui/effects/halo", {280, 280}, "two pale discs behind the start button", [](Canvas& canvas) {
    canvas.Paint(Circle(140, 140, 140), kWhite.Faded(0.25f));
    canvas.Paint(Circle(140, 140, 121), kWhite.Faded(0.3f));
  });
  album.Add("ui/effects/dot", {24, 24}, "dot that hops while the game loads",
            [](Canvas& canvas) { canvas.Paint(Circle(12, 12, 11), kWhite); });
  // Figures stand on it. White, so that the material sets how dark it is.
  album.Add("role/shadow", {128, 128}, "soft round shadow, to be tinted",
            [](Canvas& canvas) { canvas.Paint(Circle(64, 64, 46), kWhite, 30); });
}

}  // namespace art
