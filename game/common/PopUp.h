// How things come into the player's view: they grow from nothing, at their place.
#pragma once

#include "engine/motion/Tween.h"
#include "game/Game.h"

namespace Game {

// All its other movements end.
Tween PopUp(const Ref<SceneObject>& object, float time, Ease ease = Ease::BackOut);
// A button that leads on then swells and shrinks, after a pause, so that nobody misses it.
void PopUpAndPulse(const Ref<SceneObject>& button, float time, float pause = 0);
void Pulse(const Ref<SceneObject>& button, float pause = 0);

}  // namespace Game
