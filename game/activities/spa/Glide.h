#pragma once

#include "engine/motion/Ease.h"
#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace Game {

// Takes a thing of the spa to a place in its parent, from wherever it is on its way now. Returns the seconds
// until it is there.
float Glide(const Ref<SceneObject>& thing, Vector3 place, float secondsPerUnit, Ease ease = Ease::QuadOut);

}  // namespace Game
