#include "engine/injection/Signal.h"

#include <algorithm>

namespace engine {

void SignalBase::RemoveListenersOf(const Object& target) {
  const auto [first, last] = byKey_.equal_range(&target);
  for (auto at = first; at != last; ++at) at->second->isListening = false;
}

void SignalBase::RemoveAll() {
  for (const auto& entry : entries_) entry->isListening = false;
}

void SignalBase::Add(CallbackBase listener, bool isOnce) {
  if (!listener) return;
  if (Entry* entry = Find(listener)) {
    // Who asks to stay does not go after one call.
    if (!isOnce) entry->isOnce = false;
    return;
  }
  if (entries_.size() == entries_.capacity()) ForgetGone();
  auto entry = std::make_shared<Entry>(std::move(listener), isOnce);
  byKey_.emplace(entry->listener.Key(), entry.get());
  entries_.push_back(std::move(entry));
}

void SignalBase::Remove(const CallbackBase& listener) {
  if (Entry* entry = Find(listener)) entry->isListening = false;
}

void SignalBase::Tell(void (*call)(const CallbackBase& listener, void* values), void* values) {
  ForgetGone();
  const Entries entries = entries_;
  for (const auto& entry : entries) {
    if (!entry->isListening) continue;
    if (entry->isOnce) entry->isListening = false;
    try {
      call(entry->listener, values);
    } catch (...) {
      ReportException(entry->listener.Target());
    }
  }
}

SignalBase::Entry* SignalBase::Find(const CallbackBase& listener) const {
  const auto [first, last] = byKey_.equal_range(listener.Key());
  for (auto at = first; at != last; ++at) {
    if (at->second->isListening && at->second->listener.Equals(listener)) return at->second;
  }
  return nullptr;
}

void SignalBase::ForgetGone() {
  // They go after they have left the list: what they hold may use this signal at its end.
  Entries gone;
  std::erase_if(entries_, [&](const auto& entry) {
    if (entry->isListening && !entry->listener.Gone()) return false;
    const auto [first, last] = byKey_.equal_range(entry->listener.Key());
    byKey_.erase(std::find_if(first, last, [&](const auto& known) { return known.second == entry.get(); }));
    gone.push_back(entry);
    return true;
  });
}

}  // namespace engine
