#include "engine/motion/Animated.h"

#include <vector>

#include "engine/core/Guard.h"

namespace engine {
namespace {

std::vector<Animated*> all;  // with holes where components left
bool hasHoles = false;

}  // namespace

void Animated::Enlist() {
  // What goes at the end of this frame may still be asked to play, but would never leave the list.
  if (place_ >= 0 || !TakesEvents()) return;
  place_ = static_cast<int>(all.size());
  all.push_back(this);
}

void Animated::OnActivated() {
  Enlist();
}

void Animated::OnDeactivated() {
  if (place_ < 0) return;
  all[static_cast<std::size_t>(place_)] = nullptr;
  place_ = -1;
  hasHoles = true;
}

void Animated::AnimateAll() {
  if (hasHoles) {
    std::erase(all, nullptr);
    for (std::size_t i = 0; i < all.size(); ++i) all[i]->place_ = static_cast<int>(i);
    hasHoles = false;
  }
  // A clip's end may call anything.
  for (std::size_t i = 0; i < all.size(); ++i) {
    if (Animated* animated = all[i]) Guard(animated, [&] { animated->Animate(); });
  }
}

}  // namespace engine
