// Dungarees: trousers with a bib and straps, over the shirt that they are worn with.
#pragma once

#include "content/art/dolls/Bottoms.h"

namespace art {

class Dungarees {
 public:
  // `shirt` is its surface, `length` the share of the leg that is covered.
  Dungarees(const Body& body, Field shirt, float length);
  Dungarees(const Dungarees&) = delete;  // the trousers refer to the style

  float operator()(const glm::vec3& p) const;
  Colour Paint(const Atlas::Spot& spot, std::uint32_t cloth) const;
  Shape Sew() const;
  // Whether the shirt is out of sight here.
  bool Covers(const glm::vec3& p) const { return Reach(p) < -7; }

 private:
  // Negative where there is cloth over the shirt: bib, straps, and all below the waist.
  float Reach(const glm::vec3& p) const;

  const Body& body_;
  Field shirt_;
  BottomStyle style_;
  Trousers trousers_;
  float waist_, top_, shoulder_;
};

}  // namespace art
