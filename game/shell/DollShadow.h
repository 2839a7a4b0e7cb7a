// The shadow on the floor below a doll. It stays under the feet, and grows smaller and paler while the doll
// is in the air.
#pragma once

#include "engine/scene/Component.h"
#include "engine/view/Renderer.h"
#include "game/shell/Shell.h"

class DollShadow : public Component {
 public:
  void OnStarted() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> doll_;
  Ref<Transform> left_, right_;  // the balls of its feet
  Ref<WorldSprite> picture_;
  float opacity_ = 1;
  Vector3 size_{1};
};
