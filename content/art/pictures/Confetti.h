// The house pattern: six small pieces that fly about, lie on walls and fill portraits.
#pragma once

#include <string_view>

#include "content/art/pictures/Shape.h"

namespace art {

enum class Confetti { Dot, Ring, Triangle, Star, Stroke, Wave };
inline constexpr std::string_view kConfettiNames[] = {"dot", "ring", "triangle", "star", "stroke", "wave"};

// About 20 wide, round (0, 0).
Shape ConfettiShape(Confetti kind);

}  // namespace art
