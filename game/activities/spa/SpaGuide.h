// Marks on a face: one child for each place that a tool has to treat, in their order.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace Game {

class SpaGuide : public Component {
 public:
  // Shows all but those of the finished places.
  void InitState(const std::vector<int>& finished);
};

}  // namespace Game
