#pragma once

#include "engine/scene/Component.h"
#include "game/Game.h"

namespace Game {

// Lets each child of its object sway in its own time, as confetti in the air does.
class Sway : public Component {
 public:
  void OnStarted() override;
};

}  // namespace Game
