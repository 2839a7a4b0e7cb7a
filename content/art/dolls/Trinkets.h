// What is worn on the face and round the neck: glasses, beards, moustaches and necklaces.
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

// A beard or a moustache: it is both when it is as wide as a face and has ends.
struct BeardStyle {
  const char* id;
  float width = 0;   // of the beard to each side: 40 for the chin alone, 150 up to the ears, 0 for none
  float length = 0;  // how far it hangs from the chin
  float ends = 0;    // of the moustache, from the middle; 0 for none
  float curl = 0;    // how far those ends are up
  float thick = 9;
  Colourway colours{0x6E3F2C, 0x30191A, 0xB87A4C, 0};  // hair, the shadows in it and the light on it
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
void MakeBeard(const Package& package, const Body& body, const BeardStyle& style);
void MakeNecklace(const Package& package, const Body& body, const NecklaceStyle& style);

}  // namespace art
