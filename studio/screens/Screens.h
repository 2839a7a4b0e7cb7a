// What every screen stands on: the main controller and what serves all scenes there, the bases of scenes,
// popups and buttons, and the way from one scene to the next.
//
// Scenes change through MivoMainController::EnterScene only. Whoever must keep the player's fingers off for a
// while holds a TouchLock.
#pragma once

namespace engine {
class Context;
}

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioScreenTypes();

// Binds in the game's context what must be there before its first view is.
void BindStudio(engine::Context& context);

}  // namespace Tamsel
