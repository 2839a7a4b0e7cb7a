// A finger on a face that is made up, and the wish to wipe a category off again.
#pragma once

#include "characters/MivoMakeupCategory.h"
#include "engine/core/Math.h"
#include "engine/injection/Signal.h"

namespace Tamsel {

// Where the finger is on the screen; sent each frame of a stroke.
struct MivoMakeupPaintSignal : Signal<Vector2, MivoMakeupCategory> {};
struct MivoMakeupPaintEndSignal : Signal<MivoMakeupCategory> {};
struct MakeupClearSignal : Signal<MivoMakeupCategory> {};

}  // namespace Tamsel
