#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace Game {

// Lets the pieces of a popup come one after the other: each grows past its size and settles, and sounds a
// little higher than the one before. Without a list, these are the object's children.
class Parade : public Component {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Routine March();

  std::vector<Ref<SceneObject>> pieces_;
  float delay_ = 0.25f;  // seconds, also while the game is paused
};

}  // namespace Game
