// The buttons that stand for moves: a dancer as a white figure, in the pose by which one knows the move, with
// the way that hands and feet take there.
#pragma once

#include <vector>

#include "content/art/common/Picture.h"
#include "content/art/moves/Motion.h"
#include "content/art/moves/Rig.h"

namespace art {

// Neighbours have different colours.
std::vector<Picture> DrawPictograms(const Rig& rig, const std::vector<Motion>& motions);

}  // namespace art
