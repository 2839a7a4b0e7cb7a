// The way to the game server and back: requests that wait for their turn and are tried again, the check for a
// connection, pictures from the net, and the player's country. Without a server nothing is sent.
#pragma once

namespace engine {
class Binder;
}

namespace Orvane {

// Binds what the folder offers to all contexts.
void BindNetwork(engine::Binder& binder);

}  // namespace Orvane
