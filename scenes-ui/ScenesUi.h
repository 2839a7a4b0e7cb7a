// Scenes and assets, popups, dialogs and the back key: the services through which the game shows itself. Each
// stands behind a contract, and has a stand-in for an application that brings none.
#pragma once

namespace Orvane {

// Makes the folder's components known to scenes and templates. Once, at the program's start, after
// RegisterKernelTypes.
void RegisterScenesUiTypes();

}  // namespace Orvane
