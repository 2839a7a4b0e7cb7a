// What the publishing side's hub tells the game, and wants to hear from it. Where there is no such side it is
// not bound.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Event.h"
#include "foundation/Foundation.h"

namespace Orvane {

class IHalvoEventSystem {
 public:
  // The attribute of a caller that has to do with music.
  static constexpr std::int64_t kPlaysMusic = 2;

  virtual ~IHalvoEventSystem() = default;
  // Raised when the publishing side has started, and after each return to the game.
  virtual Event<>& onHalvoReady() = 0;
  // Whether this caller wants the game's own music to be paused.
  virtual void PauseGameMusicEventNotification(std::int64_t attributes, bool pause,
                                               const std::string& caller) = 0;
};

}  // namespace Orvane
