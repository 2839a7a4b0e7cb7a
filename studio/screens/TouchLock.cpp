#include "studio/screens/TouchLock.h"

#include "studio/screens/MivoMainController.h"

namespace Tamsel {

TouchLock::TouchLock() : controller_(MivoMainController::Instance()) {
  if (controller_) controller_->AddTouchLock(1);
}

TouchLock::~TouchLock() {
  if (controller_) controller_->AddTouchLock(-1);
}

}  // namespace Tamsel
