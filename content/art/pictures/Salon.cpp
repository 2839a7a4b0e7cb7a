#include "content/art/pictures/Album.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

// The beauty salon behind a face: its wall, its mirror and the light of the lamps. The furniture is modelled.
namespace art {
namespace {

// Hers is pink, his is blue.
struct Dress {
  Colour high, low, shadow, shelf;
  std::string_view print;  // on the wall
  std::initializer_list<Colour> flags;
};
const Dress kHers = {0xFFB4CC, 0xFFC9DA, 0xC2457E, 0xF3B3CA, "heart", {kWhite, 0xFF7FAE, 0xFFD36B}};
const Dress kHis = {0x8FC9F5, 0xBFE3FA, 0x2F62A8, 0xA9C8EA, "star", {kWhite, 0x2F8CEB, 0xFFB52E}};

void PaintBottle(const Area& area, float x, float ground, const Colour& colour, int kind) {
  const Colour gold = 0xF2B866;
  const auto paint = [&](const Shape& shape, const Colour& face) {
    const Shape placed = shape.Moved(x, ground);
    area.Paint(placed, face);
    area.Paint(placed - placed.Moved(-5, 0), Mix(face, 0x8A3A6A, 0.22f));
  };
  switch (kind) {
    case 0:  // varnish
      paint(Rectangle(-7, -62, 14, 32, 5), 0x5A3A7E);
      paint(Rectangle(-16, -34, 32, 34, 9), colour);
      break;
    case 1:  // a jar
      paint(Rectangle(-23, -34, 46, 34, 9), colour);
      paint(Rectangle(-25, -46, 50, 14, 6), gold);
      break;
    default:  // a tall flask
      paint(Rectangle(-14, -76, 28, 76, 10), colour);
      paint(Rectangle(-8, -92, 16, 20, 5), gold);
  }
  area.Paint(Rectangle(x - 10, ground - 26, 5, 16, 2.5f), kWhite.Faded(0.65f));
}

void PaintShelf(const Area& area, const Dress& dress, float left, float right, float y, int first) {
  constexpr Colour kColours[] = {0xFF8A70, 0xFFC95C, 0x7FD8B4, 0x6FC6F0, 0xB79CF2, 0xF778AC, 0xFFB3C9};
  area.Paint(Rectangle(left + 6, y + 16, right - left - 12, 20, 8), dress.shadow.Faded(0.16f));
  int i = first;
  for (float x = left + 34; x < right - 20; x += 49, ++i) PaintBottle(area, x, y + 1, kColours[i % 7], i % 3);
  area.Paint(Rectangle(left, y, right - left, 15, 7), 0xFFF6F8);
  area.Paint(Rectangle(left, y + 9, right - left, 6, 3), dress.shelf);
}

void PaintSalon(Canvas& canvas, const Dress& dress) {
  const Area area(canvas);
  area.PaintFade(0, kHeight, dress.high, dress.low);
  for (float x = kFace - 48 - 96 * 8; x < kRight; x += 192) {
    area.Paint(Rectangle(x, 0, 96, kHeight), Colour(0xFFFFFF, 0.2f));
    for (float y = 40; y < kHeight; y += 96)
      area.Paint(FindIcon(dress.print).Outline().Scaled(0.2f).Moved(x + 134, y), Colour(0xFFFFFF, 0.34f));
  }
  PaintLight(canvas, kFace, 350, 900, 0xFFF4E4, 0.95f);
  canvas.Paint(Ring(kFace + 10, 372, 282, 90), dress.shadow.Faded(0.34f), 60);  // the mirror's shadow
  PaintShelf(area, dress, 792, 1240, 226, 0);
  PaintShelf(area, dress, 792, 1240, 388, 4);
  PaintShelf(area, dress, kLeft - 60, 66, 226, 2);
  PaintShelf(area, dress, kLeft - 60, 66, 388, 5);
}

void PaintGlass(Canvas& canvas) {
  const Shape disc = Circle(256, 256, 250);
  canvas.Paint(disc, 0xF6D9EC);
  canvas.Paint(Ellipse(256, 150, 460, 320) & disc, Colour(0xFFFFFF, 0.5f), 120);
  canvas.Paint(Ellipse(256, 480, 520, 260) & disc, Colour(0xC98AC4, 0.4f), 150);
  canvas.Paint(Path("M330 -20 L470 60 L150 520 L30 430Z") & disc, kWhite.Faded(0.30f));
  canvas.Paint(Path("M480 70 L520 110 L210 560 L170 530Z") & disc, kWhite.Faded(0.30f));
}

}  // namespace

void AddSalon(Album& album) {
  for (const auto& [dress, ending] : {std::pair(&kHers, ""), {&kHis, "-blue"}}) {
    album.Add(std::string("ui/backgrounds/makeup") + ending, kScene, "makeup",
              [dress](Canvas& canvas) { PaintSalon(canvas, *dress); });
    album.Add(std::string("Salon/bunting") + ending, {480, 130}, "before the wall",
              [dress](Canvas& canvas) { Area(canvas, 0, 480).PaintBunting(0, 480, 4, 78, 6, dress->flags); });
  }
  album.Add("Salon/glass", {512, 512}, "in the mirror's frame", PaintGlass);
}

}  // namespace art
