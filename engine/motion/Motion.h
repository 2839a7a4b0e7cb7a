// What moves: tweens change values, clips move whole skeletons. Everything counts in game time, which the
// time scale halts, unless it says otherwise.
#pragma once

namespace engine {

// Types that scenes name, clips and controllers as assets, and their place in the frame.
void RegisterMotionTypes();

// The tweens' step of the frame.
void StepTweens();

}  // namespace engine
