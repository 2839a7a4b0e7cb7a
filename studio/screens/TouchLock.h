// Keeps the player's fingers off the whole screen for as long as it exists:
//
//   Routine DragButton::MoveBack() {
//     const TouchLock lock;
//     co_await Seconds(0.3f);
//   }
//
// A routine that is stopped, and a component that is destroyed, let go of theirs by themselves. Several may
// exist at a time; touches count again once the last is gone. Who keeps one as a member drops it when the
// component is switched off.
#pragma once

#include "engine/core/Object.h"
#include "engine/scene/Routine.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoMainController;

class TouchLock {
 public:
  TouchLock();
  ~TouchLock();
  TouchLock(const TouchLock&) = delete;
  TouchLock& operator=(const TouchLock&) = delete;

 private:
  Ref<MivoMainController> controller_;
};

}  // namespace Tamsel
