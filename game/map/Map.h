// The map: where every activity begins and ends. From here the player sees tasks, opponents, rankings,
// trophies and the videos of past battles.
#pragma once

namespace Game {

// Makes the folder's components known to scenes and templates.
void RegisterMapTypes();

}  // namespace Game
