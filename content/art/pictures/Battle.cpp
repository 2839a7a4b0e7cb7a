#include <algorithm>
#include <string>
#include <string_view>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Confetti.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"

// What tells both sides of a dance battle apart: pink for girls and hearts, blue for boys and stars.
namespace art {
namespace {

struct Side {
  std::string_view name, icon;
  std::string_view banner, disc, head;  // by the names that battles ask for
  Colour colour, dark;
  Shape sign;  // about 20 wide, round (0, 0)
};

// Signs strewn over a piece in rows, each a little off its place.
void Strew(Canvas& canvas, const Shape& piece, const Shape& sign, const Colour& colour, float step) {
  const Box& box = piece.Bounds();
  int row = 0;
  for (float y = box.low.y + step / 2; y < box.high.y; y += step, ++row) {
    int column = 0;
    for (float x = box.low.x + (row % 2 == 0 ? 0 : step / 2); x < box.high.x; x += step, ++column) {
      const float turn = static_cast<float>((row * 5 + column * 7) % 11) * 9 - 45;
      const Shape one = sign.Scaled(step / 46).Turned(turn, {0, 0}).Moved(x, y);
      canvas.Paint(one & piece, colour);
    }
  }
}

// It leans forward, as whoever is in a hurry.
void DrawBanner(Canvas& canvas, const Side& side) {
  const Shape rim = Path("M58 0 H760 L702 190 H0Z", 22), face = rim.Grown(-9);
  canvas.Paint(rim.Moved(0, 9), kShadow);
  canvas.Paint(rim, kWhite);
  canvas.Paint(face, side.colour);
  Strew(canvas, face, side.sign, Mix(side.colour, kWhite, 0.16f), 58);
}

void DrawDisc(Canvas& canvas, const Side& side) {
  const Shape disc = Circle(108, 108, 108);
  canvas.Paint(disc.Moved(0, 8), kShadow);
  canvas.Paint(disc, kWhite);
  canvas.Paint(disc.Grown(-10), Mix(kWhite, side.colour, 0.55f));
}

// It rises out of the floor, so its lower end never shows.
void DrawTower(Canvas& canvas, const Side& side) {
  const Shape rim = Rectangle(0, 0, 124, 700, 34), face = rim.Grown(-8);
  canvas.Paint(rim, kWhite);
  canvas.Paint(face, side.colour);
  Strew(canvas, face, side.sign, Mix(side.colour, kWhite, 0.3f), 54);
  canvas.Paint(face & Rectangle(98, 0, 30, 700), side.dark.Faded(0.45f));
  canvas.Paint(Rectangle(18, 26, 9, 660, 4.5f), kWhite.Faded(0.5f));
}

struct Trophy {
  std::string_view path;
  Colour face, dark;
  bool isWon = true;  // the other one has room for a number
};
const Trophy kTrophies[] = {
    {"Trophy_03", 0xF0A06E, 0xB9663C}, {"Trophy_07", 0xD5DDEE, 0x8C97B8},
    {"Trophy_12", 0xFFC92E, 0xE38B1C}, {"Trophy_20", 0x56DCCB, 0x1F9C93},
    {"Trophy_30", 0xF784BB, 0xC63F7C}, {"ui/bars/trophy-off", 0xD3CDE8, 0xB5AED3, false},
};

void DrawTrophy(Canvas& canvas, const Trophy& trophy) {
  const Shape cup = Path("M44 20 H116 V66 C116 94 100 108 80 108 C60 108 44 94 44 66Z").Grown(3);
  const Shape handles = Line("M42 36 H20 C20 66 28 78 48 80 M118 36 H140 C140 66 132 78 112 80", 11, 5);
  const Shape foot = Rectangle(71, 100, 18, 30) | Rectangle(48, 124, 64, 22, 7);
  const Shape all = cup | handles | foot, rim = all.Grown(6) | Rectangle(24, 38, 112, 36);
  canvas.Paint(rim.Moved(0, 4), kShadow);
  canvas.Paint(rim, kWhite);
  canvas.Paint(all, trophy.dark);
  canvas.Paint(cup & cup.Moved(-9, 0), trophy.face);
  canvas.Paint(Rectangle(48, 124, 56, 12, 6), trophy.face);
  if (trophy.isWon) canvas.Paint(Star(78, 66, 25, 5, 0.5f, 3), kWhite);
  canvas.Paint(Rectangle(49, 26, 7, 22, 3.5f), kWhite.Faded(0.7f));
}

// Beams that fade towards their ends.
void DrawRays(Canvas& canvas) {
  constexpr float kMiddle = 200;
  constexpr int kRays = 12;
  const Shape ray = Path("M192 200 L164 0 H236 L208 200Z");
  for (int i = 0; i < kRays; ++i) {
    canvas.Paint(ray.Turned(360.0f * static_cast<float>(i) / kRays, {kMiddle, kMiddle}), kWhite);
  }
  // Each ring takes a little more than the one inside it.
  for (float radius = 70; radius < 290; radius += 2) {
    canvas.Erase(Circle(kMiddle, kMiddle, 300) - Circle(kMiddle, kMiddle, radius), 0.075f);
  }
}

// The sun rises behind whoever has won.
void DrawSunburst(Canvas& canvas) {
  constexpr float kMiddle = 160;
  constexpr int kRays = 14;
  for (int i = 0; i < kRays; ++i) {
    const Shape ray = Path("M0 0 L-21 -157 H21Z").Moved(kMiddle, kMiddle);
    canvas.Paint(ray.Turned(360.0f * static_cast<float>(i) / kRays, {kMiddle, kMiddle}), kSun.face);
  }
  canvas.Paint(Circle(kMiddle, kMiddle, 74), 0xFFDB5E, 48);
  canvas.Paint(Circle(kMiddle, kMiddle, 40), 0xFFF3B8, 56);
  for (float radius = 88; radius < 160; radius += 2.4f) {
    canvas.Erase(Circle(kMiddle, kMiddle, 300) - Circle(kMiddle, kMiddle, radius), 0.1f);
  }
}

// For the name of whoever has won. Its middle can be stretched.
void DrawRibbon(Canvas& canvas) {
  constexpr float kMiddle = 160;
  const Shape end = Path("M8 40 H120 V122 H8 L34 81Z", 6), ends = end | end.Mirrored(kMiddle);
  const Shape fold = Path("M66 96 H120 V122Z", 2), folds = fold | fold.Mirrored(kMiddle);
  const Shape band = Rectangle(66, 6, 188, 92, 18);
  canvas.Paint((ends | band).Grown(7).Moved(0, 7), kShadow, 5);
  canvas.Paint((ends | band).Grown(7), kWhite);
  canvas.Paint(ends, kSun.lip);
  canvas.Paint(folds, 0xB8661A);
  canvas.Paint(band, kSun.lip);
  canvas.Paint(Rectangle(66, 6, 188, 84, 18), kSun.face);
  canvas.Paint(Rectangle(90, 15, 140, 6, 3), kGlint);
  for (const float x : {kMiddle - 52, kMiddle + 52}) {
    canvas.Paint(Star(x, 54, 31, 5, 0.54f, 5), kSun.lip);
    canvas.Paint(Star(x, 51, 27, 5, 0.54f, 4), kWhite);
  }
}

// Half of a screen on which two sides meet, to be tinted. Its rays come from the middle of the right edge.
// It is the same upside down, so that the other half is this one turned round.
void DrawHalf(Canvas& canvas) {
  constexpr float kWide = 480, kHigh = 510, kMiddle = kHigh / 2;
  constexpr int kRays = 9;
  const Shape all = Rectangle(0, 0, kWide, kHigh);
  canvas.Paint(all, 0xD8D8D8);
  for (int i = 0; i < kRays; ++i) {
    const Shape ray = Path("M0 0 L-720 -62 V62Z").Moved(kWide, kMiddle);
    canvas.Paint(ray.Turned(20.0f * static_cast<float>(i - kRays / 2), {kWide, kMiddle}) & all, kWhite);
  }
  // Further away it gets darker.
  for (float radius = 300; radius < 540; radius += 8) {
    canvas.Paint(all - Circle(kWide, kMiddle, radius), Colour(0x202020, 0.013f), 8);
  }
}

// Fans who see only each other's backs, to be tinted. Whoever stands behind is brighter.
void DrawCheering(Canvas& canvas) {
  constexpr float kWide = 520, kHigh = 230;
  struct Fan {
    float x, y, size;
    int hair, arms;  // 0 for none
  };
  constexpr Fan kBehind[] = {{38, 96, 0.9f, 1, 2},  {128, 82, 0.9f, 0, 1}, {216, 98, 0.9f, 2, 3},
                             {304, 84, 0.9f, 0, 2}, {392, 98, 0.9f, 1, 1}, {482, 86, 0.9f, 2, 2}};
  constexpr Fan kBefore[] = {{82, 152, 1.1f, 2, 1},
                             {172, 142, 1.1f, 1, 0},
                             {260, 156, 1.1f, 0, 2},
                             {348, 144, 1.1f, 2, 1},
                             {438, 154, 1.1f, 1, 3}};
  const auto paint = [&](const Fan& fan, const Colour& colour) {
    Shape shape = Circle(0, 0, 29) | Rectangle(-34, 34, 68, 200, 26) | Rectangle(-9, 20, 18, 30);
    if (fan.hair == 1) shape = shape | Circle(-20, -26, 12) | Circle(20, -26, 12);
    if (fan.hair == 2) shape = shape | Line("M-26 4 Q-46 8 -42 30 M26 4 Q46 8 42 30", 15);
    if (fan.arms & 1) shape = shape | Line("M24 52 Q52 24 43 -34", 18) | Circle(43, -42, 14);
    if (fan.arms & 2) shape = shape | Line("M-24 52 Q-52 24 -45 -28", 18) | Circle(-45, -36, 14);
    canvas.Paint(shape.Scaled(fan.size).Moved(fan.x, fan.y) & Rectangle(-20, -20, kWide + 40, kHigh + 20),
                 colour);
  };
  for (const Fan& fan : kBehind) paint(fan, kWhite);
  for (const Fan& fan : kBefore) paint(fan, 0xB4B4B4);
}

}  // namespace

void AddBattle(Album& album) {
  static const Side sides[] = {
      {"girls", "girlhead", "team_02_bg", "head_bg_02", "head_02", kGirls, 0xC63F7C,
       FindIcon("heart").Outline().Moved(-50, -50).Scaled(0.24f)},
      {"boys", "boyhead", "team_01_bg", "head_bg_01", "head_01", kBoys, 0x1A77BE,
       ConfettiShape(Confetti::Star)},
  };
  for (const Side& side : sides) {
    album.Add(std::string(side.banner), {760, 190, 10}, "a side of the battle",
              [&side](Canvas& canvas) { DrawBanner(canvas, side); });
    album.Add(std::string(side.disc), {216, 216, 8}, "behind a head in the battle",
              [&side](Canvas& canvas) { DrawDisc(canvas, side); });
    album.Add(std::string(side.head), {150, 150}, "whoever has no portrait", [&side](Canvas& canvas) {
      FindIcon(side.icon).Draw(canvas, {75, 75}, 144, kWhite, side.colour);
    });
    album.Add("ui/bars/fans-" + std::string(side.name), {124, 700},
              "tower of a side's fans, seen from its top",
              [&side](Canvas& canvas) { DrawTower(canvas, side); });
  }
  for (const Trophy& trophy : kTrophies) {
    album.Add(std::string(trophy.path), {160, 160}, "trophy for so many wins",
              [&trophy](Canvas& canvas) { DrawTrophy(canvas, trophy); });
  }
  album.Add("ui/bars/way", {48, 24}, "way from win to win, to be tinted",
            [](Canvas& canvas) { canvas.Paint(Rectangle(0, 0, 48, 24, 12), kWhite); });
  album.Add("ui/effects/rays", {400, 400}, "white beams behind a winner", DrawRays);
  album.Add("ui/effects/sunburst", {320, 320}, "behind a crew that has won", DrawSunburst);
  album.Add("ui/panels/ribbon", {320, 130, 10}, "below whoever has won, for the name", DrawRibbon);
  album.Add("ui/effects/half", {480, 510}, "half of a screen on which two sides meet, to be tinted",
            DrawHalf);
  album.Add("ui/effects/cheering", {520, 230, 20, 0}, "fans seen from behind, to be tinted", DrawCheering);
}

}  // namespace art
