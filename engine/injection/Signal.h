// Signals: typed announcements. Each is a type of its own, so that the container can tell them apart:
//
//   struct SceneLoadedSignal : Signal<std::string> {};
//
// Dispatching calls the listeners inside the call, in the order of adding, then runs the commands that are
// bound to this very signal object. Values are copied: a component travels as Ref<T>, a shared record as
// shared_ptr<T>.
#pragma once

#include <algorithm>
#include <any>
#include <cstddef>
#include <memory>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/TypeTag.h"
#include "engine/injection/Inject.h"

namespace engine {

struct CommandChain;
using CommandChains = std::vector<std::shared_ptr<CommandChain>>;

class SignalBase : public Object {
 public:
  SignalBase() = default;
  SignalBase(const SignalBase&) = delete;
  SignalBase& operator=(const SignalBase&) = delete;

  // For code that does not know the signal's type. Values of other types than the signal's throw
  // std::invalid_argument.
  virtual void DispatchAny(const std::vector<std::any>& values) = 0;
  // Ends all calls of this object's member functions.
  virtual void RemoveListenersOf(const Object& target) = 0;

 protected:
  static void RunCommands(CommandChains& chains, const std::vector<SignalValue>& values);
  [[noreturn]] void ThrowMisfit(std::size_t given, std::size_t wanted) const;

  // None until a command is bound.
  std::shared_ptr<CommandChains> chains_;

 private:
  friend class CommandBinder;
};

template <class... P>
class Signal : public SignalBase {
 public:
  using Listener = Callback<P...>;

  // An equal listener that is there already stays the only one.
  void AddListener(Listener listener) { Add(std::move(listener), false); }
  template <class T, class M>
  void AddListener(T&& target, M method) {
    Add(Listener(std::forward<T>(target), method), false);
  }
  // Removed before its call, so that it may add itself again.
  void AddOnce(Listener listener) { Add(std::move(listener), true); }
  template <class T, class M>
  void AddOnce(T&& target, M method) {
    Add(Listener(std::forward<T>(target), method), true);
  }

  void RemoveListener(const Listener& listener) {
    if (Entry* entry = Find(listener)) entry->isListening = false;
  }
  template <class T, class M>
  void RemoveListener(T&& target, M method) {
    RemoveListener(Listener(std::forward<T>(target), method));
  }
  void RemoveListenersOf(const Object& target) override {
    const auto [first, last] = byKey_.equal_range(&target);
    for (auto at = first; at != last; ++at) at->second->isListening = false;
  }
  void RemoveAll() {
    for (const auto& entry : entries_) entry->isListening = false;
  }

  // Calls the listeners that are there at its start, without those that leave meanwhile. May be nested.
  void Dispatch(P... values) {
    ForgetGone();
    // A listener may destroy this signal.
    const auto entries = entries_;
    const auto chains = chains_;
    for (const auto& entry : entries) {
      if (!entry->isListening) continue;
      if (entry->isOnce) entry->isListening = false;
      entry->listener.CallGuarded(values...);
    }
    if (chains && !chains->empty()) RunCommands(*chains, {SignalValue::Of(values)...});
  }

  void DispatchAny(const std::vector<std::any>& values) override {
    if (values.size() != sizeof...(P)) ThrowMisfit(values.size(), sizeof...(P));
    [&]<std::size_t... I>(std::index_sequence<I...>) {
      if (!(... && (values[I].type() == typeid(P)))) ThrowMisfit(values.size(), sizeof...(P));
      Dispatch(*std::any_cast<P>(&values[I])...);
    }
    (std::index_sequence_for<P...>());
  }

 private:
  struct Entry {
    Listener listener;
    bool isOnce;
    bool isListening = true;
  };

  void Add(Listener listener, bool isOnce) {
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

  Entry* Find(const Listener& listener) const {
    const auto [first, last] = byKey_.equal_range(listener.Key());
    for (auto at = first; at != last; ++at) {
      if (at->second->isListening && at->second->listener == listener) return at->second;
    }
    return nullptr;
  }

  void ForgetGone() {
    // They go after they have left the list: what they hold may use this signal at its end.
    std::vector<std::shared_ptr<Entry>> gone;
    std::erase_if(entries_, [&](const auto& entry) {
      if (entry->isListening && !entry->listener.Gone()) return false;
      const auto [first, last] = byKey_.equal_range(entry->listener.Key());
      byKey_.erase(std::find_if(first, last, [&](const auto& known) { return known.second == entry.get(); }));
      gone.push_back(entry);
      return true;
    });
  }

  std::vector<std::shared_ptr<Entry>> entries_;  // in the order of adding
  // Every view of the game may listen to one signal: none must be compared with all others.
  std::unordered_multimap<const void*, Entry*> byKey_;
};

}  // namespace engine
