// Sparkles all over a character. Each stays on its spot of the skin or cloth while the character moves.
#pragma once

#include <memory>
#include <vector>

#include "engine/view/Curve.h"
#include "engine/view/Particles.h"
#include "engine/view/Renderer.h"
#include "scenes-ui/GameView.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoSkinnedMeshEffect : public GameView {
 public:
  // From the template "Mivo_SkinnedMesh_Effect"; none without it. It goes by itself when its last sparkle has
  // gone out.
  static Ref<MivoSkinnedMeshEffect> Create(SkinRenderer& renderer);

  void SetSkinnedMeshRenderer(const Ref<SkinRenderer>& renderer) { renderer_ = renderer; }

  // The template sets these. Vectors are the ends of a range to draw from.
  bool isLooped = false;                  // pauses and begins anew instead of going
  Vector2 loopInterval{7, 14};            // seconds
  Vector2 emitDuration{2, 3};             // seconds in which new ones come
  Vector2 emitInterval{0, 1};             // seconds between them
  Vector2 emitCountRatio{0.01f, 0.025f};  // how many come at once, as a share of the mesh's corners
  int maxEmitCount = 100;
  Vector2 particleLifetime{2, 5};
  Vector2 particleSize{0.1f, 0.6f};
  Curve particleSizeCurveOverLifetime;

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  struct Sparkle {
    Particle particle;
    float size = 0;
    std::size_t corner = 0;
  };

  void Emit(int corners);
  Sparkle NewSparkle(int corners) const;
  // Moves them to where the corners are now. True while one is left.
  bool Update(const MeshData& pose, float delta);
  bool IsAnyAlive() const;

  Ref<SkinRenderer> renderer_;
  std::vector<Sparkle> sparkles_;
  float pauseLeft_ = 0, burstLeft_ = 0, untilNext_ = 0;
};

}  // namespace Tamsel
