// Requests for the dress configuration and for clothes. Both are answered before the dispatch returns.
#pragma once

#include <string>

#include "characters/MivoDressHolders.h"
#include "engine/injection/Signal.h"

namespace Tamsel {

// The configuration's path; empty for the game's own.
struct MivoAssetLoadConfigHolderSignal : Signal<std::string> {};
// Whether it is there.
struct MivoAssetLoadConfigHolderFinishSignal : Signal<bool> {};

// The items, and an id that comes back with them.
struct MivoAssetRequestDressItemHolderSignal : Signal<ListOf<MivoDressItemHolder>, std::string> {};
struct MivoAssetRequestDressItemHolderFinishSignal : Signal<ListOf<MivoDressItemHolder>, std::string> {};

}  // namespace Tamsel
