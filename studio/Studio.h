// The studio framework: the frame in which every screen of the game stands. One main controller lives for the
// whole run and holds the modules; scenes and popups derive from its bases, buttons report to them, and
// sounds, texts and pictures come from its facades.
#pragma once

#include "foundation/Foundation.h"

namespace Orvane {}

namespace Tamsel {

using namespace Orvane;

}  // namespace Tamsel
