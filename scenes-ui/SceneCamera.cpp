/*
 * Moves the camera's object along the background's normal on every OnFrame, without turning it, so
 * changes to the background, field of view or aspect take effect by themselves.
 */
#include "scenes-ui/SceneCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/view/Camera.h"

namespace Orvane {

void SceneCamera::OnFrame() {
  const Ref<Camera> camera = Host().Get<Camera>();
  Vector3 anchor(0), direction = normal;
  if (background) {
    anchor = background->Transform().Position();
    direction = background->Transform().Rotation() * normal;
  }
  const float half = orthographicSize * 0.5f * std::tan(glm::radians(camera->FieldOfView()));
  // The aspect counts only above 1: with half at 5, an aspect of 2 gives 10, while one of 0.5
  // leaves 5.
  const float distance = std::max(half, half * camera->Aspect());
  Host().Transform().SetPosition(anchor - direction * distance);
}

void SceneCamera::Members(MemberList& list) {
  GameView::Members(list);
  list("background", background);
  list("orthographicSize", orthographicSize);
  list("normal", normal);
}

void CameraMovementData::Members(MemberList& list) {
  Component::Members(list);
  list("contentCamera", contentCamera);
  list("cameraTransform", cameraTransform);
  list("allowHorizontalMove", allowHorizontalMove);
  list("allowVerticalMove", allowVerticalMove);
}

}  // namespace Orvane
