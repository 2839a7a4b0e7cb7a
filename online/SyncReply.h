#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Foundation.h"

namespace Orvane {

// What the game server sends for the local database, taken apart but not yet believed: the database knows
// which tables may be written. Values of the wrong kind are left out, with a warning.
struct SyncReply {
  struct Row {
    std::string table;  // empty for the player's states
    std::string id;
    std::string data;  // JSON
  };

  // None when the text is no JSON object. May run on any thread.
  static std::optional<SyncReply> Read(std::string_view text);

  std::optional<std::string> playerId;  // only digits
  std::optional<std::string> token;
  std::optional<std::string> lastStateUpdate, lastConfigUpdate, lastSharedStateUpdate, createdDate,
      serverTime;
  std::optional<int> maxProgress;
  std::vector<Row> configs, shared, states;  // in the reply's order
  bool runFullSync = false;
};

// The text or number under "id"; none without one, and when the text is damaged.
std::optional<std::string> ReadId(std::string_view object);

}  // namespace Orvane
