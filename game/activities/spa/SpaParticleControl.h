// Steam, perfume and the like before the face. It stands on the scene's camera, and puts them where a point
// of the screen is. ParticleAutoDestory takes away what was made for one moment.
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Particles.h"
#include "game/Game.h"

namespace Game {

class SpaParticleControl : public Component {
 public:
  void ShowSteam(Vector2 screenPoint);
  void HideSteam();
  void ShowPerfume(Vector2 screenPoint);
  void HidePerfume();
  void ShowPimple(Vector2 screenPoint);

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void Place(Particles& particles, Vector2 screenPoint, float depth) const;

  Ref<Particles> pimple_, steam_, perfume_;
  Ref<Camera> camera_;
  bool inShowSteam_ = false;
};

class ParticleAutoDestory : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<Particles> effect_;  // those beside it, unless the template names others
};

}  // namespace Game
