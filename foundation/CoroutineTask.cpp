#include "foundation/CoroutineTask.h"

#include <algorithm>

#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/scene/Time.h"
#include "foundation/CaughtError.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

CoroutineTask::CoroutineTask(const Ref<ICoroutineFactory>& runner,
                             std::shared_ptr<IEnumerableAction> action) {
  Init(runner, std::move(action));
}

void CoroutineTask::Init(const Ref<ICoroutineFactory>& runner, std::shared_ptr<IEnumerableAction> action) {
  name_ = action ? action->Name() : "[Unknown]";
  runner_ = runner;
  action_ = std::move(action);
}

void CoroutineTask::Begin(float timeout) {
  taskState_ = TaskState::Started;
  startTime_ = Time::Now();
  if (timeout > 0) deadline_ = startTime_ + timeout;
  runner_->StartCoroutine(Drive(shared_from_this()));
}

void CoroutineTask::InvokeDone(TaskEnding ending) {
  doneTime_ = Time::Now();
  BaseTask::InvokeDone(ending);
}

// The parameter keeps the task alive.
Routine CoroutineTask::Drive(std::shared_ptr<ITask> /*self*/) {
  Routine routine;
  bool hasMore = true;
  iterations_ = 0;
  if (!Advance(routine, hasMore)) co_return;
  while (hasMore) {
    ++iterations_;
    if (Time::Now() > deadline_) co_return InvokeDone(TaskEnding::Timeout);
    if (isCancelRequested_) co_return InvokeDone(TaskEnding::Cancelled);
    Debugger::Assert(!IsDone(taskState_), "task should have stopped already!");
    if (taskState_ == TaskState::Paused) {
      co_await NextFrame();
      continue;
    }
    co_await routine.Current();
    if (!Advance(routine, hasMore)) co_return;
  }
  InvokeDone(TaskEnding::Done);
}

// Makes one step, the first one on a new routine. False when it threw; the task has then ended.
bool CoroutineTask::Advance(Routine& routine, bool& hasMore) {
  const bool isFirst = iterations_ == 0;
  try {
    if (isFirst) {
      Debugger::Assert(action_ != nullptr, "");
      routine = action_->Run();
      iterations_ = 1;
    }
    hasMore = Step(routine);
    return true;
  } catch (...) {
    if (exceptionHandling == ExceptionHandling::Raise) throw;
    const auto [message, stack] = CaughtError::Now();
    const std::string text =
        isFirst ? Format("exception raised by task [{0}]: {1})\nStack:\n{2}", Name(), message, stack)
                : Format("exception raised by task [{0}] during iteration #{2}: {1}, {3})", Name(), message,
                         iterations_, stack);
    if (exceptionHandling == ExceptionHandling::Ignore) {
      CoreLogger::LogNotice(LoggerModules::Tasks(), text);
    } else {
      CoreLogger::LogError(LoggerModules::Tasks(), text);
    }
  }
  InvokeDone(TaskEnding::Exception);
  return false;
}

TaskEnding CoroutineTask::Handle() {
  startTime_ = static_cast<float>(Time::Real());
  if (!action_) return TaskEnding::Done;
  Routine routine = action_->Run();
  for (;;) {
    const bool hasMore = Step(routine);
    doneTime_ = static_cast<float>(Time::Real());
    if (!hasMore) return TaskEnding::Done;
    if (doneTime_ > deadline_) return TaskEnding::Timeout;
  }
}

float CoroutineTask::Progress() const {
  return action_ ? std::clamp(action_->EstimateProgress(iterations_), 0.0f, 1.0f) : 0;
}

std::string CoroutineTask::ToString() const {
  return Format("[Task: Routine={0}, State={1}]", action_ ? action_->Name() : "", EnumName(taskState_));
}

}  // namespace Orvane
