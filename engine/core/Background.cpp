#include "engine/core/Background.h"

#include <atomic>
#include <chrono>
#include <utility>

#include "engine/core/Guard.h"

namespace engine {
namespace {

std::atomic<int> running = 0;

}  // namespace

Background::Background(std::function<void()> work) {
  ++running;
  work_ = std::async(std::launch::async, [work = std::move(work)] {
    Guard(nullptr, work);
    --running;
  });
}

bool Background::Done() const {
  return work_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

int Background::Running() {
  return running;
}

}  // namespace engine
