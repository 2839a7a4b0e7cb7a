#pragma once

#include <string>
#include <vector>

#include "engine/core/Members.h"
#include "foundation/Foundation.h"

namespace Orvane {

// One upload to the game server: what has changed on this device. All records are JSON texts.
struct SyncUpdates {
  TextMap<std::string> playerData;                  // by the state's name
  TextMap<std::vector<std::string>> listStateData;  // the changed rows, by the shared state's table

  void Members(MemberList& list) {
    list("playerData", playerData);
    list("listStateData", listStateData);
  }
};

}  // namespace Orvane
