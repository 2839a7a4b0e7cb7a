// Asks whoever keeps the dress configuration to read it. Answered before the dispatch returns.
#pragma once

#include <string>

#include "engine/injection/Signal.h"
#include "studio/Studio.h"

namespace Tamsel {

// The configuration's path; empty for the game's own.
struct MivoAssetLoadConfigHolderSignal : Signal<std::string> {};
// Whether it is there.
struct MivoAssetLoadConfigHolderFinishSignal : Signal<bool> {};

}  // namespace Tamsel
