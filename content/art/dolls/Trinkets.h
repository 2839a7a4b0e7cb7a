// Glasses and necklaces.
#pragma once

#include <vector>

#include "content/art/dolls/Garment.h"

namespace art {

struct GlassesStyle {
  const char* id;
  Motif lens = Motif::None;  // the shape of each; none is plain
  float square = 2.2f;       // a plain lens is round at 2 and has corners at 6
  float size = 45;
  float thick = 4.5f;
  bool dark = false;                 // sunglasses
  std::vector<Colourway> colours{};  // rims, glass, sides, shine
};

struct NecklaceStyle {
  const char* id;
  float drop = 70;  // how far it hangs down in front
  float thick = 4;
  float beads = 0;  // from one to the next; 0 for a chain
  Motif pendant = Motif::None;
  float size = 17;      // of the pendant
  Colourway colours{};  // chain, every other bead, edge of the pendant, pendant
};

void MakeGlasses(const Package& package, const Body& body, const GlassesStyle& style);
void MakeNecklace(const Package& package, const Body& body, const NecklaceStyle& style);

}  // namespace art
