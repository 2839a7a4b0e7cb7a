// What the publishing side's hub wants to hear from the game. Where there is no such side it is not bound.
#pragma once

#include <cstdint>
#include <string>

#include "foundation/Foundation.h"

namespace Orvane {

class IHalvoEventSystem {
 public:
  // The attribute of a caller that has to do with music.
  static constexpr std::int64_t kPlaysMusic = 2;

  virtual ~IHalvoEventSystem() = default;
  // Whether this caller wants the game's own music to be paused.
  virtual void PauseGameMusicEventNotification(std::int64_t attributes, bool pause,
                                               const std::string& caller) = 0;
};

}  // namespace Orvane
