#pragma once

#include <string>

#include "studio/records/MivoLockableItem.h"

namespace Tamsel {

// What can be unlocked by watching a video.
class IMivoLockableStateControl {
 public:
  virtual ~IMivoLockableStateControl() = default;
  // Names the reward.
  virtual std::string GetRVKey() const = 0;
  // Knows that it is open, also when the control has gone by then. None for what nobody keeps.
  virtual Ref<IMivoLockStateModel> StateModel() const { return nullptr; }
  // The video was watched to its end.
  virtual void OnRvReleased() = 0;
};

}  // namespace Tamsel
