// What the player does between battles, each activity in a folder of its own.
#pragma once

namespace Game {

// Makes the components of all activities known to scenes and templates.
void RegisterActivityTypes();

}  // namespace Game
