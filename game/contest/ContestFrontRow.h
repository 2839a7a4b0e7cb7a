// The audience's first row: it stays along the lower edge of the picture wherever the camera goes.
#pragma once

#include "engine/scene/Component.h"
#include "game/Game.h"

namespace Game {

class ContestFrontRow : public Component {
 public:
  void OnLateFrame() override;
};

}  // namespace Game
