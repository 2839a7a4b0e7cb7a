// Where the player touches, and angles.
#pragma once

#include <cmath>

#include "engine/view/Camera.h"
#include "foundation/Foundation.h"

namespace Orvane {

struct TouchUtils {
  // Whether the mouse or any finger is over the interface. False when it cannot be told.
  static bool IsTouchingUI();
  // The mouse or the first finger, as far before the camera as the camera is from depth 0.
  static Vector3 TouchPointToWorldPoint(const Ref<Camera>& contentCamera);
};

struct GeomUtils {
  // Brought into -360 to 360, both included, by full turns. What is no finite angle stays as it is.
  static float ClampDegrees(float angle) {
    if (!std::isfinite(angle) || std::abs(angle) <= 360) return angle;
    const float rest = std::fmod(angle, 360.0f);
    return rest == 0 ? std::copysign(360.0f, angle) : rest;
  }
};

}  // namespace Orvane
