// The task that drives a routine, one step for each of its waits, with a time-out, cancellation and a say in
// what happens when the routine throws.
#pragma once

#include <boost/describe/enum.hpp>
#include <limits>
#include <memory>
#include <string>

#include "foundation/CoroutineFactory.h"
#include "foundation/Task.h"

namespace Orvane {

enum class ExceptionHandling {
  ReportAsError,  // logged; the task ends with Exception
  Ignore,         // the same, logged as a notice only
  Raise,          // goes on to whoever runs the routine; the task never ends
};
BOOST_DESCRIBE_ENUM(ExceptionHandling, ReportAsError, Ignore, Raise)

class CoroutineTask : public BaseTask {
 public:
  CoroutineTask(const Ref<ICoroutineFactory>& runner, std::shared_ptr<IEnumerableAction> action);

  Orvane::ExceptionHandling exceptionHandling = Orvane::ExceptionHandling::ReportAsError;

  // Before the start.
  void SetRunner(const Ref<ICoroutineFactory>& runner) { runner_ = runner; }

  // Takes effect after the routine's next step.
  using BaseTask::Cancel;
  void Cancel() override { isCancelRequested_ = true; }
  // Makes all steps at once, whatever they wait for. Raises nothing and catches nothing.
  TaskEnding Handle() override;

  float Progress() const override;
  // In game time, like StartTime.
  float DoneTime() const { return doneTime_; }
  float WorkTime() const { return doneTime_ - startTime_; }
  std::string ToString() const;

 protected:
  // For classes that make their own action and then call Init.
  CoroutineTask() { name_ = "[Unknown]"; }
  void Init(const Ref<ICoroutineFactory>& runner, std::shared_ptr<IEnumerableAction> action);
  // Makes one step of the action's routine. False when it has ended.
  virtual bool Step(Routine& routine) { return routine.Step(); }

  void Begin(float timeout) override;
  void InvokeDone(TaskEnding ending) override;

 private:
  Routine Drive(std::shared_ptr<ITask> self);
  bool Advance(Routine& routine, bool& hasMore);

  Ref<ICoroutineFactory> runner_;
  std::shared_ptr<IEnumerableAction> action_;
  int iterations_ = 0;
  float doneTime_ = 0;
  float deadline_ = std::numeric_limits<float>::max();  // in game time
  bool isCancelRequested_ = false;
};

// One with a result. It is that of the action, unless a subclass sets its own.
template <class T>
class CoroutineTaskOf : public CoroutineTask, public ITaskOf<T> {
 public:
  CoroutineTaskOf(const Ref<ICoroutineFactory>& runner, std::shared_ptr<IEnumerableActionOf<T>> action)
      : CoroutineTask(runner, action), source_(std::move(action)) {}

  const T& Result() const override { return result_; }
  Event<T>& ResultSet() override { return resultSet_; }

 protected:
  CoroutineTaskOf() = default;
  void InvokeResultSet() { resultSet_.Raise(result_); }
  T result_{};

 private:
  bool Step(Routine& routine) override {
    if (source_ && !isListening_) {
      source_->ResultSet().Add(this, &CoroutineTaskOf::TakeResult);
      isListening_ = true;
    }
    struct Stepping {
      explicit Stepping(bool& flag) : flag(flag) { flag = true; }
      ~Stepping() { flag = false; }
      bool& flag;
    } const stepping(isStepping_);
    return CoroutineTask::Step(routine);
  }
  // The action tells the result of every run. That of this task comes with its own last step.
  void TakeResult(T result) {
    if (!isStepping_) return;
    result_ = std::move(result);
    InvokeResultSet();
  }

  std::shared_ptr<IEnumerableActionOf<T>> source_;
  bool isListening_ = false, isStepping_ = false;
  Event<T> resultSet_;
};

}  // namespace Orvane
