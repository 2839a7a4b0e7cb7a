#include "engine/view/Tiles.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

namespace engine {
namespace {

// One letter for each square of 16 pixels: what was added, or the rest. Anything that is covered twice or not
// at all shows as "?".
std::string Shown(Tiles& tiles, int width, int height) {
  std::string shown;
  for (int y = height / 16 - 1; y >= 0; --y) {
    shown += '\n';
    for (int x = 0; x < width / 16; ++x) {
      const auto covering = [&](bool areAdded) {
        return std::ranges::count_if(tiles.Parts(areAdded, width, height), [&](const Rect& part) {
          return part.Contains({static_cast<float>(x * 16 + 8), static_cast<float>(y * 16 + 8)});
        });
      };
      const auto added = covering(true), others = covering(false);
      shown += added + others != 1 ? '?' : added ? 'x' : '.';
    }
  }
  return shown;
}

TEST(TilesTest, EachPixelIsEitherBesideSomethingOrNot) {
  Tiles tiles;
  EXPECT_EQ(Shown(tiles, 32, 32), "\nxx\nxx") << "of nothing known";
  tiles.Clear(112, 80);
  EXPECT_EQ(Shown(tiles, 112, 80), "\n.......\n.......\n.......\n.......\n.......");
  tiles.Add({70, 40, 10, 10});
  tiles.Add({-50, -50, 60, 60});
  tiles.Add({500, 10, 5, 0});
  EXPECT_EQ(Shown(tiles, 112, 80), "\n.......\n....xx.\n....xx.\nxx.....\nxx.....");
  tiles.Add({100, -20, 900, 900});
  EXPECT_EQ(Shown(tiles, 112, 80), "\n......x\n....xxx\n....xxx\nxx....x\nxx....x");
}

}  // namespace
}  // namespace engine
