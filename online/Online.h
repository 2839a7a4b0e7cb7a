// The game server: the player's records on it, friends, teams and rewards. All of it stands behind contracts:
// a game without a server runs with stand-ins, and everything stays on the device.
#pragma once

#include "engine/injection/Binder.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Binds what the folder offers to all contexts.
void BindOnline(Binder& binder);

}  // namespace Orvane
