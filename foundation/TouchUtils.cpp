/*
 * Tells whether the pointer or a finger is over the interface, and turns the pointer's place on
 * the screen into a point in the scene.
 */
#include "foundation/TouchUtils.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Pointers.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

bool TouchUtils::IsTouchingUI() {
  try {
    const auto& touches = Input::Touches();
    return Pointers::IsOver(Input::PointerPosition()) ||
           std::any_of(touches.begin(), touches.end(),
                       [](const Touch& touch) { return Pointers::IsFingerOver(touch.finger); });
  } catch (const std::exception& exception) {
    CoreLogger::LogError(exception.what());
    return false;
  }
}

Vector3 TouchUtils::TouchPointToWorldPoint(const Ref<Camera>& contentCamera) {
  // The sign is dropped: cameras at z = -10 and z = 10 both ask for a point 10 in front.
  const float distance = std::abs(contentCamera->Host().Transform().Position().z);
  return contentCamera->ScreenToWorld({Input::PointerPosition(), distance});
}

}  // namespace Orvane
