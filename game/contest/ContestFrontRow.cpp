#include "game/contest/ContestFrontRow.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "game/contest/GameCameraAniControl.h"

namespace Game {

void ContestFrontRow::OnLateFrame() {
  // So near that it stays above the floor: it is made for a distance of 1.6.
  constexpr float kAway = 0.4f;
  const Ref<Camera>& camera = GameCameraAniControl::mainCamera;
  if (!camera) return;
  const Transform& eye = camera->Host().Transform();
  const float low = kAway * std::tan(glm::radians(camera->FieldOfView() / 2));
  Transform& row = Host().Transform();
  row.SetLocalScale(Vector3(kAway / 1.6f));
  row.SetRotation(eye.Rotation());
  row.SetPosition(eye.Position() + eye.Rotation() * Vector3(0, -low, kAway));
}

}  // namespace Game
