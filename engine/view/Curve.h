// A curve through stored points of time and value, read smoothly.
#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct Curve {
  std::vector<Vector2> points;  // by rising time

  // Holds the first and last value outside the points. 0 without any.
  float At(float time) const;
  bool Empty() const { return points.empty(); }
};

}  // namespace engine
