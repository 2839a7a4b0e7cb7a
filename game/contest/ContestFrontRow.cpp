#include "game/contest/ContestFrontRow.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "game/contest/GameCameraAniControl.h"

namespace Game {

void ContestFrontRow::OnLateFrame() {
  // So near that it stays above the floor. It is made for a distance of 1.6 and the show's field of view.
  constexpr float kAway = 0.4f;
  static const float kUsual = std::tan(glm::radians(25.0f));
  const Ref<Camera>& camera = GameCameraAniControl::mainCamera;
  if (!camera) return;
  const Transform& eye = camera->Host().Transform();
  const float reach = std::tan(glm::radians(camera->FieldOfView() / 2)), low = kAway * reach;
  Transform& row = Host().Transform();
  row.SetLocalScale(Vector3(kAway / 1.6f * reach / kUsual));
  row.SetRotation(eye.Rotation());
  row.SetPosition(eye.Position() + eye.Rotation() * Vector3(0, -low, kAway));
}

}  // namespace Game
