#include "game/activities/spa/MivoMakeupShowerhead.h"

#include "engine/scene/SceneObject.h"

namespace Game {
const Ref<Particles>& MivoMakeupShowerhead::WaterParticle() {
  if (!waterParticle_) waterParticle_ = Host().Get<Particles>();
  return waterParticle_;
}

void MivoMakeupShowerhead::OnParticleHit(const Ref<Collider>&, const std::vector<Vector3>& points) {
  Bounds box;
  for (const Vector3& point : points) box.Add(point);
  if (OnShowerCollision) OnShowerCollision(box);
}

}  // namespace Game
