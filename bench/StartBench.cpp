// What the game does while the player waits for it, from its first scene to the cover page.
#include "bench/Game.h"

namespace {

const Figure start("start", 1, [](benchmark::State& state) {
  for (auto _ : state) {
    if (!StartGame()) state.SkipWithError("the game does not start");
  }
});

}  // namespace
