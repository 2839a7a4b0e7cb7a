// What popups tell, and what they listen to. A text is the popup's key.
#pragma once

#include <string>

#include "engine/injection/Signal.h"
#include "studio/Studio.h"

namespace Tamsel {

struct MivoPopupShowSignal : Signal<std::string> {};
struct MivoPopupClosedSignal : Signal<std::string> {};
// Every open popup closes itself.
struct MivoRemovePopupSignal : Signal<> {};

}  // namespace Tamsel
