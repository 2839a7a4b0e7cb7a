// What fingers do on the scene. These come only while the scene may be touched: no popup is open, and touches
// are not locked.
#pragma once

#include "engine/injection/Signal.h"
#include "engine/ui/Gestures.h"
#include "studio/Studio.h"

namespace Tamsel {

struct TapGestureSignal : Signal<FingerGesture> {};
struct DragGestureSignal : Signal<DragGesture> {};
struct TwoFingerDragGestureSignal : Signal<DragGesture> {};
struct PinchGestureSignal : Signal<PinchGesture> {};
struct SwipeGestureSignal : Signal<SwipeGesture> {};
struct TwistGestureSignal : Signal<TwistGesture> {};
struct DownEventSignal : Signal<FingerGesture> {};
struct UpEventSignal : Signal<FingerGesture> {};

// Switches all of them on or off.
struct EnableFingerGestureSignal : Signal<bool> {};

}  // namespace Tamsel
