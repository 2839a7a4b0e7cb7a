// Lines of sight from a camera, what they meet, and where they cross a plane. Without a camera it is the
// scene's main one.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoRay {
 public:
  using Distance = std::optional<float>;

  // Through a point of the screen, in pixels; through a fraction of the view; towards a point of the world.
  static Ray RayByScreenPos(const Ref<Camera>& camera, Vector2 pos) { return camera->ScreenToRay(pos); }
  static Ray RayByScreenPos(Vector2 pos) { return RayByScreenPos(Camera::Main(), pos); }
  static Ray RayByViewPort(const Ref<Camera>& camera, Vector2 pos) { return camera->ViewportToRay(pos); }
  static Ray RayByViewPort(Vector2 pos) { return RayByViewPort(Camera::Main(), pos); }
  static Ray RayByWorldPos(const Ref<Camera>& camera, Vector3 pos);
  static Ray RayByWorldPos(Vector3 pos) { return RayByWorldPos(Camera::Main(), pos); }

  // The nearest collider on these layers, not farther than that; without a distance, than the camera sees.
  static std::optional<RayHit> RaycastByScreenPos(const Ref<Camera>& camera, Vector2 pos,
                                                  std::uint32_t layerMask, Distance maxDistance = {}) {
    return Raycast(RayByScreenPos(camera, pos), layerMask, maxDistance.value_or(camera->Far()));
  }
  static std::optional<RayHit> RaycastByScreenPos(Vector2 pos, std::uint32_t layerMask,
                                                  Distance maxDistance = {}) {
    return RaycastByScreenPos(Camera::Main(), pos, layerMask, maxDistance);
  }
  static std::optional<RayHit> RaycastByViewPort(const Ref<Camera>& camera, Vector2 pos,
                                                 std::uint32_t layerMask, Distance maxDistance = {}) {
    return Raycast(RayByViewPort(camera, pos), layerMask, maxDistance.value_or(camera->Far()));
  }
  static std::optional<RayHit> RaycastByViewPort(Vector2 pos, std::uint32_t layerMask,
                                                 Distance maxDistance = {}) {
    return RaycastByViewPort(Camera::Main(), pos, layerMask, maxDistance);
  }
  static std::optional<RayHit> RaycastByWorldPos(const Ref<Camera>& camera, Vector3 pos,
                                                 std::uint32_t layerMask, Distance maxDistance = {}) {
    return Raycast(RayByWorldPos(camera, pos), layerMask, maxDistance.value_or(camera->Far()));
  }
  static std::optional<RayHit> RaycastByWorldPos(Vector3 pos, std::uint32_t layerMask,
                                                 Distance maxDistance = {}) {
    return RaycastByWorldPos(Camera::Main(), pos, layerMask, maxDistance);
  }
  static std::optional<RayHit> Raycast(const Ray& ray, std::uint32_t layerMask,
                                       float maxDistance = INFINITY) {
    return Rays::Nearest(ray, maxDistance, layerMask);
  }

  // Where the ray has this coordinate. It must not run beside that plane.
  static Vector3 GetWorldPosByX(const Ray& ray, float x) {
    return ray.At((x - ray.origin.x) / ray.direction.x);
  }
  static Vector3 GetWorldPosByY(const Ray& ray, float y) {
    return ray.At((y - ray.origin.y) / ray.direction.y);
  }
  static Vector3 GetWorldPosByZ(const Ray& ray, float z) {
    return ray.At((z - ray.origin.z) / ray.direction.z);
  }

  // The same for the line of sight through a point of the screen.
  static Vector3 GetWorldPosByX(const Ref<Camera>& camera, Vector2 screenPos, float x) {
    return GetWorldPosByX(RayByScreenPos(camera, screenPos), x);
  }
  static Vector3 GetWorldPosByX(Vector2 screenPos, float x) {
    return GetWorldPosByX(Camera::Main(), screenPos, x);
  }
  static Vector3 GetWorldPosByY(const Ref<Camera>& camera, Vector2 screenPos, float y) {
    return GetWorldPosByY(RayByScreenPos(camera, screenPos), y);
  }
  static Vector3 GetWorldPosByY(Vector2 screenPos, float y) {
    return GetWorldPosByY(Camera::Main(), screenPos, y);
  }
  static Vector3 GetWorldPosByZ(const Ref<Camera>& camera, Vector2 screenPos, float z) {
    return GetWorldPosByZ(RayByScreenPos(camera, screenPos), z);
  }
  static Vector3 GetWorldPosByZ(Vector2 screenPos, float z) {
    return GetWorldPosByZ(Camera::Main(), screenPos, z);
  }

  // The box moves with the target, but neither turns nor grows with it.
  static bool IsRayInTargetBounds(const Ray& ray, const Transform& target, const Bounds& bounds);
  // The point that one camera shows where the other one shows "pos".
  static Vector3 ConvertCameraPos(Vector3 pos, const Ref<Camera>& fromCamera, const Ref<Camera>& toCamera) {
    return toCamera->ScreenToWorld(fromCamera->WorldToScreen(pos));
  }
};

}  // namespace Tamsel
