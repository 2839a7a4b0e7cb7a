// Smooth edges where no graphics chip draws: there four samples for each pixel take more than half of a
// frame, for the one pixel in a hundred that lies on an outline. So the scene gets a single sample, and just
// those pixels are mixed with what lies beyond the outline, as much as its slope covers of them. All others
// keep their colour. For the sources of this folder.
#pragma once

#include "engine/core/Math.h"
#include "engine/view/Tiles.h"

namespace engine {

class EdgeSmoother {
 public:
  // Copies the picture into the frame that is in use, which is as large and has a depth of its own. Outlines
  // are where the picture's depth bends, and only where something solid was drawn. Both are names of
  // textures; they have that size and were drawn through that projection.
  static void Copy(unsigned picture, unsigned depth, Tiles& solids, const Matrix& projection, int width,
                   int height);
};

}  // namespace engine
