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
}

}  // namespace art
