#include "engine/view/PictureTrim.h"

#include <webp/decode.h>

#include <algorithm>
#include <cstdint>
#include <cstring>

namespace engine {
namespace {

// The last part of the file: its name, its length, and four numbers of 16 bits for each side.
constexpr std::size_t kHead = 8, kNumbers = 8, kLength = kHead + 2 * kNumbers;

bool IsPossible(const PictureTrim::Side& side) {
  return side.kept > 0 && side.from <= side.cut && side.cut <= side.from + side.kept &&
         side.from + side.gap + side.kept <= side.size;
}

// Which pixel of those that were kept stands here. -1 where it is clear.
int Kept(const PictureTrim::Side& side, int place) {
  if (place >= side.cut) place = std::max(place - side.gap, side.cut);
  place -= side.from;
  return place < side.kept ? std::max(place, -1) : -1;
}

}  // namespace

std::optional<PictureTrim> PictureTrim::Of(std::span<const std::byte> file) {
  if (file.size() < kLength) return std::nullopt;
  const auto part = file.last(kLength);
  if (std::memcmp(part.data(), "TRIM", 4) != 0) return std::nullopt;
  const auto number = [part](std::size_t i) {
    return std::to_integer<int>(part[kHead + 2 * i]) + 256 * std::to_integer<int>(part[kHead + 2 * i + 1]);
  };
  PictureTrim trim{{number(0), number(1), number(2), number(3), 0},
                   {number(4), number(5), number(6), number(7), 0}};
  if (!WebPGetInfo(reinterpret_cast<const std::uint8_t*>(file.data()), file.size(), &trim.across.kept,
                   &trim.up.kept))
    return std::nullopt;
  return IsPossible(trim.across) && IsPossible(trim.up) ? std::optional(trim) : std::nullopt;
}

std::vector<Colour32> PictureTrim::Restore(std::span<const Colour32> kept) const {
  const auto width = static_cast<std::size_t>(across.size), height = static_cast<std::size_t>(up.size);
  std::vector<Colour32> whole(width * height, Colour32{0, 0, 0, 0});
  for (std::size_t y = 0; y < height; ++y) {
    const int row = Kept(up, static_cast<int>(y));
    if (row < 0) continue;
    const auto from = kept.subspan(static_cast<std::size_t>(row) * static_cast<std::size_t>(across.kept));
    for (std::size_t x = 0; x < width; ++x) {
      const int column = Kept(across, static_cast<int>(x));
      if (column >= 0) whole[y * width + x] = from[static_cast<std::size_t>(column)];
    }
  }
  return whole;
}

}  // namespace engine
