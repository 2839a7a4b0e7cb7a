#include <algorithm>
#include <cmath>

#include "content/art/common/Files.h"
#include "content/art/pictures/Album.h"

namespace art {
namespace {

constexpr const char* kFolder = "/usr/share/iso-flags-png-320x240";
constexpr int kAcross = 100, kHigh = 75;
constexpr float kCorner = 11;

struct Borders {
  int left, top, right, bottom;
};

// 1 inside a card with round corners, 0 outside.
float Cover(int x, int y) {
  const float right = std::abs(static_cast<float>(x) + 0.5f - kAcross / 2.0f) - kAcross / 2.0f + kCorner,
              up = std::abs(static_cast<float>(y) + 0.5f - kHigh / 2.0f) - kHigh / 2.0f + kCorner;
  const float beyond = std::hypot(std::max(right, 0.0f), std::max(up, 0.0f)) - kCorner;
  return std::clamp(0.5f - beyond, 0.0f, 1.0f);
}

// They come with a shadow around them, which belongs to another style.
Borders FindCloth(const Picture& picture) {
  Borders box{picture.width, picture.height, 0, 0};
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width; ++x) {
      if (picture.At(x, y).a < 250) continue;  // its shadow
      box.left = std::min(box.left, x), box.top = std::min(box.top, y);
      box.right = std::max(box.right, x + 1), box.bottom = std::max(box.bottom, y + 1);
    }
  }
  const bool isAllClear = box.right == 0;
  return isAllClear ? Borders{0, 0, picture.width, picture.height} : box;
}

Picture Shrink(const Picture& large) {
  const Borders cloth = FindCloth(large);
  const int wide = cloth.right - cloth.left, high = cloth.bottom - cloth.top;
  Picture small(kAcross, kHigh);
  for (int y = 0; y < kHigh; ++y) {
    for (int x = 0; x < kAcross; ++x) {
      int sums[3] = {}, count = 0;
      for (int j = y * high / kHigh; j <= std::max(y * high, (y + 1) * high - kHigh) / kHigh; ++j) {
        for (int i = x * wide / kAcross; i <= std::max(x * wide, (x + 1) * wide - kAcross) / kAcross; ++i) {
          const Pixel& p = large.At(cloth.left + i, cloth.top + j);
          sums[0] += p.r, sums[1] += p.g, sums[2] += p.b, ++count;
        }
      }
      auto mean = [&](int i) { return static_cast<std::uint8_t>(sums[i] / count); };
      small.At(x, y) = {mean(0), mean(1), mean(2), static_cast<std::uint8_t>(std::lround(Cover(x, y) * 255))};
    }
  }
  return small;
}

}  // namespace

void WriteFlags(const std::filesystem::path& resources) {
  std::vector<std::filesystem::path> files;
  for (const auto& file : std::filesystem::directory_iterator(kFolder))
    if (file.path().stem().string().size() == 2) files.push_back(file.path());  // others are no countries
  std::sort(files.begin(), files.end());
  Parallel(static_cast<int>(files.size()), [&](int i) {
    const std::filesystem::path& file = files[static_cast<std::size_t>(i)];
    WritePng(resources / "Flags" / file.filename(), Shrink(ReadPng(file)), Colours::Few);
  });
}

}  // namespace art
