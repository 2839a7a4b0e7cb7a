#include "game/contest/PlayerPositionControl.h"

#include "engine/core/Members.h"

namespace Game {

void PlayerPositionControl::Members(MemberList& list) {
  Component::Members(list);
  list("groupLeft", GroupLeft);
  list("groupRight", GroupRight);
}

}  // namespace Game
