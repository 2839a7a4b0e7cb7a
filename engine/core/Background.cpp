#include "engine/core/Background.h"

#include <atomic>
#include <chrono>
#include <utility>

namespace engine {
namespace {

std::atomic<int> running = 0;

struct Count {
  Count() { ++running; }
  ~Count() { --running; }
};

}  // namespace

Background::Background(std::function<void()> work)
    : work_(std::async(std::launch::async,
                       [work = std::move(work), count = std::make_shared<Count>()]() mutable {
                         const std::shared_ptr<Count> counted = std::move(count);
                         work();
                       })) {}

bool Background::Done() const {
  return !work_.valid() || work_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

int Background::Running() {
  return running;
}

}  // namespace engine
