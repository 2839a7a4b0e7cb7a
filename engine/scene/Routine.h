// Routines: functions that go on over many frames. A function that returns Routine does nothing until it is
// run by a component, awaited by another routine, or stepped by hand:
//
//   Routine Door::Open() {
//     co_await Seconds(0.5f);
//     light->SetEnabled(true);
//   }
//
// Parameters are taken by value, and a routine is never a capturing lambda: what it refers to would be gone
// by the time it goes on.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {

class Component;
struct RoutineRecord;

// A routine that a component runs. Harmless to keep: it does not keep the routine alive.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::shared_ptr<RoutineRecord> record) : record_(std::move(record)) {}

  // True once the routine has ended or was stopped, and for an empty handle.
  bool Ended() const;
  const std::shared_ptr<RoutineRecord>& Record() const { return record_; }
  bool operator==(const RoutineHandle&) const = default;

 private:
  std::shared_ptr<RoutineRecord> record_;
};

// What a routine waits for.
struct Wait {
  enum class Until { NextFrame, EndOfFrame, GameTime, RealTime, RoutineEnd, Condition };

  Until until = Until::NextFrame;
  double seconds = 0;
  RoutineHandle routine;
  std::function<bool()> condition;
};

inline Wait NextFrame() {
  return {};
}
inline Wait EndOfFrame() {
  return {Wait::Until::EndOfFrame, 0, {}, {}};
}
// In a later frame even for 0.
inline Wait Seconds(float seconds) {
  return {Wait::Until::GameTime, seconds, {}, {}};
}
inline Wait RealSeconds(float seconds) {
  return {Wait::Until::RealTime, seconds, {}, {}};
}

// Something that gets done elsewhere and can be asked: a job, a web request.
template <class T>
concept Pending = requires(const T& work) {
  { work.Done() } -> std::convertible_to<bool>;
};

class Routine {
 public:
  class promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Handle handle) : handle_(handle) {}
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

  // One step, whatever the last wait asked for; a routine awaited inside is stepped. True while there is
  // more. An exception of the routine comes out here.
  bool Step();
  // What the last step asked to wait for.
  const Wait& Current() const;
  bool Ended() const { return !handle_ || handle_.done(); }

 private:
  friend class RoutineRunner;
  Handle handle_;
};

class Routine::promise_type {
 public:
  // Shared by a routine and all that it awaits as a part of itself.
  struct Stack {
    std::coroutine_handle<> innermost;
    Wait wait;
    // Run by the engine: the exception of an inner routine is logged, and the outer one goes on.
    const Component* guard = nullptr;
    bool isGuarded = false;
    // Set when a routine that was stepped by hand is awaited after all.
    Stack* outer = nullptr;
  };

  Routine get_return_object() {
    own_.innermost = Handle::from_promise(*this);
    return Routine(Handle::from_promise(*this));
  }
  std::suspend_always initial_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { exception_ = std::current_exception(); }

  // An inner routine hands back to the one that awaits it, in the same step.
  struct Final {
    bool await_ready() noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle ended) noexcept {
      promise_type& promise = ended.promise();
      if (!promise.outer_) return std::noop_coroutine();
      promise.Top().innermost = promise.outer_;
      return promise.outer_;
    }
    void await_resume() noexcept {}
  };
  Final final_suspend() noexcept { return {}; }

  struct Suspend {
    bool isReady;
    bool await_ready() const noexcept { return isReady; }
    void await_suspend(std::coroutine_handle<>) noexcept {}
    void await_resume() noexcept {}
  };
  Suspend await_transform(Wait wait) {
    Top().wait = std::move(wait);
    return {false};
  }
  Suspend await_transform(RoutineHandle handle) {
    if (handle.Ended()) return {true};
    return await_transform(Wait{Wait::Until::RoutineEnd, 0, std::move(handle), {}});
  }
  // The awaited object stays where it is: in the routine's own frame.
  template <Pending T>
  Suspend await_transform(const T& work) {
    if (work.Done()) return {true};
    return await_transform(Wait{Wait::Until::Condition, 0, {}, [&work] { return work.Done(); }});
  }
  template <Pending T>
  Suspend await_transform(std::shared_ptr<T> work) {
    if (!work) return await_transform(Wait());
    if (work->Done()) return {true};
    return await_transform(Wait{Wait::Until::Condition, 0, {}, [work] { return work->Done(); }});
  }

  struct Inner {
    Routine routine;
    bool await_ready() const noexcept { return routine.Ended(); }
    std::coroutine_handle<> await_suspend(Handle outer) noexcept {
      promise_type& promise = routine.handle_.promise();
      promise.outer_ = outer;
      promise.own_.outer = &outer.promise().Top();
      return promise.Top().innermost = promise.own_.innermost;
    }
    void await_resume() const {
      if (routine.handle_) routine.handle_.promise().Rethrow();
    }
  };
  Inner await_transform(Routine routine) { return {std::move(routine)}; }

 private:
  friend class Routine;
  friend class RoutineRunner;
  void Rethrow();
  Stack& Top() {
    Stack* stack = &own_;
    while (stack->outer) stack = stack->outer;
    return *stack;
  }

  Stack own_;
  std::coroutine_handle<> outer_;
  std::exception_ptr exception_;
};

}  // namespace engine
