// Searches in lists of what may be missing: of Refs, or of shared pointers. Lists from a server may have
// gaps, and a Ref's target may be gone: these pass them over.
#pragma once

#include <vector>

namespace Orvane {

// The first one for which the condition holds, itself, or none.
template <class Pointer, class Condition>
Pointer FirstWhere(const std::vector<Pointer>& list, Condition condition) {
  for (const auto& item : list) {
    if (item && condition(*item)) return item;
  }
  return nullptr;
}

template <class Pointer, class Condition>
std::vector<Pointer> AllWhere(const std::vector<Pointer>& list, Condition condition) {
  std::vector<Pointer> found;
  for (const auto& item : list) {
    if (item && condition(*item)) found.push_back(item);
  }
  return found;
}

}  // namespace Orvane
