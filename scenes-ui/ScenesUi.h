// Scenes and assets, popups, dialogs, sounds and the back key: the services through which the game shows
// itself. Each stands behind a contract, and has a stand-in for an application that brings none.
//
// A component that wants something injected derives from GameView. Popups and dialogs wait for their turn, so
// nobody may count on seeing one at once.
#pragma once

namespace engine {
class Binder;
}

namespace Orvane {

// Makes the folder's components known to scenes and templates. Once, at the program's start, after
// RegisterKernelTypes.
void RegisterScenesUiTypes();

// Binds what the folder offers to all contexts: sounds, routines, the object pool, the signals of popups.
void BindScenesUi(engine::Binder& binder);

}  // namespace Orvane
