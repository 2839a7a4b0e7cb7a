#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Number.h"
#include "engine/injection/Inject.h"
#include "foundation/QvPlayerPrefs.h"

namespace Orvane {

// Who plays here, as the game server knows it. "0" until there was a login.
class PlayerInfoService : public Injectable {
 public:
  std::string PlayerId() const { return QvPlayerPrefs::GetValue("playerId", "0"); }
  std::int64_t NumericalPlayerId() const { return ParseInt64(PlayerId()).value_or(0); }
};

}  // namespace Orvane
