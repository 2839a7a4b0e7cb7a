#include "content/art/dolls/Makeup.h"

#include <fmt/format.h>

#include <iterator>

#include "content/art/dolls/Face.h"

namespace art {
namespace {

// Saved looks count the rows: add new ones at the end, and tell the game's makeup list how many there are.
constexpr Iris kLenses[] = {
    {0x33160E, 0x7E3F1E, 0xDE9350},  // chestnut
    {0x12306E, 0x2F7FD6, 0xA6E4FF},  // sky
    {0x1B4A1C, 0x4C9A35, 0xCDF08A},  // leaf
    {0x5A2E08, 0xC98313, 0xFFE07A},  // honey
    {0x2C3648, 0x71839C, 0xD6E4F0},  // mist
    {0x35186E, 0x8450D0, 0xDDB8FF},  // violet
    {0x6E1446, 0xE0489A, 0xFFC0DC},  // candy
    {0x0B4A5E, 0x12B5BE, 0xA8FFE6},  // lagoon
};
// Between her eyes and his, so that one set fits below the lashes of both.
constexpr glm::vec2 kLensHalf(37, 38.5f);

constexpr Brow kGirlBrows[] = {
    {.colour = 0x2E1E1C, .width = 3.6f},
    {.colour = 0x4A2A1C, .width = 3.4f, .arch = 4, .taper = 0.15f},
    {.colour = 0x6B3A20, .width = 4.6f, .tail = 3, .taper = 0.4f},
    {.colour = 0x3A2420, .width = 2.6f, .arch = 2},
    {.colour = 0x2E1E1C, .width = 4.4f, .arch = 5, .tail = 2, .taper = 0.12f},
    {.colour = 0x8F4A26, .width = 3.6f},
    {.colour = 0xA8431E, .width = 4.0f, .arch = 3},
    {.colour = 0xB07A3C, .width = 3.8f, .tail = 2},
    {.colour = 0xB07A3C, .width = 2.8f, .arch = 5, .taper = 0.15f},
    {.colour = 0x6B3A20, .width = 5.4f, .arch = 1, .tail = 4, .taper = 0.5f},
    {.colour = 0x2E1E1C, .width = 4.2f, .arch = 2, .notched = true},
    {.colour = 0x77707E, .width = 3.8f, .arch = 3},
    {.colour = 0xD9488F, .width = 4.0f, .arch = 3},
    {.colour = 0x7B4FC0, .width = 4.4f, .tail = 5, .taper = 0.15f},
    {.colour = 0x2E7FC8, .width = 3.8f, .arch = 5},
    {.colour = 0x1E9C8A, .width = 4.6f, .arch = 2, .notched = true},
};

constexpr Brow kBoyBrows[] = {
    {.colour = 0x3A2420, .width = 5.2f},
    {.colour = 0x241A1C, .width = 6.2f, .tail = 3, .taper = 0.45f},
    {.colour = 0x6B3A20, .width = 4.4f, .arch = 2},
    {.colour = 0x241A1C, .width = 5.0f, .arch = 1, .notched = true},
    {.colour = 0xA8431E, .width = 5.6f, .tail = 2, .taper = 0.4f},
    {.colour = 0xA87238, .width = 5.2f, .arch = 1},
    {.colour = 0x2E7FC8, .width = 5.2f, .tail = 4},
    {.colour = 0x1E9C8A, .width = 5.6f, .arch = 2, .notched = true},
};

}  // namespace

std::vector<std::function<void()>> MakeMakeup(const Package& package) {
  std::vector<std::function<void()>> work;
  const auto add = [&](const char* path, const auto& rows, const auto& paint) {
    for (std::size_t i = 0; i < std::size(rows); ++i)
      work.push_back([&package, &row = rows[i], paint, name = fmt::format("texture/{}_{:03}", path, i + 1)] {
        package.Save(name, paint(row));
      });
  };
  add("eye/eye", kLenses, [](const Iris& lens) { return PaintEye(lens, kLensHalf); });
  add("eyebrow/eyebrow", kGirlBrows, PaintBrow);
  add("boy_brow/boy_brow", kBoyBrows, PaintBrow);
  return work;
}

}  // namespace art
