// Where shapes are painted, one over the other, with smooth edges.
#pragma once

#include <cstdint>
#include <vector>

#include "content/art/common/Picture.h"
#include "content/art/pictures/Shape.h"

namespace art {

struct Colour {
  constexpr Colour() = default;
  constexpr Colour(std::uint32_t rgb, float alpha = 1)  // NOLINT: a colour is written as its number
      : r(static_cast<float>(rgb >> 16 & 255) / 255),
        g(static_cast<float>(rgb >> 8 & 255) / 255),
        b(static_cast<float>(rgb & 255) / 255),
        a(alpha) {}

  constexpr Colour Faded(float by) const {
    Colour faded = *this;
    faded.a *= by;
    return faded;
  }

  float r = 0, g = 0, b = 0, a = 0;
};

Colour Mix(const Colour& from, const Colour& to, float share);

// A picture shows a piece that is `width` x `height` large, with the piece's upper left corner at (0, 0).
// Round it runs a margin, the same on both sides, for what sticks out: the middle of the piece is the middle
// of the picture.
class Canvas {
 public:
  // Each unit of length takes `fine` pixels.
  Canvas(int width, int height, int marginX = 0, int marginY = 0, int fine = 1);

  // A clear one of the same size.
  Canvas Blank() const {
    return Canvas(width_ / fine_ - 2 * marginX_, height_ / fine_ - 2 * marginY_, marginX_, marginY_, fine_);
  }

  // The edge fades over `softness` pixels.
  void Paint(const Shape& shape, const Colour& colour, float softness = 1);
  // Changes the colour of what is already there and leaves the rest clear.
  void Recolour(const Shape& shape, const Colour& colour);
  void Erase(const Shape& shape, float strength = 1);
  // Lays a picture of the same size over this one.
  void Lay(const Canvas& other);
  // Lays a larger one over it, made as small as this one and cut out by the shape.
  void LayShrunk(const Canvas& other, const Shape& window);

  Picture Finish() const;

 private:
  template <class Work>
  void Cover(const Shape& shape, float softness, const Work& work);

  int width_, height_;  // in pixels, with the margins
  int marginX_, marginY_, fine_;
  std::vector<Colour> pixels_;  // multiplied by alpha
};

}  // namespace art
