// The way to the game server and back: requests that wait for their turn and are tried again, the check for a
// connection, pictures from the net, and the player's country. Without a server nothing is sent.
//
// It promises that every request gets one answer, on the main thread, if only that there is no connection;
// and that names and tokens leave the device encrypted. Its callers put whatever comes from others into an
// address through ServerRequest.h, and log it through ForLog alone.
#pragma once

namespace engine {
class Binder;
}

namespace Orvane {

// Binds what the folder offers to all contexts.
void BindNetwork(engine::Binder& binder);

}  // namespace Orvane
