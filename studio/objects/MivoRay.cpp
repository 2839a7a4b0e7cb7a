#include "studio/objects/MivoRay.h"

namespace Tamsel {

Ray MivoRay::RayByWorldPos(const Ref<Camera>& camera, Vector3 pos) {
  const Vector3 origin = camera->Host().Transform().Position();
  return {origin, glm::normalize(pos - origin)};
}

bool MivoRay::IsRayInTargetBounds(const Ray& ray, const Transform& target, const Bounds& bounds) {
  const Vector3 centre = target.ToWorld(bounds.Centre()), half = bounds.Size() * 0.5f;
  return Bounds{centre - half, centre + half}.Hit(ray);
}

}  // namespace Tamsel
