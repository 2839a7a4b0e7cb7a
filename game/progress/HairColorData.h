// Colours for hair. A character's hair is painted anew from its own texture, pixel by pixel, so that strands
// and lights stay.
#pragma once

#include "characters/MivoRoleEntity.h"
#include "game/Game.h"

namespace Game {

// How a colour comes from the hair's own one.
struct HairPaintingData {
  // Below (saturation) or above (light) the threshold a value becomes offset + factor * value.
  struct Fix {
    float threshold, factor, offset;
  };

  float hue;  // degrees
  // These leave all but the hue as it was.
  Fix saturationFix = {0, 1, 0.1f};
  Fix lightFix = {2, 0.5f, 3};
};

class HairColorData {
 public:
  // From 1, the hair's own colours, to 21. None for any other number.
  static const HairPaintingData* GetPaintData(int colourNumber);
  // From 0, the hair's own colours, to 20. Without hair nothing happens.
  static void SetHairMaterial(const MivoRoleEntity& role, int index);
};

}  // namespace Game
