#include "studio/screens/TouchLock.h"

#include "studio/screens/MivoMainController.h"

namespace Tamsel {

TouchLock::TouchLock() : controller_(MivoMainController::Instance()) {
  if (controller_) controller_->AddTouchLock(1);
}

TouchLock::~TouchLock() {
  if (controller_) controller_->AddTouchLock(-1);
}

Routine LetFingerRest() {
  constexpr float kDoubleTap = 0.4f;
  const TouchLock lock;
  co_await RealSeconds(kDoubleTap);
}

}  // namespace Tamsel
