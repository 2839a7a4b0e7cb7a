// From the first scene to the main controller: the application is made, the database opens, both injection
// contexts bind what the game is made of, and the start commands run (StartCommands.h).
//
// It knows all folders of the framework. None of them knows it.
#pragma once

namespace Orvane {

// Makes the folder's components known to scenes and templates. Once, at the program's start, after
// RegisterKernelTypes.
void RegisterStartupTypes();

}  // namespace Orvane
