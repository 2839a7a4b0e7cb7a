#pragma once

#include <string>

#include "foundation/Foundation.h"

namespace Orvane {

class IGameDB;
struct SyncReply;
struct SyncUpdates;

// The copies that the server has, as far as this phone knows them. It sends them back at a login, and they
// must not take the place of what the player has done since. Kept with the player's settings, since the
// program may end in between.
class SentRows {
 public:
  // The time of the last download in a database that has not had any, and after a change of player.
  static constexpr char kNever[] = "2015-01-01T12:00:00Z";

  // Before an upload. What was sent before may still be what the server has, until an answer says that it has
  // got this.
  static void Remember(const SyncUpdates& updates);
  static void NoteArrival();
  // Whether the row was sent with these values, in whatever order and form they are written. "table" is empty
  // for states.
  static bool Hold(const std::string& table, const std::string& id, const std::string& text);

  // The answers to uploads move the times of the sync on, past what other phones have done meanwhile. A
  // download asks for all since the last one, and a new database for everything.
  static void BeginDownload(IGameDB& gameDB);
  static void EndDownload(const SyncReply& reply);
  // For another player.
  static void Forget();
};

}  // namespace Orvane
