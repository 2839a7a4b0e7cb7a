#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/Game.h"

namespace Game {

// What is shown elsewhere for a while, as above a mask, goes where its old place goes when the screen changes
// its size.
class LiftedOut : public Component {
 public:
  // Gives the object another parent; a second time, its old one.
  static void Lift(SceneObject& object, const Ref<SceneObject>& parent);
  // The parent at its own place.
  static Ref<SceneObject> Home(const SceneObject& object);

  void OnResized() override;

 private:
  Ref<Transform> home_;
  Vector3 place_{0};
};

}  // namespace Game
