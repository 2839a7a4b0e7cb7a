// What only developers see: a panel over the running game with its log, switches and tests, a log for scenes
// that load, and the frame rate.
//
// The panel is the template "Debug/DebugCanvas". The start-up makes it in debug builds and on the development
// server, never in a build for players. In the game it is the small plate with the frame rate.
#pragma once

#include "engine/injection/Context.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Makes the folder's components known to scenes and templates. Once, at the program's start.
void RegisterDeveloperTypes();

// Binds in the main context what the panel asks for.
void BindDeveloper(Context& context);

}  // namespace Orvane
