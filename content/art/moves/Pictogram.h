// The button that stands for a move: a dancer as a white figure, in the colour of what the move is known for.
#pragma once

#include "content/art/common/Picture.h"
#include "content/art/moves/Motion.h"
#include "content/art/moves/Rig.h"

namespace art {

Picture DrawPictogram(const Rig& rig, const Motion& motion);

}  // namespace art
