#include "engine/core/Workers.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <system_error>
#include <thread>
#include <vector>

namespace engine {
namespace {

class Team {
 public:
  Team() {
    constexpr unsigned kMost = 8;
    const unsigned count = std::min(std::thread::hardware_concurrency(), kMost);
    try {
      for (unsigned i = 1; i < count; ++i) threads_.emplace_back([this] { Serve(); });
    } catch (const std::system_error&) {
      // The system gives no more threads: those that are there do it all, if need be the caller alone.
    }
  }
  ~Team() {
    {
      const std::lock_guard lock(mutex_);
      isOver_ = true;
    }
    hasWork_.notify_all();
    for (std::thread& thread : threads_) thread.join();
  }
  Team(const Team&) = delete;
  Team& operator=(const Team&) = delete;

  void Share(int parts, const std::function<void(int)>& work) {
    std::unique_lock lock(mutex_);
    work_ = &work;
    next_ = 0;
    parts_ = unfinished_ = parts;
    hasWork_.notify_all();
    TakeParts(lock);
    isDone_.wait(lock, [this] { return unfinished_ == 0; });
  }

 private:
  void TakeParts(std::unique_lock<std::mutex>& lock) {
    while (next_ < parts_) {
      const int part = next_++;
      lock.unlock();
      (*work_)(part);
      lock.lock();
      if (--unfinished_ == 0) isDone_.notify_all();
    }
  }

  void Serve() {
    std::unique_lock lock(mutex_);
    while (true) {
      hasWork_.wait(lock, [this] { return isOver_ || next_ < parts_; });
      if (isOver_) return;
      TakeParts(lock);
    }
  }

  std::mutex mutex_;
  std::condition_variable hasWork_, isDone_;
  const std::function<void(int)>* work_ = nullptr;
  int next_ = 0, parts_ = 0, unfinished_ = 0;
  bool isOver_ = false;
  std::vector<std::thread> threads_;
};

}  // namespace

void Workers::Share(int parts, const std::function<void(int)>& work) {
  static Team team;
  team.Share(parts, work);
}

}  // namespace engine
