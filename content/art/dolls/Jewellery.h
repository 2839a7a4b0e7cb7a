// What is worn at the ears, round the wrists and on the hair. Each kind leaves room for the others, for
// necklaces and for glasses, so that a doll can wear one of each.
#pragma once

#include "content/art/dolls/Garment.h"

namespace art {

struct EarringStyle {
  const char* id;
  Motif motif;
  float size = 26;
  float drop = 8;       // how far it hangs below the ear
  Colourway colours{};  // hook, nothing, edge, motif
};

// On both wrists, just beyond the longest sleeve.
struct BraceletStyle {
  const char* id;
  float thick = 4;
  float beads = 0;      // from one to the next; 0 for a smooth band
  float breadth = 20;   // of a band
  Colourway colours{};  // two for beads, in turn; a band's four stripes
};

enum class Headdress { Bow, Ears, Crown, Headphones, Horns };

struct HeadbandStyle {
  const char* id;
  Headdress kind;
  Colourway colours{};  // the thing, its inner side, knot or rings, band, stones or tips
};

void MakeEarring(const Package& package, const Body& body, const EarringStyle& style);
void MakeBracelet(const Package& package, const Body& body, const BraceletStyle& style);
void MakeHeadband(const Package& package, const Body& body, const HeadbandStyle& style);

}  // namespace art
