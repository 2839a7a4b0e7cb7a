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

  void Share(int parts, const Workers::Step& fetch, const Workers::Step& work,
             const Workers::Step& takeAway) {
    std::unique_lock lock(mutex_);
    work_ = &work;
    next_ = ready_ = 0;
    isDone_.assign(static_cast<std::size_t>(parts), false);
    const auto alone = [&lock](const Workers::Step& step, int part) {
      lock.unlock();
      step(part);
      lock.lock();
    };
    for (int part = 0; part < parts; ++part) {
      alone(fetch, part);
      ++ready_;
      hasWork_.notify_one();
    }
    for (int part = 0; part < parts; ++part) {
      while (!isDone_[static_cast<std::size_t>(part)]) {
        if (next_ < ready_) {
          TakePart(lock);
        } else {
          hasDone_.wait(lock);
        }
      }
      alone(takeAway, part);
    }
  }

 private:
  void TakePart(std::unique_lock<std::mutex>& lock) {
    const int part = next_++;
    lock.unlock();
    (*work_)(part);
    lock.lock();
    isDone_[static_cast<std::size_t>(part)] = true;
    hasDone_.notify_one();
  }

  void Serve() {
    std::unique_lock lock(mutex_);
    while (true) {
      hasWork_.wait(lock, [this] { return isOver_ || next_ < ready_; });
      if (isOver_) return;
      TakePart(lock);
    }
  }

  std::mutex mutex_;
  std::condition_variable hasWork_, hasDone_;
  const Workers::Step* work_ = nullptr;
  int next_ = 0, ready_ = 0;
  std::vector<bool> isDone_;
  bool isOver_ = false;
  std::vector<std::thread> threads_;
};

}  // namespace

void Workers::Share(int parts, const Step& fetch, const Step& work, const Step& takeAway) {
  static Team team;
  team.Share(parts, fetch, work, takeAway);
}

}  // namespace engine
