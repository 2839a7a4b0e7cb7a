// The bones of a dancer in a pose, as the clinic's X-ray shows them.
#pragma once

#include "content/art/common/Picture.h"
#include "content/art/moves/Pose.h"
#include "content/art/moves/Rig.h"

namespace art {

// Seen from the front, 400 pixels for each unit. The floor between the feet is amid the lower edge.
Picture DrawXray(const Rig& rig, const Pose& pose);

}  // namespace art
