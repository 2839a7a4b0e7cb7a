#include "engine/core/Background.h"

#include <malloc.h>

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

void Background::ShareMemory() {
  constexpr int kParts = 2;
  ::mallopt(M_ARENA_MAX, kParts);
}

}  // namespace engine
