// The game server: the player's records on it, friends, teams and rewards. A game without a server, which is
// how this one ships, sends nothing and waits for nothing: everything stays on the device.
//
// All of the player's records are sent to it. One of them holds the age that a child has typed, others the
// names of its dancers: a server may be named only where the law and the parents allow that.
//
// Some things the server itself must see to, because the client cannot:
//
//   A login names a player and proves nothing, and logins of the phone's game service carry no token: who may
//   play as whom is the server's to find out.
//   No player ever gets another one's number, also after a loss of data: whoever comes back with it would
//   play on as the new one.
//   A login that it has never seen belongs to the player who asks only when that is its "FirstTimeConnect":
//   otherwise another child has signed in on the same phone, and gets a player of its own.
//   A request whose answer was lost is sent again. What adds up, such as a team's score, must be counted
//   once.
//   The "lastStateUpdate" of an answer is the time of that answer, not of the player's last change: one that
//   is older than what was said before is asked for again, for as long as that takes.
#pragma once

#include "engine/injection/Binder.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Makes the folder's components known to scenes and templates. Once, at the program's start.
void RegisterOnlineTypes();

// Binds what the folder offers to all contexts.
void BindOnline(Binder& binder);

}  // namespace Orvane
