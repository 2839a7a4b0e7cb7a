// Beards and moustaches: small and soft, in the hair's colour, and with the mouth free to smile.
#pragma once

#include "content/art/dolls/Garment.h"

namespace art {

// One with a width is a beard, one with ends a moustache.
struct BeardStyle {
  const char* id;
  float width = 0;   // of the beard to each side: 40 for the chin alone, 120 up to the cheeks
  float length = 0;  // how far it hangs from the chin
  int locks = 1;     // in which it ends
  float ends = 0;    // of the moustache, from the middle
  float curl = 0;    // how far those ends are up
  float thick = 12;
  Colourway colours{0x6E3F2C, 0x30191A, 0xB87A4C, 0};  // hair, the shadows in it and the light on it
};

void MakeBeard(const Package& package, const Body& body, const BeardStyle& style);

}  // namespace art
