// One task that all processors do together, while the caller waits: what takes a few milliseconds alone, and
// comes with every frame. Work that goes on beside the game is a Background.
#pragma once

#include <functional>

namespace engine {

class Workers {
 public:
  using Step = std::function<void(int part)>;

  // Runs the work once for each number below that, in any order. What only the caller can reach, it fetches
  // for each part before, and takes away after it: one after the other, while others are worked on. Nothing
  // of it may throw.
  static void Share(int parts, const Step& fetch, const Step& work, const Step& takeAway);
};

}  // namespace engine
