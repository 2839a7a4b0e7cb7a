// What the program is made of. Folders never name those that stand further down: what they must start or bind
// there is handed to them here.
//
// How it starts, one after another:
//
//   main.cpp            opens the screen and loads the first scene, "Boot"
//   GameStartup         has the phone fetch what is missing, and loads the scene "Startup"
//   GameInitializer     makes the GameApplication and waits until it is ready
//   GameApplication     finds its services and starts its modules: the database first, then the InjectionRoot
//   InjectionRoot       makes the contexts, which bind what the game is made of and run the start commands
//   StartCommand        the last of them, makes the MivoMainController
//   GameStartModule     added by it, binds the game's records and rules, and knows all scenes
//   GameInitializer     opens the scene "CoverPage"
//   MivoMainController  changes scenes from now on (EnterScene)
#pragma once

// Makes all types known that scenes, templates and servers may name, and hangs every folder's work into the
// frame. Once, at the start.
void RegisterAllTypes();
