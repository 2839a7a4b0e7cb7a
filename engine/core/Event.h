// Callbacks with an identity, and events that call them.
#pragma once

#include <any>
#include <array>
#include <atomic>
#include <bit>
#include <concepts>
#include <cstdint>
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
  bool Equals(const CallbackBase& other) const;

 protected:
  // What a pointer to a member function consists of, whatever its type.
  using MethodBits = std::array<std::uintptr_t, 2>;

  // What is called. Callbacks take and call hundreds of types, so all that minds none of them is here.
  struct Body {
    virtual ~Body() = default;
    void Bind(const Object* object, MethodBits bits);
    // From now on the target lives as long as this.
    void Keep(const std::shared_ptr<const void>& keeper);
    Object* Target() const { return kept ? kept.get() : target.Target(); }
    bool Gone() const { return isMethod && !Target(); }

    const void* key = this;
    std::atomic<int> holders = 1;
    // Of a member function only:
    bool isMethod = false;
    AnchorHold target;
    std::shared_ptr<Object> kept;  // in place of it; other threads may let go of it, too
    MethodBits method{};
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
      : CallbackBase(new Method<T, M>(target, method)) {}
  template <class T, class M>
  requires(std::is_member_function_pointer_v<M>&& std::invocable<M, T&, A...>)
      Callback(const Ref<T>& target, M method)
      : Callback(target.Get(), method) {}
  template <class T, class M>
  requires(std::is_member_function_pointer_v<M>&& std::invocable<M, T&, A...>)
      Callback(const std::shared_ptr<T>& target, M method)
      : Callback(target.get(), method) {
    body_->Keep(target);
  }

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

  template <class T, class M>
  struct Method final : Taker {
    Method(T* target, M method) : pointer(target) {
      this->Bind(target ? &AsObject(*target) : nullptr, std::bit_cast<MethodBits>(method));
    }
    void Call(A... arguments) override {
      if (!this->Gone()) (pointer->*std::bit_cast<M>(this->method))(std::forward<A>(arguments)...);
    }
    T* pointer;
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
