/*
 * Scatters short-lived particles over an animated skin. Each sparkle belongs to one corner of the
 * mesh and is placed anew from the baked pose every frame, so it travels with the body. OnFrame
 * keeps the timers: during a burst it calls Emit at drawn intervals, and Update ages the living
 * sparkles and hands them to the Particles component. Once nothing is shown, a looped effect
 * counts down its pause and begins another burst, while any other destroys its object when the
 * burst is over.
 */
#include "studio/motion/MivoSkinnedMeshEffect.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/scene/Time.h"
#include "studio/resources/MivoLoad.h"
#include "studio/values/MivoMath.h"

namespace Tamsel {
namespace {

float Draw(Vector2 range) {
  return MivoMath::RandomInRange(range.x, range.y);
}

}  // namespace

Ref<MivoSkinnedMeshEffect> MivoSkinnedMeshEffect::Create(SkinRenderer& renderer) {
  const auto effect =
      MivoLoad::Instantiate<MivoSkinnedMeshEffect>("Mivo_SkinnedMesh_Effect", renderer.Host().Transform());
  if (effect) effect->SetSkinnedMeshRenderer(renderer);
  return effect;
}

void MivoSkinnedMeshEffect::OnStarted() {
  GameView::OnStarted();
  // A renderer set by Create is kept; otherwise one is looked for above the object.
  if (!renderer_) renderer_ = Host().FindAbove<SkinRenderer>();
  pauseLeft_ = Draw(loopInterval);
  burstLeft_ = Draw(emitDuration);
}

void MivoSkinnedMeshEffect::OnFrame() {
  if (!renderer_) return;
  const float delta = Time::Delta();
  burstLeft_ -= delta;
  // Stands still outside a burst, so what is left of the interval carries over into the next one.
  if (burstLeft_ > 0) untilNext_ -= delta;
  const bool emits = burstLeft_ > 0 && untilNext_ <= 0;
  // The pose is baked only when a sparkle is due or alive.
  if (emits || IsAnyAlive()) {
    // One look at the pose serves all.
    const auto pose = renderer_->Bake();
    if (emits && !pose->Positions().empty()) {
      Emit(static_cast<int>(pose->Positions().size()));
      untilNext_ = Draw(emitInterval);
    }
    // While anything is shown, neither the end of the effect nor the pause is considered, so the
    // pause runs only in frames that show nothing.
    if (Update(pose->Data(), delta)) return;
  }
  if (!isLooped) {
    // Between two of them nothing may be left for a moment.
    if (burstLeft_ <= 0) Destroy(Host());
    return;
  }
  pauseLeft_ -= delta;
  if (pauseLeft_ > 0) return;
  pauseLeft_ = Draw(loopInterval);
  burstLeft_ = Draw(emitDuration);
}

void MivoSkinnedMeshEffect::Emit(int corners) {
  int count = std::min(static_cast<int>(Draw(emitCountRatio * static_cast<float>(corners))), maxEmitCount);
  // With ratios of 0.01 to 0.02 and 1000 corners, 10 to 20 are drawn and then cut to maxEmitCount,
  // but at least one is made. There must be a corner, which OnFrame has checked, or the bounds
  // would cross.
  count = std::clamp(count, 1, corners);
  for (Sparkle& old : sparkles_) {
    if (count == 0) return;
    // Places of dead sparkles are filled first, so the list grows only when all of them are taken.
    if (old.particle.lifetime > 0) continue;
    old = NewSparkle(corners);
    --count;
  }
  for (; count > 0; --count) sparkles_.push_back(NewSparkle(corners));
}

MivoSkinnedMeshEffect::Sparkle MivoSkinnedMeshEffect::NewSparkle(int corners) const {
  Sparkle sparkle;
  sparkle.corner = static_cast<std::size_t>(Random::Int(0, corners));
  sparkle.size = Draw(particleSize);
  sparkle.particle.startLifetime = sparkle.particle.lifetime = Draw(particleLifetime);
  // The full size stays in sparkle.size; Update derives the visible one from the curve before the
  // particle is first shown.
  sparkle.particle.size = 0;
  sparkle.particle.rotation = Random::Float(-180, 180);
  return sparkle;
}

bool MivoSkinnedMeshEffect::IsAnyAlive() const {
  return std::ranges::any_of(sparkles_, [](const Sparkle& sparkle) { return sparkle.particle.lifetime > 0; });
}

bool MivoSkinnedMeshEffect::Update(const MeshData& pose, float delta) {
  std::vector<Particle> shown;
  for (auto& [particle, size, corner] : sparkles_) {
    if (particle.lifetime <= 0) continue;
    // The share of life that has passed: with 0.5 left of 2 seconds the curve is read at 0.75.
    // Sparkles without life were skipped above, so the divisor is above zero.
    const float share = particleSizeCurveOverLifetime.At((particle.startLifetime - particle.lifetime) /
                                                         particle.startLifetime);
    particle.size = share * size;
    particle.colour.a = share;
    // A little above the surface, which would cut it in half.
    if (corner < pose.positions.size())
      particle.position = pose.positions[corner] + pose.normals[corner] * (size * 0.5f);
    shown.push_back(particle);
    // Aged after the copy was taken, so a sparkle is still shown in the frame that uses up its
    // life.
    particle.lifetime -= delta;
  }
  // Noted before the list is moved away, after which its contents can no longer be relied on.
  const bool isAnyShown = !shown.empty();
  if (const Ref<Particles> particles = Host().Get<Particles>()) particles->SetList(std::move(shown));
  return isAnyShown;
}

void MivoSkinnedMeshEffect::Members(MemberList& list) {
  GameView::Members(list);
  list("isLooped", isLooped);
  list("loopInterval", loopInterval);
  list("emitDuration", emitDuration);
  list("emitInterval", emitInterval);
  list("emitCountRatio", emitCountRatio);
  list("maxEmitCount", maxEmitCount);
  list("particleLifetime", particleLifetime);
  list("particleSize", particleSize);
  list("particleSizeCurveOverLifetime", particleSizeCurveOverLifetime.points);
}

}  // namespace Tamsel
