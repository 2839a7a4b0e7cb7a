#include "engine/core/Background.h"

#include <utility>

#include "engine/core/Guard.h"

namespace engine {
namespace {

std::atomic<int> running = 0;

}  // namespace

Background::Background(std::function<void()> work) {
  ++running;
  work_ = std::async(std::launch::async, [this, work = std::move(work)] {
    Guard(nullptr, work);
    isDone_ = true;
    --running;
  });
}

int Background::Running() {
  return running;
}

}  // namespace engine
