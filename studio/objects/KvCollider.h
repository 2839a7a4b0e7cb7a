// What a finger touches in the scene. Points of the screen are pixels from its lower left; without a camera
// it is the main one.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "studio/Studio.h"

class KvCollider {
 public:
  // The first thing in the way: of the finger, or of a point given as fractions of the view.
  static std::optional<RayHit> GetTouchHit();
  static std::optional<RayHit> GetTouchHit(Vector2 viewportPos);

  // These look at one collider only, whatever lies before it.
  static std::optional<RayHit> GetColliderHit(const Ref<Camera>& camera, const Ref<Collider>& collider,
                                              Vector2 screenPos);
  // Without a camera it is the main one, and reaches 100 units instead of 1000.
  static std::optional<RayHit> GetColliderHit(const Ref<Collider>& collider, Vector2 screenPos);
  // The origin when it is missed.
  static Vector3 GetColliderPos(const Ref<Camera>& camera, const Ref<Collider>& collider, Vector2 screenPos);
  static Vector3 GetColliderPos(const Ref<Collider>& collider, Vector2 screenPos);
  static bool GetHitEnable(const Ref<Collider>& collider, Vector2 screenPos,
                           const Ref<Camera>& camera = Camera::Main()) {
    return GetColliderHit(camera, collider, screenPos).has_value();
  }
  // Without a point, that of the finger.
  static bool IsTouchCollider(const Ref<Camera>& camera, const Ref<Collider>& collider);
  static bool IsTouchCollider(const Ref<Camera>& camera, const Ref<Collider>& collider, Vector2 screenPos) {
    return GetColliderHit(camera, collider, screenPos).has_value();
  }
  // The collider covers a point of the interface, at most 100 units before or behind it.
  static bool IsTouchUICollider(const Ref<Collider>& collider, Vector3 uiWorldPos);

  // All that lies below the point of the screen, up to 1000 units away.
  static std::vector<RayHit> GetHitList(Vector2 screenPos) { return GetHitList(Camera::Main(), screenPos); }
  // Those whose objects have a T.
  template <class T>
  static std::vector<RayHit> GetHitList(Vector2 screenPos) {
    std::vector<RayHit> hits = GetHitList(screenPos);
    std::erase_if(hits, [](const RayHit& hit) { return !hit.transform->Host().Get<T>(); });
    return hits;
  }
  // Of the first thing in the way, up to 100 units away; none when it has no T.
  template <class T>
  static Ref<T> GetComponent(const Ref<Camera>& camera, Vector2 screenPos) {
    const auto hit = Rays::Nearest(camera->ScreenToRay(screenPos), 100);
    return hit ? hit->transform->Host().Get<T>() : nullptr;
  }
  template <class T>
  static std::vector<Ref<T>> GetComponents(const Ref<Camera>& camera, Vector2 screenPos) {
    std::vector<Ref<T>> all;
    for (const RayHit& hit : GetHitList(camera, screenPos)) {
      if (const Ref<T> found = hit.transform->Host().Get<T>()) all.push_back(found);
    }
    return all;
  }

 private:
  static std::vector<RayHit> GetHitList(const Ref<Camera>& camera, Vector2 screenPos) {
    return Rays::All(camera->ScreenToRay(screenPos), 1000);
  }
};
