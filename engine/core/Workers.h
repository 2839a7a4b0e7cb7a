// One task that all processors do together, while the caller waits: what takes a few milliseconds alone, and
// comes with every frame. Work that goes on beside the game is a Background.
#pragma once

#include <functional>

namespace engine {

class Workers {
 public:
  // Runs the work once for each number below that, in any order. It must not throw.
  static void Share(int parts, const std::function<void(int part)>& work);
};

}  // namespace engine
