#pragma once

#include <string>

#include "foundation/Foundation.h"
#include "online/SyncReply.h"

namespace Orvane {

class IGameDB;
struct SyncUpdates;

// The copies that the server has, as far as this phone knows them. It sends them back at a login, and they
// must not take the place of what the player has done since. Kept with the player's settings, since the
// program may end in between.
class SentRows {
 public:
  // Before an upload. What was sent before may still be what the server has, until an answer says that it has
  // got this.
  static void Remember(const SyncUpdates& updates);
  static void NoteArrival();
  // Whether the server's row must not take the place of ours, which has changed: it is a copy that we know,
  // in whatever order and form its values are written, or less is new in it. Whoever only has a look at the
  // game on another phone changes little there, and must not wipe out what was played here.
  static bool IsBehind(const SyncReply::Row& theirs, const std::string& ours);

  // The answers to uploads move the times of the sync on, past what other phones have done meanwhile. A
  // download asks for all since the last one, and a new database for everything.
  static void BeginDownload(IGameDB& gameDB);
  static void EndDownload(const SyncReply& reply);
  // At a start. What is begun in a new database did not come out of those copies, and is not newer.
  static void ForgetLostRows(IGameDB& gameDB);
  // For a player whom the server does not know any more.
  static void Forget();
  // The copies of the former player wait for its return. The caller saves the settings.
  static void SwitchPlayer(const std::string& formerId, const std::string& nextId);
};

}  // namespace Orvane
