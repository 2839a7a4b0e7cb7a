// Lets a part of the stage appear and vanish: it dissolves, and sparks run along it.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/view/Material.h"
#include "game/Game.h"

namespace Game {

class ShowModelFadeView : public Component {
 public:
  void Open();
  void Close();
  // Only the sparks.
  void PlayParticle();

  void OnCreated() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  void Fade(float from, float to, bool isReverted, Callback<> then);

  Ref<SceneObject> effectObj_;
  Vector3 initParticlePos_{0}, targetParticlePos_{0};  // of the sparks, in the object's space
  bool isForwardDirection_ = true;
  float maxFloat_ = 1;
  std::vector<Ref<SceneObject>> needHideAhead_, needShowLater_;
  Ref<SceneObject> unMoveEffect_;
  std::vector<std::shared_ptr<Material>> mats_;
};

}  // namespace Game
