// What the game keeps and what it is configured with: the local database with its records and models, the
// clock that the game server sets, and the framework's settings.
//
// It promises that a save that has returned is on the disk, and that the player's file is replaced only as a
// whole, with all states in it. Models are singletons of the injection container; they belong to the main
// thread.
#pragma once

namespace engine {
class Binder;
}

namespace Orvane {

// Makes the folder's assets known. Once, at the program's start, after RegisterKernelTypes.
void RegisterDataTypes();

// Binds the models and their signals for all contexts.
void BindData(engine::Binder& binder);

}  // namespace Orvane
