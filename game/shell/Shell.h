// The game's shell: its first scenes, and what leads from one activity to the next.
#pragma once

namespace engine {}
using namespace engine;

void RegisterShellTypes();
