#include "studio/objects/KvCollider.h"

#include "engine/input/Input.h"

std::optional<RayHit> KvCollider::GetTouchHit() {
  return Rays::Nearest(Camera::Main()->ScreenToRay(Input::PointerPosition()));
}

std::optional<RayHit> KvCollider::GetTouchHit(Vector2 viewportPos) {
  return Rays::Nearest(Camera::Main()->ViewportToRay(viewportPos));
}

std::optional<RayHit> KvCollider::GetColliderHit(const Ref<Camera>& camera, const Ref<Collider>& collider,
                                                 Vector2 screenPos) {
  return collider->Hit(camera->ScreenToRay(screenPos), 1000);
}

std::optional<RayHit> KvCollider::GetColliderHit(const Ref<Collider>& collider, Vector2 screenPos) {
  return collider->Hit(Camera::Main()->ScreenToRay(screenPos), 100);
}

Vector3 KvCollider::GetColliderPos(const Ref<Camera>& camera, const Ref<Collider>& collider,
                                   Vector2 screenPos) {
  const auto hit = GetColliderHit(camera, collider, screenPos);
  return hit ? hit->point : Vector3(0);
}

Vector3 KvCollider::GetColliderPos(const Ref<Collider>& collider, Vector2 screenPos) {
  const auto hit = GetColliderHit(collider, screenPos);
  return hit ? hit->point : Vector3(0);
}

bool KvCollider::IsTouchCollider(const Ref<Camera>& camera, const Ref<Collider>& collider) {
  return IsTouchCollider(camera, collider, Input::PointerPosition());
}

bool KvCollider::IsTouchUICollider(const Ref<Collider>& collider, Vector3 uiWorldPos) {
  return collider->Hit({uiWorldPos - Vector3(0, 0, 100), {0, 0, 1}}, 200).has_value();
}
