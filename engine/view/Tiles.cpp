#include "engine/view/Tiles.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int kSide = 32;

}  // namespace

void Tiles::Clear(int width, int height) {
  columns_ = (width + kSide - 1) / kSide;
  rows_ = (height + kSide - 1) / kSide;
  tiles_.assign(static_cast<std::size_t>(columns_) * static_cast<std::size_t>(rows_), false);
  isAll_ = false;
}

void Tiles::Add(const Rect& pixels) {
  const auto tile = [](float pixel, int most) {
    return static_cast<int>(std::clamp(pixel / kSide, 0.0f, static_cast<float>(most - 1)));
  };
  if (isAll_ || pixels.width <= 0 || pixels.height <= 0) return;
  const int left = tile(pixels.x, columns_), right = tile(pixels.High().x, columns_);
  for (int row = tile(pixels.y, rows_); row <= tile(pixels.High().y, rows_); ++row)
    std::fill_n(tiles_.begin() + row * columns_ + left, right - left + 1, true);
}

const std::vector<Rect>& Tiles::Parts(bool areAdded, int width, int height) {
  const auto whole = Rect(0, 0, static_cast<float>(width), static_cast<float>(height));
  std::vector<Rect>& parts = parts_;
  parts.clear();
  if (isAll_) {
    if (areAdded) parts.push_back(whole);
    return parts;
  }
  for (int row = 0; row < rows_; ++row) {
    const auto start = tiles_.begin() + row * columns_, end = start + columns_;
    const auto before = row > 0 ? start - columns_ : end;
    // Rows that are alike are one.
    if (row > 0 && std::equal(start, end, before)) {
      for (auto part = parts.rbegin();
           part != parts.rend() && part->High().y == static_cast<float>(row * kSide); ++part)
        part->height += kSide;
      continue;
    }
    for (auto from = std::find(start, end, areAdded); from != end;) {
      const auto to = std::find(from, end, !areAdded);
      parts.emplace_back(static_cast<float>((from - start) * kSide), static_cast<float>(row * kSide),
                         static_cast<float>((to - from) * kSide), kSide);
      from = std::find(to, end, areAdded);
    }
  }
  for (Rect& part : parts) {
    part.width = std::min(part.width, whole.width - part.x);
    part.height = std::min(part.height, whole.height - part.y);
  }
  return parts;
}

}  // namespace engine
