// What every button has in common: shadow, white rim, lip, face and glint.
#pragma once

#include "content/art/pictures/Palette.h"

namespace art {

inline constexpr int kButtonMargin = 6;  // for the shadow

struct ButtonBody {
  int width, height;
  bool isRound;
};

// Gives the middle of the button's face, where its icon belongs.
Point DrawBody(Canvas& canvas, const ButtonBody& body, const Paint& paint, bool isPressed);

}  // namespace art
