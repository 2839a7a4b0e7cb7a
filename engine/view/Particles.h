// Many small pictures that fly and fade: sparkles, water, confetti. Sizes and speeds are in the object's own
// units, so below a canvas they are canvas units.
#pragma once

#include <vector>

#include "engine/core/Colour.h"
#include "engine/view/Curve.h"
#include "engine/view/Rays.h"
#include "engine/view/Renderer.h"

namespace engine {

struct Particle {
  Vector3 position{0}, velocity{0};
  float startLifetime = 1, lifetime = 1;  // whole and left, in seconds
  float size = 1;
  float rotation = 0;  // degrees
  engine::Colour colour;
};

// For components beside a particle system that collides: called once a frame for each collider that was hit.
class ParticleHitHandler {
 public:
  virtual ~ParticleHitHandler() = default;
  virtual void OnParticleHit(const Ref<Collider>& collider, const std::vector<Vector3>& points) = 0;
};

class Particles : public Renderer {
 public:
  // "below": also the systems below this object.
  void Play(bool below = true);
  // Living particles finish.
  void Stop(bool below = true);
  // From Play to Stop, or until the last particle is gone.
  bool Playing() const { return isPlaying_; }
  // Emitting, or particles left.
  bool Alive() const { return isPlaying_ || !list_.empty(); }

  // All particles, in the object's own space or in the world. Code may set them in each frame.
  const std::vector<Particle>& List() const { return list_; }
  void SetList(std::vector<Particle> list) { list_ = std::move(list); }

  float Duration() const { return duration_; }
  void SetDuration(float seconds) { duration_ = seconds; }
  bool Looping() const { return loops_; }
  void SetLooping(bool loops) { loops_ = loops; }
  bool PlayOnActivation() const { return playsOnActivation_; }
  void SetPlayOnActivation(bool plays) { playsOnActivation_ = plays; }
  // Particles a second, and those that come at once at the start.
  float Rate() const { return rate_; }
  void SetRate(float rate) { rate_ = rate; }
  int Burst() const { return burst_; }
  void SetBurst(int count) { burst_ = count; }
  // From and to: each particle gets something between.
  Vector2 Lifetime() const { return lifetime_; }
  void SetLifetime(Vector2 range) { lifetime_ = range; }
  Vector2 Speed() const { return speed_; }
  void SetSpeed(Vector2 range) { speed_ = range; }
  Vector2 StartSize() const { return startSize_; }
  void SetStartSize(Vector2 range) { startSize_ = range; }
  // Degrees about the object's forward axis.
  float Spread() const { return spread_; }
  void SetSpread(float degrees) { spread_ = degrees; }
  // Downwards in the world.
  float Gravity() const { return gravity_; }
  void SetGravity(float gravity) { gravity_ = gravity; }
  // From the first to the last over the life of each particle.
  const std::vector<engine::Colour>& Colours() const { return colours_; }
  void SetColours(std::vector<engine::Colour> colours) { colours_ = std::move(colours); }
  // With colliders on all layers but layer 2: a shower must not hit its own nozzle. A hit ends the particle.
  bool Collides() const { return collides_; }
  void SetCollides(bool collides) { collides_ = collides; }

  void Members(MemberList& list) override;
  void OnActivated() override;
  void OnDeactivated() override;
  void OnLateFrame() override;
  engine::Bounds Bounds() const override;
  void Draw(DrawList& list) override;

 private:
  void Emit(int count);
  void Move(float seconds);
  void ReportHits(const std::vector<std::pair<Ref<Collider>, Vector3>>& hits);

  float duration_ = 1, rate_ = 10, spread_ = 0, gravity_ = 0;
  int burst_ = 0;
  bool loops_ = false, playsOnActivation_ = true, collides_ = false;
  bool isLocal_ = true;  // off: particles stay behind when the object moves
  Vector2 lifetime_{1}, speed_{1}, startSize_{1};
  std::vector<engine::Colour> colours_;
  Curve sizeOverLife_;  // a factor; its time runs from 0 to 1, and without points it stays 1

  std::vector<Particle> list_;
  bool isPlaying_ = false;
  float time_ = 0;  // since Play
  float due_ = 0;   // part of the next particle
};

}  // namespace engine
