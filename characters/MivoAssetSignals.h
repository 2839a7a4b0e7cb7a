// Requests for clothes, and for the dress configuration. Both are answered before the dispatch returns.
#pragma once

#include <string>

#include "characters/MivoDressHolders.h"
#include "engine/injection/Signal.h"
#include "studio/modules/AssetConfigSignals.h"

namespace Tamsel {

// The items, and an id that comes back with them.
struct MivoAssetRequestDressItemHolderSignal : Signal<ListOf<MivoDressItemHolder>, std::string> {};
struct MivoAssetRequestDressItemHolderFinishSignal : Signal<ListOf<MivoDressItemHolder>, std::string> {};

}  // namespace Tamsel
