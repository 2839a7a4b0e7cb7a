// A dancer as a white figure, for buttons that stand for a move.
#pragma once

#include <vector>

#include "content/art/common/Picture.h"
#include "content/art/moves/Motion.h"
#include "content/art/moves/Rig.h"

namespace art {

inline constexpr int kPictogram = 160;

// Each motion is shown at the beat that tells it best from the others.
std::vector<Picture> DrawPictograms(const Rig& rig, const std::vector<Motion>& motions);

}  // namespace art
