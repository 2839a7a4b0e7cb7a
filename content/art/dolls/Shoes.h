// Shoes with their socks.
#pragma once

#include <vector>

#include "content/art/dolls/Garment.h"

namespace art {

struct ShoeStyle {
  const char* id;
  float collar = 84;  // height of the shoe's upper edge
  float sock = 148;   // height of the sock's
  float sole = 22;
  bool toeCap = true;
  bool laces = true;
  std::vector<Colourway> colours{};  // shoe, toe cap, sole, stripes
};

void MakeShoes(const Package& package, const Body& body, const ShoeStyle& style);

}  // namespace art
