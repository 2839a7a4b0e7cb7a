// What is worn in the spa: a towel round the body and another one round the hair.
#pragma once

#include "content/art/dolls/Garment.h"

namespace art {

struct TowelStyle {
  const char* id;
  bool fromWaist = false;  // else from below the arms
  Colourway colours{};     // towel, its border, lining, unused
};

void MakeTowel(const Package& package, const Body& body, const TowelStyle& style);

}  // namespace art
