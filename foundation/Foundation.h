// What the application framework stands on: the log, tasks and the queue that runs them, the JSON data tree,
// small containers, and helpers for sequences, texts, scene objects, colours and preferences.
//
// It promises that a fault in one task, posted action or listener never stops the others. All of it belongs
// to the main thread, except that any thread may add entries to a TaskQueue, and handlers to their events.
#pragma once

namespace engine {}

// Game code sees the engine's names without a prefix.
using namespace engine;

namespace Orvane {

// Makes the folder's components and assets known to scenes and templates. Once, at the program's start.
void RegisterFoundationTypes();

}  // namespace Orvane
