#pragma once

#include "game/Game.h"

namespace engine {
class Camera;
}

namespace Game {

// A screen narrower than that, as width to height, shows everything smaller, rather than without what stands
// at its edges. Once for each camera.
void ShowWhole(Camera& camera, float neededAspect);

}  // namespace Game
