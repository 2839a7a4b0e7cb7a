// Trousers, shorts and skirts.
#pragma once

#include <vector>

#include "content/art/dolls/Garment.h"

namespace art {

struct BottomStyle {
  const char* id;
  bool skirt = false;
  float length = 0.95f;   // of the leg; a skirt's is its own, in thousandths
  float fit = 10;         // off the thigh
  float hemFit = 12;      // off the leg at the hem; a skirt's flare
  bool gathered = false;  // the hem is drawn in by a band
  bool turnUp = false;    // the hem is turned up and shows the other side
  bool sideStripe = false;
  int pleats = 18;
  Weave weave = Weave::Plain;
  std::vector<Colourway> colours{};  // cloth, other colour of the weave, edges, stripe at the side
};

class Trousers {
 public:
  // `style` has to outlive it.
  Trousers(const Body& body, const BottomStyle& style);
  float operator()(const glm::vec3& p) const;
  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const;
  float Waist() const { return waist_; }
  float Hem() const { return hem_; }

 private:
  const Body& body_;
  const BottomStyle& style_;
  float waist_, hem_;
};

void MakeBottom(const Package& package, const Body& body, const BottomStyle& style);

// The short trousers below a skirt or a dress.
Shape MakeShorts(const Body& body);

// Cuts trousers where knees bend, if they reach so far.
void CutKnees(Shape& shape, const Body& body, const Field& field, float length);

}  // namespace art
