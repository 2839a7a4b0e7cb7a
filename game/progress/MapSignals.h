// What happens between the map's views.
#pragma once

#include <string>

#include "engine/injection/Signal.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

// The player wants to go there.
struct GameMapSceneButtonSignal : Signal<MivoSceneID> {};
// The other character is to be played. Bound for the whole run; nobody reads the values.
struct SwitchCharacterSignal : Signal<std::string, std::string> {};
// The player has given the character this name.
struct ShapingNameChangeSignal : Signal<std::string> {};

}  // namespace Game
