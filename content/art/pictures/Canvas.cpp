#include "content/art/pictures/Canvas.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace art {
namespace {

constexpr int kBlock = 8;

std::uint8_t Byte(float value) {
  return static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
}

void Blend(Colour& pixel, const Colour& colour, float cover) {
  const float alpha = colour.a * cover, rest = 1 - alpha;
  pixel.r = pixel.r * rest + colour.r * alpha;
  pixel.g = pixel.g * rest + colour.g * alpha;
  pixel.b = pixel.b * rest + colour.b * alpha;
  pixel.a = pixel.a * rest + alpha;
}

// Drawing a picture at another size also takes in the colour of clear pixels. So those next to the visible
// ones take their colour, or every piece would get a dark edge.
void SpreadColours(Picture& picture) {
  for (int round = 0; round < 2; ++round) {
    const Picture before = picture;
    auto known = [](const Pixel& p) { return p.a != 0 || p.r != 0 || p.g != 0 || p.b != 0; };
    for (int y = 0; y < picture.height; ++y) {
      for (int x = 0; x < picture.width; ++x) {
        if (known(before.At(x, y))) continue;
        int r = 0, g = 0, b = 0, count = 0;
        for (int j = std::max(y - 1, 0); j <= std::min(y + 1, picture.height - 1); ++j) {
          for (int i = std::max(x - 1, 0); i <= std::min(x + 1, picture.width - 1); ++i) {
            const Pixel& p = before.At(i, j);
            if (known(p)) r += p.r, g += p.g, b += p.b, ++count;
          }
        }
        if (count == 0) continue;
        auto mean = [count](int sum) { return static_cast<std::uint8_t>(sum / count); };
        picture.At(x, y) = {mean(r), mean(g), mean(b), 0};
      }
    }
  }
}

}  // namespace

Colour Mix(const Colour& from, const Colour& to, float share) {
  Colour mixed;
  mixed.r = std::lerp(from.r, to.r, share), mixed.g = std::lerp(from.g, to.g, share);
  mixed.b = std::lerp(from.b, to.b, share), mixed.a = std::lerp(from.a, to.a, share);
  return mixed;
}

Canvas::Canvas(int width, int height, int marginX, int marginY, int fine)
    : width_((width + 2 * marginX) * fine),
      height_((height + 2 * marginY) * fine),
      marginX_(marginX),
      marginY_(marginY),
      fine_(fine),
      pixels_(static_cast<std::size_t>(width_) * height_) {}

// Goes through the picture in blocks. A block far from the edge is covered wholly or not at all, which one
// look at its middle tells.
template <class Work>
void Canvas::Cover(const Shape& shape, float softness, const Work& work) {
  // Lengths in pixels; the shape itself is asked in units.
  const float fine = static_cast<float>(fine_);
  const Point origin = Point(marginX_, marginY_) * fine;
  const Box box{shape.Bounds().low * fine + origin, shape.Bounds().high * fine + origin};
  auto away = [&](Point pixel) { return shape.Distance((pixel - origin) / fine) * fine; };
  if (softness > 1) softness *= fine;
  const int left = std::max(0, static_cast<int>(std::floor(box.low.x - softness))) / kBlock * kBlock;
  const int top = std::max(0, static_cast<int>(std::floor(box.low.y - softness)));
  const int right = std::min(width_, static_cast<int>(std::ceil(box.high.x + softness)));
  const int bottom = std::min(height_, static_cast<int>(std::ceil(box.high.y + softness)));
  const float reach = kBlock * std::numbers::sqrt2_v<float> / 2 + softness;
  for (int blockY = top / kBlock * kBlock; blockY < bottom; blockY += kBlock) {
    for (int blockX = left; blockX < right; blockX += kBlock) {
      const float middle = away(Point(blockX, blockY) + kBlock / 2.0f);
      if (middle > reach) continue;
      // Skies are painted row by row, so it pays to leave out the rows above and below.
      for (int y = std::max(blockY, top); y < std::min(blockY + kBlock, bottom); ++y) {
        for (int x = blockX; x < std::min(blockX + kBlock, right); ++x) {
          float cover = 1;
          if (middle > -reach) {
            cover = std::clamp(0.5f - away(Point(x, y) + 0.5f) / softness, 0.0f, 1.0f);
            if (softness > 1) cover = cover * cover * (3 - 2 * cover);
          }
          if (cover > 0) work(pixels_[static_cast<std::size_t>(y) * width_ + x], cover);
        }
      }
    }
  }
}

void Canvas::Paint(const Shape& shape, const Colour& colour, float softness) {
  Cover(shape, softness, [&](Colour& pixel, float cover) { Blend(pixel, colour, cover); });
}

void Canvas::Recolour(const Shape& shape, const Colour& colour) {
  Cover(shape, 1, [&](Colour& pixel, float cover) {
    const float alpha = colour.a * cover, rest = 1 - alpha, share = alpha * pixel.a;
    pixel.r = pixel.r * rest + colour.r * share;
    pixel.g = pixel.g * rest + colour.g * share;
    pixel.b = pixel.b * rest + colour.b * share;
  });
}

void Canvas::Erase(const Shape& shape, float strength) {
  Cover(shape, 1, [strength](Colour& pixel, float cover) {
    const float rest = 1 - cover * strength;
    pixel.r *= rest, pixel.g *= rest, pixel.b *= rest, pixel.a *= rest;
  });
}

void Canvas::Lay(const Canvas& other) {
  for (std::size_t i = 0; i < pixels_.size(); ++i) {
    const Colour& above = other.pixels_[i];
    const float rest = 1 - above.a;
    Colour& pixel = pixels_[i];
    pixel.r = pixel.r * rest + above.r, pixel.g = pixel.g * rest + above.g;
    pixel.b = pixel.b * rest + above.b, pixel.a = pixel.a * rest + above.a;
  }
}

void Canvas::LayShrunk(const Canvas& other, const Shape& window) {
  Canvas small = Blank();
  for (int y = 0; y < height_; ++y) {
    const int top = y * other.height_ / height_, bottom = (y + 1) * other.height_ / height_;
    for (int x = 0; x < width_; ++x) {
      const int left = x * other.width_ / width_, right = (x + 1) * other.width_ / width_;
      Colour& mean = small.pixels_[static_cast<std::size_t>(y) * width_ + x];
      const float share = 1 / static_cast<float>((bottom - top) * (right - left));
      for (int j = top; j < bottom; ++j) {
        for (int i = left; i < right; ++i) {
          const Colour& pixel = other.pixels_[static_cast<std::size_t>(j) * other.width_ + i];
          mean.r += pixel.r * share, mean.g += pixel.g * share, mean.b += pixel.b * share,
              mean.a += pixel.a * share;
        }
      }
    }
  }
  const float far = static_cast<float>(width_ + height_);  // beyond any edge
  small.Erase(Rectangle(-far, -far, 3 * far, 3 * far) - window);
  Lay(small);
}

Picture Canvas::Finish() const {
  Picture picture(width_, height_);
  for (std::size_t i = 0; i < pixels_.size(); ++i) {
    const Colour& p = pixels_[i];
    const std::uint8_t alpha = Byte(p.a);
    if (alpha > 0) picture.pixels[i] = {Byte(p.r / p.a), Byte(p.g / p.a), Byte(p.b / p.a), alpha};
  }
  SpreadColours(picture);
  return picture;
}

}  // namespace art
