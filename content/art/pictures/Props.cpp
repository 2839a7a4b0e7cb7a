#include "content/art/pictures/Props.h"

#include <fmt/format.h>

#include "content/art/pictures/Palette.h"

namespace art {
namespace {

// A string that hangs between two points of the same height.
struct Garland {
  float left, right, top, low;

  Shape String() const {
    return Line(fmt::format("M{} {} Q{} {} {} {}", left, top, (left + right) / 2, 2 * low - top, right, top),
                3.5f);
  }
  float HeightAt(float x) const {
    const float share = (x - left) / (right - left);
    return top + (low - top) * 4 * share * (1 - share);
  }
};

}  // namespace

Area::Area(Canvas& canvas, float left, float right)
    : canvas_(canvas), left_(left), right_(right), shape_(Rectangle(left, 0, right - left, kHeight)) {}

void Area::PaintBand(float top, float bottom, const Colour& colour) const {
  canvas_.Paint(Rectangle(left_, top, right_ - left_, bottom - top), colour);
}

void Area::PaintFade(float top, float bottom, const Colour& from, const Colour& to) const {
  for (float y = top; y < bottom; ++y) PaintBand(y, y + 1, Mix(from, to, (y - top) / (bottom - top)));
}

void Area::PaintHouses(float ground, float tallest, const Colour& wall, const Colour& window) const {
  struct House {
    float width, height;
  };
  constexpr House kHouses[] = {{88, 0.72f}, {90, 0.46f}, {120, 0.68f}, {103, 0.86f},
                               {100, 0.6f}, {84, 0.94f}, {86, 0.5f},   {108, 1},
                               {93, 0.45f}, {82, 0.9f},  {96, 0.76f},  {110, 0.56f}};
  float x = left_ - 30;
  for (std::size_t i = 0; x < right_; ++i) {
    const House& house = kHouses[i % std::size(kHouses)];
    const float top = ground - tallest * house.height;
    Paint(Rectangle(x, top, house.width, ground - top + 20, 10), wall);
    if (window.a > 0) {
      constexpr float kStep = 33;
      const int columns = static_cast<int>((house.width - 16) / kStep);
      const float first = x + (house.width - static_cast<float>(columns) * kStep + 17) / 2;
      for (int column = 0; column < columns; ++column) {
        for (float y = top + 18; y < ground - 12; y += 42) {
          Paint(Rectangle(first + kStep * static_cast<float>(column), y, 16, 22, 4), window);
        }
      }
    }
    x += house.width + 9;
  }
}

void Area::PaintBunting(float left, float right, float top, float low, int flags,
                        std::initializer_list<Colour> colours) const {
  const Garland garland{left, right, top, low};
  Paint(garland.String(), kWhite.Faded(0.85f));
  const float step = (right - left) / static_cast<float>(flags + 1);
  for (int i = 0; i < flags; ++i) {
    const float x = left + step * static_cast<float>(i + 1);
    const Colour& colour = colours.begin()[static_cast<std::size_t>(i) % colours.size()];
    Paint(Path("M-16 0 H16 L0 35Z", 3).Moved(x, garland.HeightAt(x) - 2), colour);
  }
}

void Area::PaintLights(float left, float right, float top, float low, const Colour& bulb) const {
  const Garland garland{left, right, top, low};
  Paint(garland.String(), kWhite.Faded(0.6f));
  for (float x = left + 32; x < right - 10; x += 63) Paint(Circle(x, garland.HeightAt(x) + 8, 7), bulb);
}

void Area::PaintCloud(float x, float y, float width, const Colour& colour) const {
  const Shape cloud = Ellipse(-12, 8, 100, 28) | Ellipse(14, -3, 54, 30) | Ellipse(38, 10, 44, 20);
  Paint(cloud.Scaled(width / 122).Moved(x, y), colour);
}

void Area::PaintSpeaker(float x, float y, float width, const Colour& box, const Colour& cones,
                        const Colour& middle) const {
  auto place = [&](const Shape& shape) { return shape.Scaled(width / 104).Moved(x, y); };
  const Shape front = place(Rectangle(0, 0, 104, 150, 12));
  Paint(place(Ellipse(52, 150, 124, 14)), Colour(0x3A2A4A, 0.22f));
  Paint(front, Mix(box, kInk, 0.25f));
  Paint(place(Rectangle(0, 0, 98, 146, 12)), box);
  Paint(place(Rectangle(6, 5, 86, 5, 2.5f)), Mix(box, kWhite, 0.35f));
  for (const auto& [cone, radius] : {std::pair(Point(52, 36), 19.0f), {Point(52, 99), 35.0f}}) {
    Paint(place(Circle(cone.x, cone.y, radius + 4)), Mix(box, kWhite, 0.28f));
    Paint(place(Circle(cone.x, cone.y, radius)), cones);
    Paint(place(Circle(cone.x, cone.y + 2, radius * 0.74f)), Mix(cones, box, 0.4f));
  }
  Paint(place(Circle(52, 36, 6)), middle);
  Paint(place(Circle(52, 99, 17)), middle);
}

void Area::PaintPodium(float x, float y, float width, float height, const Colour& top, const Colour& inner,
                       const Colour& side) const {
  const Shape disc = Ellipse(x, y, width, height);
  Paint(disc.Moved(0, height * 0.11f), side);
  Paint(disc, top);
  Paint(Ellipse(x, y, width * 0.83f, height * 0.76f), inner);
}

void PaintLight(Canvas& canvas, float x, float y, float size, const Colour& colour, float strength) {
  for (int i = 0; i < 5; ++i) {
    const float share = 1 - 0.18f * static_cast<float>(i);
    canvas.Paint(Circle(x, y, size * share * 0.7f), colour.Faded(strength / 5), size * 0.5f);
  }
}

Shape FloorRing(float x, float y, float width, float height, float line) {
  return Ellipse(x, y, width, height) - Ellipse(x, y, width - 2 * line, height - 1.8f * line);
}

}  // namespace art
