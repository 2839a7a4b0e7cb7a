// A dancer as a white figure, for buttons that stand for a move.
#pragma once

#include "content/art/common/Picture.h"
#include "content/art/moves/Motion.h"
#include "content/art/moves/Rig.h"

namespace art {

inline constexpr int kPictogram = 160;

// Shows the beat at which arms and legs reach furthest.
Picture DrawPictogram(const Rig& rig, const Motion& motion);

}  // namespace art
