#pragma once

#include "game/Game.h"

namespace engine {
class SceneObject;
}

namespace Game {

// Whether the interface that an object belongs to hides all behind it, so that nothing of that is drawn.
void HideWhatIsBehind(const SceneObject& object, bool hides);

}  // namespace Game
