// The parts of a picture where something solid was drawn, as far as squares of 32 pixels tell. For the
// sources of this folder.
#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Tiles {
 public:
  // Of a picture of that size. Until then, and for what has no place, all of it counts.
  void Clear(int width, int height);
  void Add(const Rect& pixels);
  void AddAll() { isAll_ = true; }

  // Rectangles that cover just the squares that were added, or just the others. Valid until the next call.
  const std::vector<Rect>& Parts(bool areAdded, int width, int height);

 private:
  int columns_ = 0, rows_ = 0;
  std::vector<bool> tiles_;
  std::vector<Rect> parts_;
  bool isAll_ = true;
};

}  // namespace engine
