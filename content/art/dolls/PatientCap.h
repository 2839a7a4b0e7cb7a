// The soft cap that belongs to a patient's gown. It leaves only the fringe free and has a small bag on each
// side, as for two bunches: whoever comes with any other hair finds it again in there.
#pragma once

#include "content/art/dolls/Garment.h"

namespace art {

class PatientCap {
 public:
  explicit PatientCap(const Body& body) : body_(body) {}

  float operator()(const glm::vec3& p) const;
  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const;
  Shape Sew() const;
  // Whether a place on the gown is one on the cap.
  bool Has(const glm::vec3& p) const { return p.y > body_.Joint("Head").y; }

 private:
  Colour PaintCrown(const glm::vec3& q, float soft, const Colourway& colours) const;

  const Body& body_;
};

}  // namespace art
