#pragma once

#include <atomic>
#include <functional>
#include <future>

namespace engine {

// Work that is done beside the game, on a thread of its own. It touches nothing that belongs to the main
// thread; poll or await it, then use what it has made. What it throws is logged. Whoever drops it earlier
// waits for its end.
class Background {
 public:
  explicit Background(std::function<void()> work);

  bool Done() const { return isDone_; }
  // How many are not done. Tests that simulate time wait for them.
  static int Running();
  // For the start of a program: such threads take their memory from the same few parts. Each part keeps up to
  // 64 MB of what was freed, and there would be dozens of them.
  static void ShareMemory();

 private:
  std::atomic<bool> isDone_ = false;
  std::future<void> work_;
};

}  // namespace engine
