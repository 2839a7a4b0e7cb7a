// How the game begins: the boot, the cover page, the intro, and the list of all scenes and data
// (GameStartModule.h).
#pragma once

namespace Game {

// Makes the folder's components known to scenes and templates, and the game the one that the studio starts.
void RegisterOpeningTypes();

}  // namespace Game
