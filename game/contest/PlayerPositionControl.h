// Where the two crews stand while they face each other, and the place around them: the street by day, the
// subway by night.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/Game.h"

namespace Game {

class PlayerPositionControl : public Component {
 public:
  Ref<Transform> GroupLeft, GroupRight;  // the player's, and the opponent's

  // Puts the place below the first of the stage's roots. The positions come below "parent", and are hidden.
  static Ref<PlayerPositionControl> CreatePlace(bool isDay, const std::vector<Ref<Transform>>& stageRoots,
                                                const Ref<Transform>& parent);

  void Members(MemberList& list) override;
};

}  // namespace Game
