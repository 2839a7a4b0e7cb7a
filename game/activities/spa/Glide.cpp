#include "game/activities/spa/Glide.h"

#include <glm/geometric.hpp>

#include "engine/motion/Tween.h"

namespace Game {

float Glide(const Ref<SceneObject>& thing, Vector3 place, float secondsPerUnit, Ease ease) {
  Tween::CancelAll(thing);
  const float time = glm::distance(place, thing->Transform().LocalPosition()) * secondsPerUnit;
  Tween::MoveLocal(thing, place, time).Ease(ease);
  return time;
}

}  // namespace Game
