// Everything that is worn on the chest: shirts, hoodies, jackets and coats.
#pragma once

#include <vector>

#include "content/art/dolls/Garment.h"

namespace art {

// A bare one leaves the shoulders free and ends in a frill.
enum class Neckline { Round, Wide, Roll, Hood, Collar, Bare };

struct TopStyle {
  const char* id;
  float fit = 10;       // off the body
  float hem = 0;        // below the hips' joint
  float flare = 0;      // how much wider the hem is
  float sleeve = 0.3f;  // share of the arm; 0 for none
  Neckline neck = Neckline::Round;
  float open = 0;       // half the width of the open front; such a garment is a coat and hides other sleeves
  float padding = 0;    // from one seam of a padded coat to the next
  float stiff = 0;      // 1 for a front that a raised knee does not lift
  bool bands = false;   // three coloured bands round each sleeve
  bool ribbed = false;  // hem and cuffs are gathered by a band
  bool belt = false;    // in the colour of the edges, with a buckle in the print's
  bool cap = false;     // a patient's, on the head
  float legs = 0;       // share of the leg that dungarees over it cover; they have the print's colour
  Weave weave = Weave::Plain;
  Motif motif = Motif::None;
  float motifSize = 41;              // on a closed front
  std::vector<Colourway> colours{};  // body, sleeves, edges, print
};

// Dresses and dungarees take the place of trousers and skirts, too.
inline bool IsDress(const TopStyle& style) {
  return style.legs > 0 || (style.open == 0 && style.hem >= 100);
}

void MakeTop(const Package& package, const Body& body, const TopStyle& style);

}  // namespace art
