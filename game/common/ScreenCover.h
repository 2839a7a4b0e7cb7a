#pragma once

#include "engine/core/Math.h"
#include "game/Game.h"

namespace engine {
class SceneObject;
}

namespace Game {

// Whether the interface that an object belongs to hides all behind it, so that nothing of that is drawn.
void HideWhatIsBehind(const SceneObject& object, bool hides);
// It hides all but that part of the screen, given as fractions.
void HideAllBut(const SceneObject& object, const Rect& gap);

}  // namespace Game
