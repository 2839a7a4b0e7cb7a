// The game itself. All its classes live in one namespace, which sees the frameworks below it.
#pragma once

#include "foundation/Foundation.h"

namespace Orvane {}
namespace Tamsel {}

namespace Game {

using namespace Orvane;
using namespace Tamsel;

}  // namespace Game
