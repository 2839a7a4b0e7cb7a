#include "game/common/NarrowView.h"

#include <algorithm>
#include <cmath>

#include "engine/view/Camera.h"

namespace Game {

void ShowWhole(Camera& camera, float neededAspect) {
  const float half = std::tan(glm::radians(camera.FieldOfView() / 2));
  camera.SetFieldOfView(glm::degrees(2 * std::atan(half * std::max(1.0f, neededAspect / camera.Aspect()))));
}

}  // namespace Game
