#include "foundation/ControllerTask.h"

#include <stdexcept>

#include "engine/scene/Time.h"

namespace Orvane {

void ControllerTask::InvokeStarting() {
  taskState_ = TaskState::Started;
  starting_.Raise();
}

void ControllerTask::Begin(float timeout) {
  timeout_ = timeout;
  startTime_ = static_cast<float>(Time::Real());
  InvokeStarting();
  // What runs inside holds this task until it has ended.
  taskFactory_->FromEnumerableAction([this, self = shared_from_this()] { return Controller(); })
      ->Start(TaskHandler(this, &ControllerTask::TakeEnding), timeout);
}

void ControllerTask::TakeEnding(TaskEnding ending) {
  // The routine may have ended the task itself.
  if (!IsDone(taskState_)) InvokeDone(ending);
}

TaskEnding ControllerTask::Handle() {
  Routine routine = Controller();
  while (routine.Step()) continue;
  InvokeDone(TaskEnding::Done);
  return TaskEnding::Done;
}

AsyncOperationTask::AsyncOperationTask(std::function<std::shared_ptr<Job>()> makeOperation, std::string name)
    : makeOperation_(std::move(makeOperation)) {
  name_ = std::move(name);
}

AsyncOperationTask::AsyncOperationTask(std::shared_ptr<Job> operation, std::string name)
    : operation_(std::move(operation)) {
  name_ = std::move(name);
}

void AsyncOperationTask::Prepare() {
  startTime_ = static_cast<float>(Time::Real());
  if (!operation_ && makeOperation_) operation_ = makeOperation_();
  // The engine gives none for a scene that it does not know.
  if (!operation_) throw std::runtime_error("there is no operation to wait for");
}

Routine AsyncOperationTask::Controller() {
  Prepare();
  do {
    if (timeout_ >= 0 && static_cast<float>(Time::Real()) - startTime_ >= timeout_)
      co_return InvokeDone(TaskEnding::Timeout);
    co_await NextFrame();
  } while (!IsDone(taskState_) && !operation_->Done());
}

void AsyncOperationTask::Cancel() {
  if (IsRunning(taskState_)) InvokeDone(TaskEnding::Cancelled);
}

TaskEnding AsyncOperationTask::Handle() {
  Prepare();
  return operation_->Done() ? TaskEnding::Done : TaskEnding::Timeout;
}

}  // namespace Orvane
