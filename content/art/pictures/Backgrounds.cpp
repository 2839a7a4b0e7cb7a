#include <fmt/format.h>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

// To add a scene, write a function that paints it and name that in the list at the end.
namespace art {
namespace {

// In rooms with a list on the right the figure stands here.
constexpr float kFigure = 464;

// The confetti is not painted: it moves with the music.
void PaintCover(Canvas& canvas) {
  const Area area(canvas);
  area.PaintBand(0, kHeight, 0x20AEBA);
  for (int i = 0; i < 18; ++i) {
    const Shape ray = Path("M0 0 L-105 -1200 H105Z").Turned(static_cast<float>(i) * 20, {0, 0});
    area.Paint(ray.Moved(kMiddle, 430), 0x38C2CB);
  }
  canvas.Paint(Ellipse(kMiddle, 430, 1000, 700), kWhite.Faded(0.3f), 560);
  // Air makes the far houses pale.
  Area(canvas, kLeft - 380).PaintHouses(690, 330, Colour(0x2FB3BF));
  area.PaintHouses(690, 250, 0x1798A5, Colour(0xFFE9A0, 0.5f));
  area.Paint(Ellipse(kMiddle, 1010, 2700, 800), 0xEA5F50);
  area.Paint(Ellipse(kMiddle, 1031, 2700, 800), 0xFF8A70);
  area.Paint(Ellipse(kMiddle, 944, 1500, 520), 0xFFA58C);
  for (float x = kMiddle - 880; x <= kMiddle + 880; x += 80) {  // lamps along the stage
    const float along = (x - kMiddle) / 1350, y = 1020 - 400 * std::sqrt(1 - along * along);
    canvas.Paint(Circle(x, y, 13), Colour(0xFFE27A, 0.55f), 12);
    area.Paint(Circle(x, y, 6.5f), 0xFFF6D0);
  }
  // Between the title and, on tablets, the buttons in the corners.
  for (const float left : {kMiddle - 392, kMiddle + 204}) {
    area.PaintBunting(left, left + 188, -8, 40, 3, {kSun.face, kGirls, kWhite});
  }
}

// One half of the map below its sky. The wall, its foot and the houses take the half's colours.
struct Place {
  Colour far, houses, windows, wall, coping, foot;
  Colour leaves, sunlit;  // of the trees behind the wall
};

void PaintTree(const Area& area, float x, float size, const Place& place) {
  const auto leaf = [&](float across, float up, float radius) {
    return Circle(x + across * size, 440 - up * size, radius * size);
  };
  area.Paint(leaf(-0.5f, 0.35f, 0.5f) | leaf(0.5f, 0.3f, 0.52f) | leaf(0, 0.8f, 0.62f), place.leaves);
  area.Paint(leaf(-0.16f, 0.96f, 0.36f) | leaf(-0.62f, 0.44f, 0.26f) | leaf(0.36f, 0.46f, 0.24f),
             place.sunlit);
}

// What the street's painters have left there, pale enough for a figure before it.
void PaintMural(const Area& area, const Colour& colour) {
  constexpr std::string_view kSigns[] = {"star", "music", "heart", "crown"};
  std::size_t i = 0;
  for (float x = area.Left() + 34; x < area.Right(); x += 152, ++i) {
    const Shape sign = FindIcon(kSigns[i % std::size(kSigns)]).Outline().Scaled(0.68f);
    area.Paint(sign.Turned(i % 2 == 0 ? -9 : 9, {34, 34}).Moved(x, 460), colour);
    area.Paint(Line("M0 0 C10 -22 20 -22 28 0 C36 22 46 22 56 0", 8).Moved(x + 83, i % 2 == 0 ? 482 : 506),
               colour);
  }
}

void PaintPlace(Canvas& canvas, const Area& area, const Place& place) {
  area.PaintHouses(432, 226, place.far);
  area.PaintHouses(432, 138, place.houses, place.windows);
  constexpr Point kTrees[] = {{70, 62}, {372, 84}, {466, 58}, {800, 74}, {1080, 60}, {1160, 86}};
  for (float start = area.Left(); start < area.Right(); start += 1290)
    for (const Point& tree : kTrees) PaintTree(area, start + tree.x, tree.y, place);
  area.PaintFade(430, 562, place.wall, Mix(place.wall, place.foot, 0.45f));
  PaintMural(area, kWhite.Faded(0.2f));
  for (float x = area.Left() - 40; x < area.Right(); x += 125)
    area.Paint(Rectangle(x, 428, 116, 14, 6), place.coping);
  area.PaintBand(548, 562, place.foot);
  area.PaintFade(562, kHeight, 0xE9C48F, 0xFBE4BE);
  canvas.Paint(Rectangle(area.Left() - 90, 530, area.Right() - area.Left() + 180, 40) &
                   Rectangle(area.Left() - 90, 562, area.Right() - area.Left() + 180, 90),
               Colour(0x9A6238, 0.34f), 30);
}

// A box of flowers, whose shadow is as wide as the picture.
void PaintFlowers(Canvas& canvas) {
  constexpr Colour kPetals[] = {0xFF7FA8, 0xFFD45C, 0xFFFFFF, 0xB98AF0, 0xFF9A6B};
  canvas.Paint(Ellipse(78, 100, 156, 18), Colour(0x9A6238, 0.3f));
  for (int i = 0; i < 5; ++i)
    canvas.Paint(Circle(26 + 26 * static_cast<float>(i), i % 2 == 0 ? 50.0f : 40.0f, 21), 0x63C08B);
  for (int i = 0; i < 5; ++i) {
    const float middle = 26 + 26 * static_cast<float>(i), y = i % 2 == 0 ? 43.0f : 30.0f;
    canvas.Paint(Star(middle, y, 13, 5, 0.7f, 4).Grown(1), kPetals[i]);
    canvas.Paint(Circle(middle, y, 4), i == 1 ? 0xFF9A3C : 0xFFE9A0);
  }
  canvas.Paint(Rectangle(12, 56, 132, 44, 9), 0xC98250);
  canvas.Paint(Rectangle(12, 56, 132, 13, 6), 0xE0A06C);
  canvas.Paint(Rectangle(20, 81, 116, 4, 2), Colour(0x8F5530, 0.4f));
}

void PaintHoop(const Area& area, float x) {
  const Colour steel = 0x4F93C9;
  area.Paint(Line(fmt::format("M{0} 552 V250 Q{0} 214 {1} 214", x, x + 40), 13), steel);
  area.Paint(Rectangle(x - 20, 549, 40, 13, 5), steel);
  area.Paint(Rectangle(x + 22, 146, 118, 86, 12), 0xF1F9FF);
  area.Paint(Rectangle(x + 56, 176, 50, 38, 5) - Rectangle(x + 62, 182, 38, 26, 2), 0xF4836B);
  const Shape net =
      Line("M0 0 L30 46 M18 0 L42 46 M36 0 L44 14 M54 0 L24 46 M36 0 L12 46 M18 0 L10 14", 3.5f);
  area.Paint((net | Line("M0 0 L10 46 H44 L54 0", 4)).Moved(x + 54, 226), kWhite);
  area.Paint(Rectangle(x + 48, 220, 66, 9, 4.5f), 0xFA8038);
}

void PaintKiosk(const Area& area, float x) {
  const Colour cream = 0xFFF0E2;
  area.Paint(Ellipse(x + 108, 560, 250, 24), Colour(0x9A4A38, 0.28f));
  area.Paint(Rectangle(x + 14, 330, 188, 230), 0xF58DB4);
  area.Paint(Rectangle(x + 30, 330, 156, 124), 0xFFD9A0);  // the light inside
  area.Paint(Rectangle(x + 30, 330, 156, 38), 0xE7A56E);   // the roof's shadow
  constexpr Colour kJuices[] = {0xFFC93C, 0xFF7A59, 0x6CCB8A, 0xB98AF0, 0x5DB9F0};
  for (int i = 0; i < 5; ++i) {
    const float cup = x + 42 + 29 * static_cast<float>(i);
    area.Paint(Line("M12 -8 L16 -26", 3).Moved(cup, 422), kWhite);
    const Shape glass = Path("M0 -10 H20 L17 32 H3Z", 3).Moved(cup, 422);
    area.Paint(glass, kJuices[i]);
    area.Paint(Rectangle(cup + 4, 416, 4, 26, 2) & glass, kWhite.Faded(0.45f));
  }
  for (float post : {14.0f, 186.0f}) area.Paint(Rectangle(x + post, 330, 16, 230), cream);
  area.Paint(Rectangle(x + 14, 466, 188, 14), Colour(0xB0416E, 0.35f));
  area.Paint(Rectangle(x + 4, 450, 208, 18, 6), cream);
  area.Paint(Star(x + 108, 514, 26, 5, 0.53f, 3).Grown(2), cream);
  const Shape roof = Rectangle(x - 6, 292, 228, 90, 14);
  for (int i = 0; i < 6; ++i) {
    const Shape stripe = Rectangle(x - 6 + 38 * static_cast<float>(i), 250, 38, 102, 17) & roof;
    area.Paint(stripe, i % 2 == 0 ? kGirls : Colour(0xFFE9F1));
    area.Paint(stripe & Rectangle(x - 6, 326, 228, 60), Colour(0xB0416E, 0.16f));
  }
  area.Paint(Rectangle(x - 6, 292, 228, 12, 6), kWhite.Faded(0.4f));
  // A huge cup, so that nobody takes it for a button.
  const Shape cup = Path("M-34 -62 H34 L24 10 H-24Z", 6).Moved(x + 108, 286);
  area.Paint(Line("M10 -60 L24 -104 L42 -110", 8).Moved(x + 108, 286), kGirls);
  area.Paint(cup.Moved(0, 5), Colour(0xB0416E, 0.3f));
  area.Paint(cup, 0xFFF6E6);
  area.Paint(cup & Rectangle(x, 244, 216, 60), 0xFFB347);
  area.Paint(cup & Rectangle(x, 240, 216, 8), 0xFFD36B);
  area.Paint(Circle(x + 94, 262, 5) | Circle(x + 118, 274, 6) | Circle(x + 104, 284, 4), 0xFFD899);
}

// The map's halves as wide as they can be seen. The border between them moves: the court ends there, and the
// terrace begins.
constexpr float kHalfWidth = 1920;

void PaintCourt(Canvas& canvas) {
  const Area court(canvas, 0, kHalfWidth);
  constexpr Place kPlace = {0xA9DAF8, 0x86C3EF, 0xE4F4FF, 0x5AA6E0, 0xA5D6F7, 0x3B83C0, 0x63C08B, 0x86D69F};
  court.PaintFade(0, 450, 0x78C6F7, 0xDDF3FF);
  PaintLight(canvas, kHalfWidth - 900, 40, 420, kWhite, 0.6f);
  for (float x : {150.0f, 620.0f, 1030.0f}) court.PaintCloud(x, 190, 210, kWhite.Faded(0.75f));
  for (float x : {400.0f, 1360.0f}) court.PaintCloud(x, 110, 160, kWhite.Faded(0.6f));
  PaintPlace(canvas, court, kPlace);
  PaintHoop(court, kHalfWidth - 180);
  court.Paint(FloorRing(kHalfWidth - 540, 698, 940, 154, 10), 0xFFF6E2);
}

void PaintTerrace(Canvas& canvas) {
  const Area terrace(canvas, 0, kHalfWidth);
  constexpr Place kPlace = {0xFFCDB8, 0xF9AF9C, 0xFFF0C4, 0xF28470, 0xFFBCA8, 0xCF604E, 0x7CC48E, 0xA3DBA4};
  terrace.PaintFade(0, 450, 0xFFB7AE, 0xFFE9CF);
  PaintLight(canvas, 712, 250, 330, 0xFFF6D8, 0.9f);
  terrace.Paint(Circle(712, 250, 122), 0xFFF3D2);
  for (float x : {330.0f, 1110.0f, 1600.0f}) terrace.PaintCloud(x, 216, 190, kWhite.Faded(0.55f));
  PaintPlace(canvas, terrace, kPlace);
  for (float left : {0.0f, 682.0f, 1364.0f}) terrace.PaintLights(left, left + 682, 97, 150, 0xFFF0C0);
  PaintKiosk(terrace, 96);
  terrace.Paint(FloorRing(659, 698, 1010, 154, 10), 0xFFF6E2);
}

constexpr float kFold = kWidth / 16;

void PaintCurtain(const Area& area) {
  for (int i = -3; i < 19; ++i) {
    const float x = kFold * static_cast<float>(i);
    const bool isLight = i % 2 != 0;
    area.Paint(Rectangle(x, 0, kFold + 1, kHeight), isLight ? 0xF4705A : 0xEE6650);
    area.Paint(Rectangle(x + 22, 0, 12, kHeight), isLight ? 0xFB7F6B : 0xF87764);
    area.Paint(Rectangle(x - 3, 0, 6, kHeight), 0xD54A3C);
  }
}

void PaintValance(const Area& area) {
  Shape cloth = Rectangle(kLeft, 0, kRight - kLeft, 36);
  for (int i = -2; i < 10; ++i) {
    cloth = cloth | Ellipse(kFold * static_cast<float>(2 * i + 1), 36, 2 * kFold - 2, 88);
  }
  area.Paint(cloth.Moved(0, 20), kShadow);
  area.Paint(cloth.Moved(0, 10), 0xC43C34);
  area.Paint(cloth, 0xFA8873);
  area.PaintBand(0, 14, 0xC43C34);
}

void PaintLoading(Canvas& canvas) {
  const Area area(canvas);
  PaintCurtain(area);
  PaintValance(area);
  canvas.Paint(Ellipse(kMiddle, 330, 900, 760), Colour(0xFFF2D0, 0.35f), 420);
  area.Paint(Circle(kMiddle, 330, 222), Colour(0xFFF2D0, 0.25f));
  area.Paint(Circle(kMiddle, 330, 192), 0xFFF2D0);
  area.Paint(Ellipse(kMiddle, 462, 264, 36), 0xF3D09F);
}

// Its clothes hang before it and swing, one from each hook.
void PaintRail(const Area& area, float left, float right, std::initializer_list<float> hooks) {
  constexpr Colour kMetal = 0xC9A2EC;
  area.Paint(Rectangle(left, 200, right - left, 11, 5.5f), kMetal);
  area.Paint(Rectangle(left + 4, 202, right - left - 8, 3, 1.5f), kWhite.Faded(0.5f));
  for (const float x : hooks) area.Paint(Rectangle(x - 2, 208, 4, 42, 2), kMetal);
}

// Hats and presents, in piles by the wall.
void PaintBoxes(const Area& area) {
  struct Box {
    float x, low, width, height;
    Colour side, lid;
  };
  constexpr Colour kRibbon = 0xFFF4DC;
  const Box boxes[] = {
      {-132, 616, 118, 84, 0xF7B3CF, 0xF08FB8}, {-118, 532, 90, 58, 0xFFD98A, 0xF6BE5A},
      {12, 616, 96, 66, 0x9FDCCB, 0x78C7B2},    {124, 616, 112, 92, 0xC9A8F0, 0xB288E4},
      {140, 524, 80, 54, 0xF7B3CF, 0xF08FB8},   {690, 616, 108, 78, 0xFFD98A, 0xF6BE5A},
      {704, 538, 80, 56, 0x9FDCCB, 0x78C7B2},   {814, 616, 90, 62, 0xF7B3CF, 0xF08FB8},
      {1000, 616, 118, 84, 0xC9A8F0, 0xB288E4},
  };
  for (const Box& box : boxes) {
    const float top = box.low - box.height, middle = box.x + box.width / 2;
    area.Paint(Ellipse(middle, box.low, box.width + 16, 16), Colour(0x7A58A8, 0.22f));
    area.Paint(Rectangle(box.x + 4, top + 8, box.width - 8, box.height - 8, 6), box.side);
    area.Paint(Rectangle(box.x + 4, top + 8, box.width - 8, 18), Mix(box.side, box.lid, 0.7f));
    area.Paint(Rectangle(middle - 7, top + 8, 14, box.height - 8), kRibbon);
    area.Paint(Rectangle(box.x + box.width * 0.78f, top + 8, box.width * 0.22f - 4, box.height - 8, 6),
               Colour(0x7A58A8, 0.12f));
    area.Paint(Rectangle(box.x, top, box.width, 20, 7), box.lid);
    area.Paint(Rectangle(box.x + 6, top + 3, box.width - 12, 4, 2), kWhite.Faded(0.35f));
    area.Paint(Rectangle(middle - 7, top, 14, 20), kRibbon);
    for (const float side : {-1.0f, 1.0f}) {
      area.Paint(
          Ellipse(middle + side * 13, top - 6, 26, 15).Turned(side * 24, {middle + side * 13, top - 6}),
          kRibbon);
    }
  }
}

// Round the mirror; their light is the scene's.
void PaintLamps(const Area& area) {
  constexpr float kRadius = 186, kMiddleY = 281;
  const auto lamp = [&area](float x, float y) {
    area.Paint(Circle(x, y, 12), 0xB98BE0);
    area.Paint(Circle(x, y, 9), 0xFFF6DC);
  };
  for (int i = 0; i <= 8; ++i) {
    const float turn = std::numbers::pi_v<float> * static_cast<float>(i) / 8;
    lamp(kFigure - kRadius * std::cos(turn), kMiddleY - kRadius * std::sin(turn));
  }
  for (int i = 1; i <= 3; ++i) {
    for (const float side : {-kRadius, kRadius}) lamp(kFigure + side, kMiddleY + 73 * static_cast<float>(i));
  }
}

void PaintDressup(Canvas& canvas) {
  const Area area(canvas);
  const Shape wall = Rectangle(kLeft, 0, kRight - kLeft, 590);
  const Shape frame = Rectangle(kFigure - 196, 85, 392, 700, 196) & wall, glass = frame.Grown(-20) & wall;
  area.PaintFade(0, 590, 0xC3A9EC, 0xE6DAFA);  // light clothes have to stand out from the mirror
  area.Paint(Path("M560 60 L700 190 L260 640 V470Z"), kWhite.Faded(0.24f));
  area.Paint(Path("M700 240 L700 290 L360 640 H310Z"), kWhite.Faded(0.24f));
  area.Paint(wall - glass, 0xEEE3FA);
  for (float x = -285; x < kRight; x += 171) {
    area.Paint(Rectangle(x, 0, 85, 590) - frame, 0xE5D4F9);
    for (float y = 46; y < 580; y += 92)
      area.Paint(Star(x + 128, y, 9, 5, 0.53f, 2) - frame.Grown(10), 0xE0CCF7);
  }
  canvas.Paint(Circle(kFigure, 300, 290) - frame, Colour(0xFFF3D8, 0.4f), 280);
  PaintRail(area, -214, 257, {-176, -54, 68, 190});
  PaintRail(area, 671, kRight + 10, {735, 857});
  area.Paint(frame - glass, 0xCFA6F1);
  area.Paint(frame.Grown(-3) - frame.Grown(-6), 0xE9D2FB);
  area.Paint(glass.Grown(3) - glass, 0xB98BE0);
  PaintLamps(area);
  area.PaintBand(590, 604, 0xE0C9F6);
  area.PaintBand(590, 593, 0xF4E9FD);
  area.PaintFade(604, kHeight, 0xB795DF, 0xD3B9F0);
  for (float width = 980; width > 480; width -= 70)
    canvas.Paint(Ellipse(kFigure, 684, width, width * 0.2f), Colour(0xF6E9FF, 0.08f), 24);
  PaintBoxes(area);
  area.PaintPodium(kFigure, 678, 472, 112, 0xF7EFFE, 0xE3CFF8, 0xA07FCB);
}

// A giraffe that shows children how tall they have become.
void PaintGiraffe(const Area& area, float x) {
  const Colour coat = 0xFFD873, spots = 0xEFA94E, paper = 0xFFF8E6;
  const Shape board = Rectangle(x, 148, 104, 640, 26);
  area.Paint(board.Moved(4, 8), Colour(0x3C8F66, 0.25f));
  area.Paint(board, paper);
  for (int i = 0; i < 22; ++i) {
    const bool isLong = i % 4 == 0;
    area.Paint(Rectangle(x + 10, 262 + 24 * static_cast<float>(i), isLong ? 24 : 13, 5, 2.5f),
               isLong ? 0xE98E5C : 0xF2C79C);
  }
  const Shape neck = Path("M44 250 H76 L90 800 H44Z", 8).Moved(x, 0);
  area.Paint(neck, coat);
  for (int i = 0; i < 9; ++i) {
    const float y = 286 + 55 * static_cast<float>(i), side = i % 2 == 0 ? 56.0f : 70.0f;
    area.Paint(Ellipse(x + side, y, 20, 25).Turned(i % 2 == 0 ? 20 : -25, {x + side, y}) & neck, spots);
  }
  area.Paint(Line("M50 196 L46 172 M70 196 L74 172", 7).Moved(x, 0), coat);
  area.Paint((Circle(46, 171, 7) | Circle(74, 171, 7)).Moved(x, 0), spots);
  area.Paint(
      (Ellipse(24, 206, 30, 16).Turned(18, {24, 206}) | Ellipse(96, 206, 30, 16).Turned(-18, {96, 206}))
          .Moved(x, 0),
      coat);
  area.Paint(Ellipse(x + 60, 224, 58, 72), coat);
  area.Paint(Ellipse(x + 60, 246, 50, 36), 0xFFEBBE);
  area.Paint((Circle(48, 216, 5.5f) | Circle(72, 216, 5.5f)).Moved(x, 0), kInk);
  area.Paint((Circle(50, 214, 2) | Circle(74, 214, 2)).Moved(x, 0), kWhite);
  area.Paint(Line("M51 248 Q60 258 69 248", 3.5f).Moved(x, 0), 0xB0703A);
}

// Each row is smaller than the one above it.
void PaintEyeChart(const Area& area, float x, float y) {
  const Shape sheet = Rectangle(x, y, 132, 172, 18);
  area.Paint(sheet.Moved(4, 8), Colour(0x3C8F66, 0.25f));
  area.Paint(sheet, kWhite);
  struct Sign {
    std::string_view icon;
    float x, y, size;
    Colour colour;
  };
  const Sign signs[] = {
      {"star", 66, 42, 56, kSun.face},  {"heart", 40, 91, 36, 0xF58FA0},  {"music", 90, 91, 36, 0x8CCBF2},
      {"star", 30, 130, 23, 0xB79CF2},  {"heart", 66, 130, 23, 0xFFB37A}, {"star", 102, 130, 23, 0x7FD3A0},
      {"heart", 46, 155, 12, 0x8CCBF2}, {"star", 66, 155, 12, 0xF58FA0},  {"heart", 86, 155, 12, kSun.face}};
  for (const Sign& sign : signs)
    area.Paint(FindIcon(sign.icon)
                   .Outline()
                   .Scaled(sign.size / 100)
                   .Moved(x + sign.x - sign.size / 2, y + sign.y - sign.size / 2),
               sign.colour);
}

// One looks out through its round window. The cupboards below it are models.
void PaintClinic(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 436, 0xA9E2BE, 0xCDF1D8);
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 18; ++column) {
      const float x = kLeft + 104 * static_cast<float>(column) + (row % 2 == 0 ? 0 : 52),
                  y = 54 + 104 * static_cast<float>(row);
      const Shape plus = Rectangle(x - 15, y - 5, 30, 10, 5) | Rectangle(x - 5, y - 15, 10, 30, 5);
      area.Paint((row + column) % 2 == 0 ? plus.Turned(12, {x, y}) : Circle(x, y, 8), kWhite.Faded(0.22f));
    }
  }
  area.PaintFade(436, kHeight, 0x8FD3A8, 0x7CC598);
  for (float x = kLeft; x < kRight; x += 74) area.Paint(Rectangle(x, 450, 4, 330), Colour(0x5FB182, 0.5f));
  area.PaintBand(452, 466, Colour(0x3C8F66, 0.22f));
  area.PaintBand(432, 452, 0xF4FCF5);

  // The sun falls in from the left.
  canvas.Paint(Ellipse(kFigure + 60, 330, 900, 760), Colour(0xFFFBE0, 0.62f), 420);
  canvas.Paint(Path("M180 230 L380 260 L900 800 H420Z"), Colour(0xFFFBE0, 0.34f), 70);
  canvas.Paint(Rectangle(1050, -200, 900, 1200), Colour(0x2F8A62, 0.2f), 500);

  PaintGiraffe(area, 34);
  PaintEyeChart(area, 844, 158);

  const Shape hole = Circle(kPorthole.x, kPorthole.y, kPortholeRadius);
  area.Paint(hole.Grown(26).Moved(5, 12), Colour(0x3C8F66, 0.3f));
  area.Paint(hole.Grown(24), 0xE9F7EC);
  area.Paint(hole.Grown(20), kWhite);
  area.Paint(hole.Grown(4), 0xBFE3CD);
  canvas.Erase(hole);
  area.Paint(Rectangle(kPorthole.x - kPortholeBar, kPorthole.y - kPortholeRadius - 2, 2 * kPortholeBar,
                       2 * kPortholeRadius + 4),
             kWhite);
  area.Paint(Rectangle(kPorthole.x - kPortholeRadius - 2, kPorthole.y - kPortholeBar, 2 * kPortholeRadius + 4,
                       2 * kPortholeBar),
             kWhite);
}

// What one sees there, below the clouds, which move.
void PaintGarden(Canvas& canvas) {
  const Area area(canvas, 0, 300);
  area.PaintFade(0, 300, 0x8FD4F8, 0xDDF4FF);
  canvas.Paint(Circle(228, 62, 60), Colour(0xFFF6C8, 0.8f), 50);
  area.Paint(Circle(228, 62, 25), 0xFFE27A);
  area.Paint(Ellipse(70, 316, 330, 200), 0x9ADB8C);
  area.Paint(Ellipse(250, 326, 320, 190), 0x7CCB7C);
  area.Paint(Rectangle(88, 170, 11, 62, 4), 0xB98050);
  area.Paint(Circle(93, 150, 31) | Circle(72, 168, 22) | Circle(114, 168, 22), 0x5FBA74);
  area.Paint(Circle(84, 143, 6) | Circle(106, 158, 6) | Circle(74, 170, 6), 0xF2616B);
  area.Paint(Rectangle(196, 196, 44, 42, 4), 0xFFF3DC);
  area.Paint(Path("M188 200 L218 172 L248 200Z", 4), 0xF2705E);
  area.Paint(Rectangle(211, 214, 14, 24, 4), 0x6FB4E6);
}

// To sit and bounce on.
void PaintBall(Canvas& canvas, float x, float ground, float radius, const Colour& colour) {
  const Shape ball = Circle(x, ground - radius, radius);
  canvas.Paint(Ellipse(x, ground, radius * 2.1f, radius * 0.36f), Colour(0x7A3D1C, 0.3f), 4);
  canvas.Paint(ball, colour);
  canvas.Paint(ball - ball.Moved(-radius * 0.2f, -radius * 0.24f), Mix(colour, kInk, 0.2f), 8);
  for (const float wide : {0.55f, 1.3f}) {
    const Shape seam = Ellipse(x, ground - radius, radius * wide, radius * 2);
    canvas.Paint((seam - seam.Grown(-2.5f)) & ball, Mix(colour, kWhite, 0.4f));
  }
  canvas.Paint(Ellipse(x - radius * 0.4f, ground - radius * 1.5f, radius * 0.5f, radius * 0.3f),
               kWhite.Faded(0.7f));
}

// A bag with a towel in it, and a bottle.
void PaintSportsBag(const Area& area, float x, float ground) {
  const Colour cloth = 0x20B9C2, dark = 0x128F99;
  area.Paint(Ellipse(x + 66, ground, 176, 16), Colour(0x7A3D1C, 0.25f));
  area.Paint(Rectangle(x + 20, ground - 82, 52, 40, 12), 0xFFF4E4);
  area.Paint(Rectangle(x + 20, ground - 70, 52, 7), 0xF8A1C0);
  area.Paint(Line("M28 0 C28 -54 84 -54 84 0", 7).Moved(x, ground - 48), dark);
  area.Paint(Rectangle(x, ground - 60, 112, 60, 20), cloth);
  area.Paint(Rectangle(x, ground - 16, 112, 16, 8), dark);
  area.Paint(Star(x + 56, ground - 34, 15, 5, 0.53f, 3), kSun.face);
  area.Paint(Rectangle(x + 122, ground - 58, 24, 58, 8), 0xF778AC);
  area.Paint(Rectangle(x + 126, ground - 72, 16, 16, 4), kWhite);
  area.Paint(Rectangle(x + 127, ground - 50, 5, 36, 2.5f), kWhite.Faded(0.6f));
}

void PaintStudio(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 64, 0xF29C66, 0xF9B683);
  area.PaintFade(kMirrorTop, 400, 0xB9D9EC, 0xE3EFF3);
  area.PaintFade(400, kMirrorBottom, 0xE3EFF3, 0xEFD6BC);  // the floor before them
  Shape wall = Rectangle(kLeft, 64, kRight - kLeft, 446), rims = Rectangle(0, 0, 0, 0);
  for (int i = -3; i < 3; ++i) {
    const float x = kMiddle + kMirrorStep * static_cast<float>(i);
    const Shape mirror = Rectangle(x + 8, kMirrorTop, kMirrorStep - 16, kMirrorBottom - kMirrorTop, 12);
    area.Paint(Path("M164 112 H200 L66 470 H30Z").Moved(x, 0), kWhite.Faded(0.5f));
    area.Paint(Path("M212 136 H218 L92 470 H84Z").Moved(x, 0), kWhite.Faded(0.4f));
    wall = wall - mirror;
    rims = rims | (mirror.Grown(4) - mirror);
  }
  area.Paint(wall, 0xFFD2A8);
  area.Paint(rims, 0xFFEBD2);
  area.PaintBand(kBarTop, kBarBottom, 0xC46A3A);
  area.PaintBand(kBarTop + 1, kBarTop + 4, 0xE39A68);
  for (int i = -3; i <= 3; ++i)
    area.Paint(Rectangle(kMiddle + kMirrorStep * static_cast<float>(i) - 5, 380, 10, 34, 4), 0xA6522A);
  area.PaintBand(510, 526, 0xE38A52);
  area.PaintBand(510, 513, 0xF4AE7C);
  area.PaintFade(526, kHeight, 0xDE9C6C, 0xF5C9A1);
  for (int i = -18; i <= 18; ++i) {  // the boards run to a point far behind the wall
    const float slope = static_cast<float>(i) * 0.31f;
    const Shape gap = Path(fmt::format("M{} 526 H{} L{} 768 H{}Z", kMiddle + slope * 326 - 0.7f,
                                       kMiddle + slope * 326 + 0.7f, kMiddle + slope * 568 + 3.5f,
                                       kMiddle + slope * 568 - 3.5f));
    area.Paint(gap, Colour(0xC77E4E, 0.5f));
  }
  for (float width = 1200; width > 500; width -= 100)
    canvas.Paint(Ellipse(kMiddle, 650, width, width * 0.19f), Colour(0xFFF0D2, 0.09f), 20);
  for (float left = -230; left < kRight; left += 304)
    area.PaintBunting(left, left + 304, -6, 30, 6, {kSun.face, kGirls, kWhite, 0x2FB9C4});
  for (float x : {14.0f, 1248.0f}) area.PaintSpeaker(x, 392, 104, 0x7D4C8F, 0x5C326E, 0xB78AC9);
  PaintBall(canvas, 176, 604, 44, 0xF0609E);
  PaintBall(canvas, -62, 590, 52, 0x5B9CE6);
  PaintBall(canvas, 1430, 590, 52, 0xFFC23A);
  PaintSportsBag(area, 1106, 590);
}

void PaintDay(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 200, 0x93D2F7, 0xC4E8FC);
  area.PaintCloud(290, 88, 250, kWhite.Faded(0.7f));
  area.PaintCloud(1093, 120, 180, kWhite.Faded(0.7f));
  area.PaintBand(195, 530, 0xE69F83);
  for (int row = 0; row < 7; ++row) {
    for (int column = 0; column < 21; ++column) {
      const float x = kLeft - 80 + 92 * static_cast<float>(column) + (row % 2 == 0 ? 0 : 46);
      const float y = 199 + 48 * static_cast<float>(row), height = std::min(42.0f, 530 - y);
      const bool isPale = (column * 7 + row * 4) % 19 == 3;
      area.Paint(Rectangle(x, y, 86, height, 5), isPale ? 0xF7C1A8 : 0xF2B094);
    }
  }
  area.Paint(Line("M196 420 C240 300 310 300 350 370 C375 410 410 420 440 400", 26), 0xF06FA3);
  area.Paint(Line("M930 330 C1000 300 1020 380 1060 408 C1110 440 1170 400 1205 318", 26), kSun.face);
  const Shape star = Star(kMiddle, 352, 92, 5, 0.53f).Grown(12);
  area.Paint(star.Grown(14), kWhite.Faded(0.9f));
  area.Paint(star, kScenes[kSpa].paint.face);
  area.PaintFade(530, kHeight, 0xE6C692, 0xF5DDB3);
  area.Paint(Ellipse(kMiddle, 675, 984, 166), 0xF8E4C2);
  area.Paint(FloorRing(kMiddle, 675, 830, 146, 9), 0xF4705A);
  for (float x : {70.0f, 1168.0f}) area.PaintSpeaker(x, 392, 128, 0x5F5591, 0x433B72, 0x8C80C6);
}

void PaintNight(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, 520, 0x262157, 0x433C82);
  for (int i = 0; i < 40; ++i) {  // stars, strewn without a pattern that shows
    const float x = kLeft + static_cast<float>(i * 613 % 1794), y = 134 + static_cast<float>(i * 377 % 120);
    area.Paint(Circle(x, y, i % 3 == 0 ? 3.5f : 1.8f), kWhite.Faded(0.6f));
  }
  area.PaintHouses(520, 210, 0x302A64, 0x544C9B);
  const Shape screen = Rectangle(273, 196, 820, 300, 30);
  for (float x : {340.0f, 1016.0f}) area.Paint(Rectangle(x, 480, 9, 40), 0x2A2558);
  area.Paint(screen, 0x5A50A5);
  area.Paint(screen.Grown(-12), 0x443C87);
  area.Paint(Star(kMiddle, 350, 96, 5, 0.53f).Grown(12), 0x5A50A5);
  area.PaintBand(516, kHeight, 0x4B4493);
  area.PaintBand(110, 128, 0x6B60B9);
  area.Paint(Ellipse(kMiddle, 652, 1146, 206), 0x2A2558);
  area.Paint(Ellipse(kMiddle, 635, 1146, 206), 0x7A6DD0);
  area.Paint(Ellipse(kMiddle, 635, 982, 170), 0x9587E0);

  struct Lamp {
    float x, from, to;  // where the light falls
    Colour colour;
  };
  constexpr Lamp kLamps[] = {{218, 270, 418, kGirls},
                             {450, 413, 650, 0x20B9C2},
                             {683, 556, 810, kWhite},
                             {916, 716, 953, 0x20B9C2},
                             {1148, 948, 1096, kGirls}};
  for (const Lamp& lamp : kLamps) {
    const Shape cone =
        Path(fmt::format("M{} 150 H{} L{} 650 H{}Z", lamp.x - 14, lamp.x + 14, lamp.to, lamp.from));
    const Shape pool = Ellipse((lamp.from + lamp.to) / 2, 650, lamp.to - lamp.from, 44);
    area.Paint(cone | pool, lamp.colour.Faded(0.24f));
    area.Paint(Rectangle(lamp.x - 25, 119, 50, 38, 9), 0x8F83D3);
  }
  for (float x : {41.0f, 1205.0f}) area.PaintSpeaker(x, 372, 120, 0x272250, 0x4B4493, 0x7A6DD0);
}

}  // namespace

void AddBackgrounds(Album& album) {
  struct Entry {
    std::string_view path, use;
    std::function<void(Canvas&)> paint;
  };
  const Entry scenes[] = {
      {"ui/backgrounds/cover", "cover page", PaintCover},
      {"ui/backgrounds/loading", "loading screen", PaintLoading},
      {"ui/backgrounds/dressup", "dress-up", PaintDressup},
      {"ui/backgrounds/clinic", "clinic", PaintClinic},
      {"ui/backgrounds/dance", "dance studio", PaintStudio},
  };
  constexpr int kWide = static_cast<int>(kWidth), kHigh = static_cast<int>(kHeight),
                kMore = static_cast<int>(kBleed);
  for (const Entry& scene : scenes) {
    album.Add(std::string(scene.path), {kWide, kHigh, kMore, 0}, std::string(scene.use), scene.paint);
  }
  for (const Entry& place : {Entry{"ui/location", "a contest at night", PaintNight},
                             Entry{"ui/location02", "a contest by day", PaintDay}}) {
    album.Add(std::string(place.path), {212, 120}, std::string(place.use),
              [paint = place.paint](Canvas& canvas) {
                Canvas whole(kWide, kHigh);
                paint(whole);
                canvas.LayShrunk(whole, Rectangle(0, 0, 212, 120, 26));
              });
  }

  album.Add("Clinic/garden", {300, 300}, "seen through the clinic's window", PaintGarden);
  album.Add("Clinic/cloud", {122, 50}, "moves over it",
            [](Canvas& canvas) { Area(canvas, 0, 122).PaintCloud(61, 25, 118, kWhite); });

  constexpr int kHalf = static_cast<int>(kHalfWidth);
  album.Add("ui/backgrounds/map-court", {kHalf, kHigh}, "the map's left half, up to its right edge",
            PaintCourt);
  album.Add("ui/stage/flags", {320, 100}, "a row of them hangs over the map's court", [](Canvas& canvas) {
    Area(canvas, 0, 320).PaintBunting(0, 320, -6, 64, 6, {kSun.face, kGirls, kWhite, 0xFF9A5C});
  });
  album.Add("ui/stage/flowers", {156, 112}, "before the map's walls", PaintFlowers);
  album.Add("ui/backgrounds/map-terrace", {kHalf, kHigh}, "the map's right half, from its left edge",
            PaintTerrace);

  // The curtain closes over a scene. Ten folds are half of the widest screen, so both halves look the same.
  album.Add("ui/backgrounds/curtain-half", {static_cast<int>(10 * kFold), kHigh},
            "either half of the curtain", [](Canvas& canvas) { PaintCurtain(Area(canvas, 0, 10 * kFold)); });
  album.Add("ui/backgrounds/curtain-top", {kWide, 110, kMore, 0}, "valance over the curtain",
            [](Canvas& canvas) { PaintValance(Area(canvas)); });
}

}  // namespace art
