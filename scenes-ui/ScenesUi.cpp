#include "scenes-ui/ScenesUi.h"

namespace Orvane {

// None of the stand-ins is a component.
void RegisterScenesUiTypes() {}

}  // namespace Orvane
