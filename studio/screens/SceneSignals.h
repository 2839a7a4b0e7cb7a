// What a change of scenes tells, in this order.
#pragma once

#include "engine/injection/Signal.h"
#include "studio/screens/MivoSceneID.h"
#include "studio/Studio.h"

namespace Tamsel {

// The scene that will come. The old one is still there.
struct MivoSceneLoadingStartSignal : Signal<MivoSceneID> {};
// From a scene whose record says "waitInit": true once it is set up and may be shown.
struct MivoSceneInitFinishSignal : Signal<bool> {};
// The new scene is on the screen, and touches count.
struct MivoSceneLoadingFinishSignal : Signal<> {};

}  // namespace Tamsel
