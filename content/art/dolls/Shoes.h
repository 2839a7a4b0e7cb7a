// Shoes with their socks, and sandals.
#pragma once

#include <vector>

#include "content/art/dolls/Garment.h"

namespace art {

struct ShoeStyle {
  const char* id;
  float collar = 84;  // height of the shoe's upper edge
  float sock = 148;   // height of the sock's
  float sole = 22;
  bool toeCap = true;  // a sandal's is a flower
  bool laces = true;
  bool open = false;  // straps over the bare foot
  bool glitter = false;
  std::vector<Colourway> colours{};  // shoe or straps, toe cap, sole, stripes or flower

  bool IsBoot() const { return collar > 90; }
};

void MakeShoes(const Package& package, const Body& body, const ShoeStyle& style);

}  // namespace art
