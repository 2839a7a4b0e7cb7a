#pragma once

#include "engine/motion/Ease.h"
#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace Game {

// Takes a thing of the spa to a place in its parent, from wherever it is on its way now. Returns the seconds
// until it is there.
float Glide(const Ref<SceneObject>& thing, Vector3 place, float secondsPerUnit, Ease ease = Ease::QuadOut);

// Of a tool that is as quick as others.
constexpr float kSecondsPerUnit = 0.001f;

// Between light and dark of what wants a touch.
constexpr float kBlinkTime = 0.5f;

}  // namespace Game
