// Colours for hair. A character's hair is painted anew from its own texture, pixel by pixel, so that strands
// and lights stay.
#pragma once

#include "characters/MivoRoleEntity.h"
#include "game/Game.h"

namespace Game {

class HairColorData {
 public:
  // From 0, the hair's own colours, to 20. Without hair nothing happens.
  static void SetHairMaterial(const MivoRoleEntity& role, int index);
};

}  // namespace Game
