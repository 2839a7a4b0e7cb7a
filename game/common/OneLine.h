#pragma once

#include <string>

#include "game/Game.h"

namespace engine {
class Label;
}

namespace Game {

// Shows a text in one line: when it is too long for its place, it gets smaller.
void WriteInOneLine(Label& label, const std::string& text, float fontSize);

}  // namespace Game
