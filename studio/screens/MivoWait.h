// Routines that wait for something and then do one thing. Run them on a component of your own: they end with
// it. An empty action is none.
#pragma once

#include <functional>

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoWait {
 public:
  // In game time, which stands still while the game is paused.
  static Routine WaitForTime(float time, Callback<> action);
  static Routine WaitForRealTime(float time, Callback<> action);
  // Until so many frames have ended.
  static Routine WaitForFrame(int frameCount, Callback<> action);
  // For as long as the function is true.
  static Routine WaitForFunc(std::function<bool()> waitFunc, Callback<> action);
  static Routine WaitForYield(Routine enumerator, Callback<> action);
  static Routine WaitForYield(Wait yieldInst, Callback<> action);
};

}  // namespace Tamsel
