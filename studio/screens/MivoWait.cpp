#include "studio/screens/MivoWait.h"

#include "engine/scene/Time.h"

namespace Tamsel {

Routine MivoWait::WaitForTime(float time, Callback<> action) {
  co_await Seconds(time);
  action();
}

Routine MivoWait::WaitForRealTime(float time, Callback<> action) {
  const double start = Time::Real();
  while (!Time::Reached(Time::Real(), start + time)) co_await NextFrame();
  action();
}

Routine MivoWait::WaitForFrame(int frameCount, Callback<> action) {
  while (frameCount-- > 0) co_await EndOfFrame();
  action();
}

Routine MivoWait::WaitForFunc(std::function<bool()> waitFunc, Callback<> action) {
  while (waitFunc()) co_await EndOfFrame();
  action();
}

Routine MivoWait::WaitForYield(Routine enumerator, Callback<> action) {
  co_await std::move(enumerator);
  action();
}

Routine MivoWait::WaitForYield(Wait yieldInst, Callback<> action) {
  co_await yieldInst;
  action();
}

}  // namespace Tamsel
