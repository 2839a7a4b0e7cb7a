#include "content/art/dolls/Wardrobe.h"

namespace art {

std::vector<std::function<void()>> MakeWardrobe(const Package& package, const Body& body) {
  const Wardrobe& wardrobe = WardrobeOf(body.Kind());
  std::vector<std::function<void()>> work;
  auto add = [&](const auto& styles, auto make) {
    for (const auto& style : styles) work.push_back([&, make] { make(package, body, style); });
  };
  add(wardrobe.hair, MakeHair);
  add(wardrobe.tops, MakeTop);
  add(wardrobe.bottoms, MakeBottom);
  add(wardrobe.shoes, MakeShoes);
  add(wardrobe.hats, MakeHat);
  add(wardrobe.glasses, MakeGlasses);
  add(wardrobe.beards, MakeBeard);
  add(wardrobe.necklaces, MakeNecklace);
  add(wardrobe.earrings, MakeEarring);
  add(wardrobe.bracelets, MakeBracelet);
  add(wardrobe.headbands, MakeHeadband);
  add(wardrobe.towels, MakeTowel);
  return work;
}

}  // namespace art
