#include "foundation/SerializedTask.h"

#include <limits>

#include "engine/scene/Time.h"

namespace Orvane {

SerializedTask::SerializedTask(const Ref<ICoroutineFactory>& runner,
                               std::vector<std::shared_ptr<ITask>> tasks)
    : runner_(runner), tasks_(std::move(tasks)), deadline_(std::numeric_limits<double>::max()) {
  name_ = "serialized task";
}

void SerializedTask::Begin(float timeout) {
  startTime_ = static_cast<float>(Time::Real());
  if (timeout > 0) deadline_ = Time::Real() + timeout;
  runner_->StartCoroutine(RunTasks(shared_from_this()));
}

void SerializedTask::InvokeDone(TaskEnding ending) {
  Done().Raise(ending);
  taskState_ = TaskState::Done;
}

// The parameter keeps the task alive.
Routine SerializedTask::RunTasks(std::shared_ptr<ITask> /*self*/) {
  taskState_ = TaskState::Started;
  for (const auto& task : tasks_) {
    const auto hasEnded = std::make_shared<bool>(false);
    task->Start([hasEnded](TaskEnding) { *hasEnded = true; });
    while (!*hasEnded) {
      const bool isLate = Time::Real() > deadline_;
      if (isCancelRequested_ || isLate) {
        task->Cancel();
        co_return InvokeDone(isCancelRequested_ ? TaskEnding::Cancelled : TaskEnding::Timeout);
      }
      co_await NextFrame();
    }
    co_await NextFrame();
  }
  InvokeDone(TaskEnding::Done);
}

TaskEnding SerializedTask::Handle() {
  for (const auto& task : tasks_) task->Handle();
  InvokeDone(TaskEnding::Done);
  return TaskEnding::Done;
}

}  // namespace Orvane
