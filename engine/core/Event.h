// Callbacks with an identity, and events that call them.
#pragma once

#include <any>
#include <atomic>
#include <concepts>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/core/Object.h"

namespace engine {

// What all callbacks have in common, so that lists of them need not know what they take. Copies share what is
// called.
class CallbackBase {
 public:
  CallbackBase() = default;
  CallbackBase(const CallbackBase& other) : body_(other.body_) {
    if (body_) ++body_->holders;
  }
  CallbackBase(CallbackBase&& other) noexcept : body_(std::exchange(other.body_, nullptr)) {}
  CallbackBase& operator=(CallbackBase other) noexcept {
    std::swap(body_, other.body_);
    return *this;
  }
  ~CallbackBase() {
    if (body_ && --body_->holders == 0) delete body_;
  }

  explicit operator bool() const { return body_ != nullptr; }

  // The object whose member function is called; none for function objects and when it is gone.
  Object* Target() const { return body_ ? body_->Target() : nullptr; }
  // Made of a target that is gone: it will never do anything again.
  bool Gone() const { return body_ && body_->Gone(); }
  // Equal callbacks have the same; others seldom do. For quick searches.
  const void* Key() const { return body_ ? body_->key : nullptr; }
  bool Equals(const CallbackBase& other) const {
    return body_ == other.body_ || (body_ && other.body_ && body_->Equals(*other.body_));
  }

 protected:
  struct Body {
    const void* key = this;
    std::atomic<int> holders = 1;
    virtual ~Body() = default;
    virtual bool Equals(const Body&) const { return false; }
    virtual Object* Target() const { return nullptr; }
    virtual bool Gone() const { return false; }
  };

  explicit CallbackBase(Body* body) : body_(body) {}

  Body* body_ = nullptr;
};

// A function to call later. Made of a target and a member function, it equals every other callback of the
// same two, and does nothing once its target is gone; a shared_ptr target is kept alive. Made of a function
// object, it equals its own copies only.
template <class... A>
class Callback : public CallbackBase {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <class T, class M>
  requires(std::is_member_function_pointer_v<M>&& std::invocable<M, T&, A...>) Callback(T* target, M method)
      : CallbackBase(new Method<T, Ref<T>, M>(target, method)) {}
  template <class T, class M>
  requires(std::is_member_function_pointer_v<M>&& std::invocable<M, T&, A...>)
      Callback(const Ref<T>& target, M method)
      : CallbackBase(new Method<T, Ref<T>, M>(target, method)) {}
  template <class T, class M>
  requires(std::is_member_function_pointer_v<M>&& std::invocable<M, T&, A...>)
      Callback(std::shared_ptr<T> target, M method)
      : CallbackBase(new Method<T, std::shared_ptr<T>, M>(std::move(target), method)) {}

  template <class F>
  requires(!std::same_as<std::remove_cvref_t<F>, Callback> && std::invocable<F&, A...>) Callback(F&& function)
      : CallbackBase(new Function<std::decay_t<F>>(std::forward<F>(function))) {}

  void operator()(A... arguments) const {
    // The copy keeps the function alive when the call drops its last callback.
    const Callback own = *this;
    if (own) static_cast<Taker*>(own.body_)->Call(std::forward<A>(arguments)...);
  }

  // The call inside the boundary. The target may end in it: only then is it looked at for the log.
  template <class... B>
  void CallGuarded(B&&... arguments) const {
    try {
      (*this)(std::forward<B>(arguments)...);
    } catch (...) {
      ReportException(Target());
    }
  }

  bool operator==(const Callback& other) const { return Equals(other); }

 private:
  template <class...>
  friend class Event;
  template <class...>
  friend class Signal;
  // Out of a list that holds only such ones.
  explicit Callback(const CallbackBase& listed) : CallbackBase(listed) {}

  struct Taker : Body {
    virtual void Call(A... arguments) = 0;
  };

  template <class T, class Hold, class M>
  struct Method final : Taker {
    Method(Hold target, M method) : target(std::move(target)), method(method) { this->key = Target(); }
    void Call(A... arguments) override {
      if (target) ((*target).*method)(std::forward<A>(arguments)...);
    }
    bool Equals(const Body& other) const override {
      auto* same = dynamic_cast<const Method*>(&other);
      return same && same->method == method && same->Target() == Target();
    }
    Object* Target() const override { return Ref<T>(target).Target(); }
    bool Gone() const override { return !target; }
    Hold target;
    M method;
  };

  template <class F>
  struct Function final : Taker {
    template <class G>
    explicit Function(G&& function) : function(std::forward<G>(function)) {}
    void Call(A... arguments) override { function(std::forward<A>(arguments)...); }
    F function;
  };
};

struct Operation;

// A call that a scene or template gives an event: made by name, with its own value or with the event's.
struct StoredCall {
  Ref<Object> target;
  const Operation* operation = nullptr;
  std::any value;
};

// What all events have in common, whatever their values are.
class EventBase {
 public:
  // What scenes and templates fill.
  std::vector<StoredCall> storedCalls;

  void Clear() { handlers_.reset(); }
  bool Empty() const { return storedCalls.empty() && (!handlers_ || handlers_->empty()); }

 protected:
  void AddHandler(CallbackBase handler);
  void RemoveHandler(const CallbackBase& handler);
  void RaiseStored(const std::any& value) const;

  // Nobody may see a change of the list that is being walked, so it is shared until it changes.
  std::shared_ptr<std::vector<CallbackBase>> handlers_;

 private:
  std::vector<CallbackBase>& Own();
};

// Calls its handlers in the order of adding. A handler that is added twice is called twice. Raising walks the
// handlers of that moment: those removed meanwhile still run, those added do not. An exception ends only the
// handler that threw it.
template <class... A>
class Event : public EventBase {
 public:
  using Handler = Callback<A...>;

  void Add(Handler handler) { AddHandler(std::move(handler)); }
  template <class T, class M>
  void Add(T&& target, M method) {
    Add(Handler(std::forward<T>(target), method));
  }

  // Removes one handler, the last equal one.
  void Remove(const Handler& handler) { RemoveHandler(handler); }
  template <class T, class M>
  void Remove(T&& target, M method) {
    Remove(Handler(std::forward<T>(target), method));
  }

  void Raise(A... arguments) const {
    // Taken before anything runs: the first call may already change the list, or end the event's owner.
    const auto snapshot = handlers_;
    if (!storedCalls.empty()) RaiseStored(FirstValue(arguments...));
    if (!snapshot) return;
    for (const CallbackBase& handler : *snapshot) Handler(handler).CallGuarded(arguments...);
  }

 private:
  static std::any FirstValue() { return {}; }
  template <class First, class... Rest>
  static std::any FirstValue(const First& first, const Rest&...) {
    return std::any(first);
  }
};

}  // namespace engine
