// All that the dolls can wear, as tables: one for each doll in a file of its own.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/art/dolls/Beards.h"
#include "content/art/dolls/Bottoms.h"
#include "content/art/dolls/Hair.h"
#include "content/art/dolls/Hat.h"
#include "content/art/dolls/Jewellery.h"
#include "content/art/dolls/Shoes.h"
#include "content/art/dolls/Tops.h"
#include "content/art/dolls/Towels.h"
#include "content/art/dolls/Trinkets.h"

namespace art {

// Each style makes one item for each of its colourways: "girl_top_001" becomes "girl_top_001_001" and so on.
// The four colours of a colourway are explained beside each style's members. Players are
// offered the things in this order.
struct Wardrobe {
  std::vector<HairStyle> hair{};
  std::vector<TopStyle> tops{};
  std::vector<BottomStyle> bottoms{};
  std::vector<ShoeStyle> shoes{};
  std::vector<HatStyle> hats{};
  std::vector<GlassesStyle> glasses{};
  std::vector<BeardStyle> beards{};
  std::vector<NecklaceStyle> necklaces{};
  std::vector<EarringStyle> earrings{};
  std::vector<BraceletStyle> bracelets{};
  std::vector<HeadbandStyle> headbands{};
  std::vector<TowelStyle> towels{};
};

const Wardrobe& GirlWardrobe();
const Wardrobe& BoyWardrobe();

inline const Wardrobe& WardrobeOf(Doll doll) {
  return doll == Doll::Girl ? GirlWardrobe() : BoyWardrobe();
}

// One piece of work for each style.
std::vector<std::function<void()>> MakeWardrobe(const Package& package, const Body& body);

}  // namespace art
