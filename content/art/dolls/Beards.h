// Beards and moustaches for dressing up: pasted on or held by a ribbon round the ears, in shapes and colours
// that grow on nobody, so that a child who wears one plays at being somebody.
#pragma once

#include "content/art/dolls/Garment.h"

namespace art {

// Of what it is made.
enum class Tuft { Plush, Curls, Pompoms, Flames, Wound };
enum class Pattern { Plain, Stripes, Rainbow, Fire, Stars };

// One with a width is a beard, one with ends a moustache.
struct BeardStyle {
  const char* id;
  Tuft tuft = Tuft::Plush;
  Pattern pattern = Pattern::Plain;
  float width = 0;   // of the beard to each side: 40 for the chin alone, 150 up to the ears
  float length = 0;  // how far it hangs from the chin
  float ends = 0;    // of the moustache, from the middle
  float curl = 0;    // how far those ends are up
  float thick = 16;
  bool dyed = false;    // its pattern has the hair's colour
  Colourway colours{};  // wool, pattern, ribbon or tips, nothing
};

void MakeBeard(const Package& package, const Body& body, const BeardStyle& style);

}  // namespace art
