#include "engine/view/EdgeSmoother.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <functional>
#include <vector>

#include "engine/core/Workers.h"
#include "engine/view/PictureFile.h"

namespace engine {
namespace {

// Depth grows evenly along a flat surface, however steeply it is seen, and bends at its ends. How far it
// grows from a pixel to the next where the surface rises by 0.7 pixels' width: that counts, as for hair over
// a forehead.
struct Slope {
  float atStart, growth;  // at the depth 0, and how that changes until the depth 1

  Slope(const Matrix& projection, int height) {
    const float narrowing = projection[2][3], width = 0.7f / (projection[1][1] * static_cast<float>(height));
    atStart = std::abs(narrowing + projection[2][2]) * width;
    growth = 2 * narrowing * width;
  }
};

// Where nothing was drawn, even black ends. Red and blue count the same: either may come first.
constexpr int kWhite = 5 * 255;
int LightOf(Colour32 colour) {
  return colour.r + 3 * colour.g + colour.b + 10 * (255 - colour.a);
}

Colour32 Mix(Colour32 colour, Colour32 other, float share) {
  const auto mix = [share](std::uint8_t from, std::uint8_t to) {
    return static_cast<std::uint8_t>(static_cast<float>(from) + share * static_cast<float>(to - from) + 0.5f);
  };
  return {mix(colour.r, other.r), mix(colour.g, other.g), mix(colour.b, other.b), mix(colour.a, other.a)};
}

class Smoother {
 public:
  // How many rows away the pixels are that it looks at.
  static constexpr int kLongestJump = 4, kReach = kLongestJump * (kLongestJump + 1) / 2 + 1;

  explicit Smoother(const EdgeSmoother::Drawn& picture)
      : picture_(picture),
        slope_(picture.projection, picture.height),
        left_(static_cast<int>(picture.solid.x)),
        right_(static_cast<int>(picture.solid.High().x) - 1),
        lowest_(static_cast<int>(picture.solid.y)),
        highest_(static_cast<int>(picture.solid.High().y) - 1) {}

  void CopyRow(int y, Colour32* copy) const {
    std::copy_n(&picture_.colours[RowAt(y)], picture_.width, copy);
    if (y < lowest_ || y > highest_ || left_ > right_) return;
    thread_local std::vector<std::uint8_t> marks;
    marks.resize(static_cast<std::size_t>(right_ - left_ + 1));
    Mark(y, marks.data());
    for (auto mark = marks.begin(); (mark = std::find(mark, marks.end(), 1)) != marks.end(); ++mark) {
      const auto x = left_ + static_cast<int>(mark - marks.begin());
      copy[x] = Smoothed(x, y);
    }
  }

 private:
  // How far the next pixel in a direction is in memory, and how many there are until the picture ends.
  struct Way {
    std::ptrdiff_t step;
    int room;
    std::ptrdiff_t ToNext() const { return room > 0 ? step : 0; }
  };

  std::size_t RowAt(int y) const { return CountPixels(picture_.width, y); }

  // The nearest one that has depths, from the left.
  const float* DepthsAt(int y) const {
    return &picture_.depths[RowAt(std::clamp(y, lowest_, highest_)) + static_cast<std::size_t>(left_)];
  }

  // Sets 1 for each pixel of the row that lies on an outline, and 0 for all others.
  void Mark(int y, std::uint8_t* marks) const {
    const float *row = DepthsAt(y), *above = DepthsAt(y + 1), *below = DepthsAt(y - 1);
    const Slope slope = slope_;
    const auto mark = [=](int x, int before, int after) {
      const float here = row[x], across = std::abs(row[before] + row[after] - 2 * here),
                  upwards = std::abs(above[x] + below[x] - 2 * here);
      marks[x] = (across > upwards ? across : upwards) > slope.atStart + slope.growth * here;
    };
    const int last = right_ - left_;
    mark(0, 0, std::min(1, last));
    for (int x = 1; x < last; ++x) mark(x, x - 1, x + 1);
    mark(last, std::max(last - 1, 0), last);
  }

  // An outline that is nearly level or upright is a stair of long steps. From the place on its step follows
  // how much of the pixel lies beyond it: half at the step's end, nothing in its middle.
  Colour32 Smoothed(int x, int y) const {
    const Colour32* pixel = &picture_.colours[RowAt(y) + static_cast<std::size_t>(x)];
    const Way left{-1, x}, right{1, picture_.width - 1 - x}, down{-picture_.width, y},
        up{picture_.width, picture_.height - 1 - y};
    const int here = LightOf(*pixel), west = LightOf(pixel[left.ToNext()]),
              east = LightOf(pixel[right.ToNext()]), south = LightOf(pixel[down.ToNext()]),
              north = LightOf(pixel[up.ToNext()]);
    const int contrast = std::max(std::max(std::max(north, south), std::max(west, east)), here) -
                         std::min(std::min(std::min(north, south), std::min(west, east)), here);
    constexpr int kLeastContrast = kWhite / 32;
    if (contrast < kLeastContrast) return *pixel;
    const bool isLevel = std::abs(north + south - 2 * here) >= std::abs(west + east - 2 * here);
    const int before = isLevel ? south : west, after = isLevel ? north : east;
    const bool isAfter = std::abs(after - here) > std::abs(before - here);
    const int beyond = isAfter ? after : before;
    const std::ptrdiff_t across = (isLevel ? isAfter ? up : down : isAfter ? right : left).ToNext();

    // Both ways along the outline, over the two rows of pixels, until their sum changes.
    const int sum = here + beyond, change = std::abs(beyond - here) / 2;
    struct End {
      int distance = 0, light = 0;
    };
    const auto follow = [&](const Way& way) {
      End end;
      for (int jump = 1; jump <= kLongestJump && std::abs(end.light) < change; ++jump) {
        end.distance += jump;
        const Colour32* there = pixel + way.step * std::min(end.distance, way.room);
        end.light = LightOf(*there) + LightOf(there[across]) - sum;
      }
      return end;
    };
    const End back = follow(isLevel ? left : down), ahead = follow(isLevel ? right : up);
    // At one of the step's ends the other side of the outline gives way, at the other this one.
    const End& nearer = back.distance < ahead.distance ? back : ahead;
    const auto length = static_cast<float>(back.distance + ahead.distance);
    const float onStep =
        (nearer.light < 0) != (here < beyond)
            ? 0.5f - (static_cast<float>(nearer.distance) - 0.5f) / std::max(length - 1, 1.0f)
            : 0;

    // Slanted outlines have steps of a single pixel, which stands out among its neighbours.
    const int difference = std::abs(north + south + west + east - 4 * here);
    const float share = std::min(static_cast<float>(difference) / static_cast<float>(4 * contrast), 1.0f),
                alone = share * share * (3 - 2 * share);
    constexpr float kMost = 0.49f;  // each pixel stays on its side
    return Mix(*pixel, pixel[across], std::min(std::max(onStep, 0.75f * alone * alone), kMost));
  }

  const EdgeSmoother::Drawn& picture_;
  Slope slope_;
  int left_, right_, lowest_, highest_;  // the pixels that have depths
};

}  // namespace

void EdgeSmoother::Copy(const Drawn& picture, std::span<Colour32> copy, bool isTurned, const Rows& read,
                        const Rows& show) {
  constexpr int kRows = 48;  // of each part
  static_assert(kRows >= Smoother::kReach);
  const Smoother smoother(picture);
  const int height = picture.height, parts = (height + kRows - 1) / kRows;
  const auto end = [=](int part) { return std::min((part + 1) * kRows, height); };
  const auto readPart = [&](int part) {
    if (part < parts) read(part * kRows, end(part) - part * kRows);
  };
  const auto fetch = [&](int part) {
    if (part == 0) readPart(0);
    readPart(part + 1);  // outlines lead there
  };
  const auto smooth = [&](int part) {
    for (int y = part * kRows; y < end(part); ++y) {
      const int row = isTurned ? height - 1 - y : y;
      smoother.CopyRow(y, &copy[CountPixels(picture.width, row)]);
    }
  };
  const auto takeAway = [&](int part) {
    const int first = part * kRows;
    show(isTurned ? height - end(part) : first, end(part) - first);
  };
  // By reference: in each frame, a copy would take memory.
  Workers::Share(parts, std::ref(fetch), std::ref(smooth), std::ref(takeAway));
}

}  // namespace engine
