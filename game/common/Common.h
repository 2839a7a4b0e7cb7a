// What all of the game's scenes use: their common base (GameGenericSceneBase.h), the task panel, rewards, popups,
// portraits, and small components that scenes and templates place on their objects. Nothing here knows one scene.
#pragma once

namespace Game {

// Makes the folder's components known to scenes and templates.
void RegisterCommonTypes();

}  // namespace Game
