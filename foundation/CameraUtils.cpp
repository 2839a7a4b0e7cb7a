#include "foundation/CameraUtils.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/Screen.h"

namespace Orvane {

Ref<Camera> CameraUtils::CloneCamera(const Ref<Camera>& original) {
  const auto object = Instantiate(original->Host());
  object->SetName(original->Host().Name() + "_clone");
  const auto clone = object->Get<Camera>();
  // Beyond what is stored: matrices, the target.
  clone->CopySettings(*original);
  if (const auto listener = object->Get<SoundListener>()) listener->SetEnabled(false);
  return clone;
}

std::vector<Ref<Camera>> CameraUtils::CloneCameras(const std::vector<Ref<Camera>>& originals) {
  std::vector<Ref<Camera>> clones;
  for (const auto& original : originals) clones.push_back(CloneCamera(original));
  return clones;
}

Vector3 CameraUtils::GetViewportCenterInWorldPoint(const Ref<Camera>& camera, float targetZ, float cameraZ) {
  const float distance = targetZ - (cameraZ == INFINITY ? camera->Host().Transform().Position().z : cameraZ);
  return (camera->ViewportToWorld({1, 1, distance}) - camera->ViewportToWorld({0, 0, distance})) * 0.5f;
}

Vector3 CameraUtils::GetScreenCenterInWorldPoint(const Ref<Camera>& camera) {
  const float distance = -camera->Host().Transform().Position().z;
  return (camera->ScreenToWorld({Screen::Width(), Screen::Height(), distance}) -
          camera->ScreenToWorld({0, 0, distance})) *
         0.5f;
}

float CameraUtils::GetLeftMostCameraPosInScene(const Ref<Camera>& camera, Vector3 leftEdge, float cameraZ) {
  return leftEdge.x + GetViewportCenterInWorldPoint(camera, leftEdge.z, cameraZ).x;
}
float CameraUtils::GetRightMostCameraPosInScene(const Ref<Camera>& camera, Vector3 rightEdge, float cameraZ) {
  return rightEdge.x - GetViewportCenterInWorldPoint(camera, rightEdge.z, cameraZ).x;
}
float CameraUtils::GetTopMostCameraPosInScene(const Ref<Camera>& camera, Vector3 topEdge, float cameraZ) {
  return topEdge.y - GetViewportCenterInWorldPoint(camera, topEdge.z, cameraZ).y;
}
float CameraUtils::GetBottomMostCameraPosInScene(const Ref<Camera>& camera, Vector3 bottomEdge,
                                                 float cameraZ) {
  return bottomEdge.y + GetViewportCenterInWorldPoint(camera, bottomEdge.z, cameraZ).y;
}

Vector2 CameraUtils::GetAdjustedWorldCenterPoint(const Ref<Camera>& camera, const Edges& rect, float x,
                                                 float y) {
  // The lower end last: it counts where the two leave no room.
  const auto inside = [](float value, float low, float high) { return std::max(low, std::min(value, high)); };
  return {inside(x, GetLeftMostCameraPosInScene(camera, rect.left),
                 GetRightMostCameraPosInScene(camera, rect.right)),
          inside(y, GetBottomMostCameraPosInScene(camera, rect.bottom),
                 GetTopMostCameraPosInScene(camera, rect.top))};
}

void CameraUtils::FixCameraToBoundries(const Ref<Camera>& camera, const Ref<Transform>& cameraTransform,
                                       const Edges& bounds, bool allowHorizontalMove,
                                       bool allowVerticalMove) {
  Vector3 position = cameraTransform->Position();
  const Vector2 adjusted = GetAdjustedWorldCenterPoint(camera, bounds, position.x, position.y);
  if (allowHorizontalMove) position.x = adjusted.x;
  if (allowVerticalMove) position.y = adjusted.y;
  cameraTransform->SetPosition(position);
}

CaptureCamera::CaptureCamera(const Ref<Camera>& camera)
    : camera_(camera), texture_(std::make_shared<RenderTarget>(Screen::Width(), Screen::Height(), 24)) {}

void ShaderProcessor::OnImagePass(const std::shared_ptr<RenderTarget>& source,
                                  const std::shared_ptr<RenderTarget>& destination) {
  Drawing::Copy(source, destination, material);
}

void ShaderProcessor::Members(MemberList& list) {
  Component::Members(list);
  list("material", material);
}

}  // namespace Orvane
