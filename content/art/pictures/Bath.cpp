#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

// The spa behind a face: its wall, the light on it, and the sea in its window. The furniture is modelled.
namespace art {
namespace {

void PaintBath(Canvas& canvas) {
  const Area area(canvas);
  area.PaintFade(0, kHeight, 0x9EDDE2, 0xB9E9EA);
  for (int row = 0; row < 9; ++row) {
    for (int column = 0; column < 20; ++column) {
      const float x = kLeft - 60 + 96 * static_cast<float>(column) - (row % 2 == 0 ? 0 : 48),
                  y = 96 * static_cast<float>(row) - 30;
      const int dice = (column * 5 + row * 3) % 17;
      const Shape tile = Rectangle(x, y, 90, 90, 16);
      area.Paint(tile, dice == 4 ? 0x9BDCE2 : dice == 9 ? 0xCFF2F0 : Colour(0xB7E8EB));
      area.Paint((tile.Grown(-5) - tile.Grown(-5).Moved(3, 5)), kWhite.Faded(0.4f));
    }
  }
  PaintLight(canvas, kFace, 330, 860, 0xFFF9E0, 0.85f);
  canvas.Paint(Ring(kFace + 14, 366, 270, 70), Colour(0x2B8C98, 0.34f), 60);  // the window's shadow
}

// What one sees through the window. Its clouds move.
void PaintSea(Canvas& canvas) {
  const Shape disc = Circle(256, 256, 250);
  const auto paint = [&](const Shape& shape, const Colour& colour, float soft = 1) {
    canvas.Paint(shape & disc, colour, soft);
  };
  for (int y = 0; y < 330; y += 2)
    paint(Rectangle(0, static_cast<float>(y), 512, 3), Mix(0x8FD6F8, 0xFFF3DC, static_cast<float>(y) / 330));
  paint(Circle(372, 150, 92), Colour(0xFFF6CF, 0.7f), 70);
  paint(Circle(372, 150, 38), 0xFFF3B8);
  paint(Rectangle(0, 326, 512, 200), 0x63C9D8);
  for (int i = 0; i < 9; ++i)
    paint(Rectangle(40 + static_cast<float>(i * 97 % 400), 340 + 17 * static_cast<float>(i), 70, 5, 2.5f),
          kWhite.Faded(0.5f));
  paint(Ellipse(60, 336, 260, 110) & Rectangle(0, 0, 512, 330), 0x6CC79A);
  paint(Ellipse(150, 338, 160, 60) & Rectangle(0, 0, 512, 330), 0x86D9AC);
}

// A net of uneven meshes, each about a cell wide.
Shape Net(float size, float cell, float line) {
  const auto knot = [=](float column, float row) {
    const float dice = std::sin(column * 127.1f + row * 311.7f) * 43758.5f, chance = dice - std::floor(dice),
                more = chance * 57 - std::floor(chance * 57);
    return Point(column + 0.15f + 0.7f * chance, row + 0.15f + 0.7f * more) * cell;
  };
  return {{{0, 0}, {size, size}}, [=](Point p) {
            const Point mine = glm::floor(p / cell);
            float nearest = 1e9f, next = 1e9f;
            for (float row = mine.y - 1; row <= mine.y + 1; ++row) {
              for (float column = mine.x - 1; column <= mine.x + 1; ++column) {
                const float far = glm::distance(p, knot(column, row));
                next = std::min(next, std::max(nearest, far)), nearest = std::min(nearest, far);
              }
            }
            return (next - nearest) / 2 - line;
          }};
}

// Light that comes off the water and wanders over the wall.
void PaintRipples(Canvas& canvas) {
  const Shape net = Net(512, 84, 2);
  for (int i = 0; i < 5; ++i) {
    const float size = 500 - 70 * static_cast<float>(i);
    canvas.Paint(net & Ellipse(256, 256, size, size), kWhite.Faded(0.12f), 12);
  }
}

void PaintWindowCloud(Canvas& canvas) {
  canvas.Paint(
      (Ellipse(-12, 8, 100, 28) | Ellipse(14, -3, 54, 30) | Ellipse(-26, 0, 40, 26) | Ellipse(38, 10, 44, 20))
          .Scaled(1.4f)
          .Moved(90, 40),
      kWhite.Faded(0.95f), 3);
}

}  // namespace

void AddBath(Album& album) {
  album.Add("ui/backgrounds/spa", kScene, "spa", PaintBath);
  album.Add("Bath/ripples", {512, 512}, "over the wall", PaintRipples);
  album.Add("Bath/sea", {512, 512}, "in the window's frame", PaintSea);
  album.Add("Bath/cloud", {180, 80}, "over the sea", PaintWindowCloud);
  album.Add("ui/discs/tool", {190, 190}, "where a tool lies", [](Canvas& canvas) {
    canvas.Paint(Circle(95, 95, 94), 0xD3F1F2);
    canvas.Paint(Circle(95, 95, 82), 0xE6F8F7);
  });
}

}  // namespace art
