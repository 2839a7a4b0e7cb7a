// Small helpers for values and components of other folders.
#pragma once

#include <any>
#include <string>
#include <utility>
#include <vector>

#include "engine/ui/Pointers.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Whole or real; neither a bool nor a character.
bool IsNumber(const std::any& value);

// Calls the function at each such event. What was there before stays.
inline void AddTriggertListener(const Ref<PointerHooks>& trigger, PointerKind type,
                                Callback<PointerEvent> callback) {
  trigger->Add(type, std::move(callback));
}

// ---- The clips that stand in for others: pairs of the first clip and its replacement or none

template <class Clip>
std::string GetDump(const std::vector<std::pair<Clip, Clip>>& overrides) {
  const auto name = [](const Clip& clip) { return clip ? std::string(clip->Name()) : "null"; };
  std::string dump;
  for (const auto& [base, replacement] : overrides) dump += name(base) + " => " + name(replacement) + "\n";
  return dump;
}

// Those that change something.
template <class Clip>
std::vector<std::pair<Clip, Clip>> GetActivePairs(const std::vector<std::pair<Clip, Clip>>& overrides) {
  std::vector<std::pair<Clip, Clip>> active;
  for (const auto& pair : overrides) {
    if (pair.second && pair.second != pair.first) active.push_back(pair);
  }
  return active;
}

}  // namespace Orvane
