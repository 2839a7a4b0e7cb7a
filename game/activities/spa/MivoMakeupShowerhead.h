// The water of a shower, beside its particles. It reports the box round the points where it lands.
#pragma once

#include "engine/core/Event.h"
#include "engine/view/Particles.h"
#include "game/Game.h"

namespace Game {

class MivoMakeupShowerhead : public Component, public ParticleHitHandler {
 public:
  // For each thing that is hit, once a frame.
  Callback<Bounds> OnShowerCollision;

  const Ref<Particles>& WaterParticle();
  bool IsPouring() { return WaterParticle()->Playing(); }
  // Also while the last drops fall.
  bool ShowerIsRunning() { return WaterParticle()->Alive(); }
  void ShowerStart() { WaterParticle()->Play(); }
  void ShowerEnd() { WaterParticle()->Stop(); }

  void OnParticleHit(const Ref<Collider>& collider, const std::vector<Vector3>& points) override;

 private:
  Ref<Particles> waterParticle_;
};

}  // namespace Game
