// Signals: typed announcements. Each is a type of its own, so that the container can tell them apart:
//
//   struct SceneLoadedSignal : Signal<std::string> {};
//
// Dispatching calls the listeners inside the call, in the order of adding, then runs the commands that are
// bound to this very signal object. Values are copied: a component travels as Ref<T>, a shared record as
// shared_ptr<T>.
#pragma once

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
  void RemoveListenersOf(const Object& target);
  void RemoveAll();

 protected:
  struct Entry {
    CallbackBase listener;
    bool isOnce;
    bool isListening = true;
  };
  using Entries = std::vector<std::shared_ptr<Entry>>;

  void Add(CallbackBase listener, bool isOnce);
  void Remove(const CallbackBase& listener);
  // Calls those that are there now, without those that leave meanwhile. They may destroy this signal.
  void Tell(void (*call)(const CallbackBase& listener, void* values), void* values);

  static void RunCommands(CommandChains& chains, const std::vector<SignalValue>& values);
  [[noreturn]] void ThrowMisfit(std::size_t given, std::size_t wanted) const;

  // None until a command is bound.
  std::shared_ptr<CommandChains> chains_;

 private:
  friend class CommandBinder;

  Entry* Find(const CallbackBase& listener) const;
  void ForgetGone();

  Entries entries_;  // in the order of adding
  // Every view of the game may listen to one signal: none must be compared with all others.
  std::unordered_multimap<const void*, Entry*> byKey_;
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

  void RemoveListener(const Listener& listener) { Remove(listener); }
  template <class T, class M>
  void RemoveListener(T&& target, M method) {
    Remove(Listener(std::forward<T>(target), method));
  }

  // Calls the listeners that are there at its start, without those that leave meanwhile. May be nested.
  void Dispatch(P... values) {
    const auto chains = chains_;
    auto call = [&](const Listener& listener) { listener(values...); };
    Tell(&Signal::Call<decltype(call)>, &call);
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
  template <class F>
  static void Call(const CallbackBase& listener, void* call) {
    (*static_cast<F*>(call))(Listener(listener));
  }
};

}  // namespace engine
