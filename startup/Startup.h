// From the scene "Startup" to the main controller:
//
//   GameInitializer       makes the application (kernel/GameApplication.h), which starts its modules
//   GameDbInitializer     opens the player's database
//   InjectionRoot         builds both contexts (Contexts.h), which bind what the game is made of
//   LoadBindingsCommand   is the first command (StartCommands.h); SetupHalvoCommand and InitCommand follow
//   StartCommand          makes the main controller
//
// A step that cannot do its part reports to StartFailure: the player reads why, and the program ends. This
// folder knows all others of the framework, and none of them knows it.
#pragma once

namespace Orvane {

// Makes the folder's components known to scenes and templates. Once, at the program's start, after
// RegisterKernelTypes.
void RegisterStartupTypes();

}  // namespace Orvane
