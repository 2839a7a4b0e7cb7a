// Hats, and what they do to the hair below them.
#pragma once

#include <vector>

#include "content/art/dolls/Garment.h"

namespace art {

enum class HatShape { Cap, Knitted, Brim };

struct HatStyle {
  const char* id;
  HatShape shape = HatShape::Cap;
  float crown = 0;     // how much higher than usual it is
  float brim = 62;     // how wide that is
  bool pompom = true;  // on a knitted hat
  bool ears = false;   // an animal's, on any hat
  bool crest = false;  // a dragon's, with its eyes, on a knitted hat; as the pompom's colour
  bool back = false;   // a cap worn the other way round
  Weave weave = Weave::Plain;
  Motif motif = Motif::None;
  std::vector<Colourway> colours{};  // crown, peak or pompom or inner ears, edge, print
};

void MakeHat(const Package& package, const Body& body, const HatStyle& style);

// Where hair goes that would stick out of a hat.
glm::vec3 UnderHat(const Body& body, const glm::vec3& p);

}  // namespace art
