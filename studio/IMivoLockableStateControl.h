#pragma once

#include <string>

#include "studio/Studio.h"

namespace Tamsel {

// What can be unlocked by watching a video.
class IMivoLockableStateControl {
 public:
  virtual ~IMivoLockableStateControl() = default;
  // Names the reward.
  virtual std::string GetRVKey() const = 0;
  // The video was watched to its end.
  virtual void OnRvReleased() = 0;
};

}  // namespace Tamsel
