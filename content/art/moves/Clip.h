// Films a motion: bones thirty times a second, hair that swings after the head, eyes that blink and a mouth
// that talks, stored with as few keys as the eye lets one get away with.
#pragma once

#include <string>

#include "content/art/common/Glb.h"
#include "content/art/moves/Motion.h"
#include "content/art/moves/Rig.h"

namespace art {

inline constexpr float kSecondsPerBeat = 0.5f;  // as in all music of the game

// Adds the clip to the file, and the nodes that it moves if the file has none yet.
void AddClip(Glb& file, const Rig& rig, const Motion& motion, const std::string& name, bool loop);

}  // namespace art
