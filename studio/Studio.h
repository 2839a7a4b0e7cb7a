// The studio framework: the frame in which every screen of the game stands. One main controller lives for the
// whole run and holds the modules; scenes and popups derive from its bases, buttons report to them, and
// sounds, texts and pictures come from its facades.
//
// Scenes change through MivoMainController::EnterScene only. Whoever must keep the player's fingers off for a
// while holds a TouchLock.
#pragma once

#include "foundation/Foundation.h"

namespace engine {
class Context;
}

namespace Orvane {}

namespace Tamsel {

using namespace Orvane;

// Makes the folder's components known to scenes and templates. Once, at the program's start, after
// RegisterKernelTypes.
void RegisterStudioTypes();

// Binds in the game's context what must be there before its first view is.
void BindStudio(engine::Context& context);

// The parts of RegisterStudioTypes: buttons, lists, gestures; texts, resources, device.
void RegisterStudioWidgetTypes();
void RegisterStudioValueTypes();

}  // namespace Tamsel
