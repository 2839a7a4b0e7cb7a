// Where the two crews stand while they face each other.
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/Game.h"

namespace Game {

class PlayerPositionControl : public Component {
 public:
  Ref<Transform> GroupLeft, GroupRight;  // the player's, and the opponent's

  void Members(MemberList& list) override;
};

}  // namespace Game
