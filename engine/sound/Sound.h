// What is heard. The device is opened in the first frame. Without one, and always on the simulated clock of
// tests, the game runs the same in silence.
#pragma once

namespace engine {

// Types that scenes name, and sounds and mixers as assets.
void RegisterSoundTypes();

}  // namespace engine
