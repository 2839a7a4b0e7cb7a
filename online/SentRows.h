#pragma once

#include <string>

#include "foundation/Foundation.h"

namespace Orvane {

struct SyncUpdates;

// What the last upload held. When its answer is lost the server has these rows all the same, and sends them
// back at the next login: an old copy of our own, which must not take the place of what the player has done
// since. Kept with the player's settings, since the program may end in between. All texts are in the form of
// StandardJson.
class SentRows {
 public:
  static void Remember(const SyncUpdates& updates);
  static void Forget();
  // "table" is empty for states.
  static bool Hold(const std::string& table, const std::string& id, const std::string& text);
};

}  // namespace Orvane
