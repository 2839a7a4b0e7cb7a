// Smooth edges where no graphics chip draws: there four samples for each pixel take more than half of a
// frame, for the one pixel in a hundred that lies on an outline. So the scene gets a single sample, and just
// those pixels are mixed with what lies beyond the outline, as much as its slope covers of them. All others
// keep their colour. Plain code finds them several times sooner than a shader would, which such a driver
// carries out with great care. For the sources of this folder.
#pragma once

#include <functional>
#include <span>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"

namespace engine {

class EdgeSmoother {
 public:
  // Rows of a picture, and the first one's number.
  using Rows = std::function<void(int first, int count)>;

  struct Drawn {
    std::span<const Colour32> colours;
    std::span<const float> depths;
    int width, height;
    Matrix projection;  // that it was drawn through
    Rect solid;         // whole pixels: all others have the same depth, which need not be there
  };
  // Outlines are where the picture's depth bends. The copy may be turned round, as windows keep the upper row
  // first. Each part of the picture is read just before it is needed, and of the copy shown as soon as it is
  // there.
  static void Copy(const Drawn& picture, std::span<Colour32> copy, bool isTurned, const Rows& read,
                   const Rows& show);
};

}  // namespace engine
