/*
 * Begin has the runner start Pass, which waits and then ends the task; Cancel and Handle can end
 * it sooner.
 */
#include "foundation/WaitTask.h"

#include <algorithm>

#include "engine/scene/Time.h"

namespace Orvane {

void WaitTask::Begin(float /*timeout*/) {
  taskState_ = TaskState::Started;
  startTime_ = static_cast<float>(Time::Real());
  runner_->StartCoroutine(Pass(shared_from_this()));
}

// The parameter keeps the task alive.
Routine WaitTask::Pass(std::shared_ptr<ITask> /*self*/) {
  if (time_ > 0) co_await Seconds(time_);
  for (int i = 0; i < frames_; ++i) co_await NextFrame();
  // Neither of them stops this coroutine, so without the check InvokeDone would run a second time.
  if (!IsDone(taskState_)) InvokeDone(TaskEnding::Done);
}

void WaitTask::Cancel() {
  if (IsRunning(taskState_)) InvokeDone(TaskEnding::Cancelled);
}

TaskEnding WaitTask::Handle() {
  InvokeDone(TaskEnding::Done);
  return TaskEnding::Done;
}

float WaitTask::Progress() const {
  // Frames do not count. Without seconds it is 1, which also avoids dividing by zero.
  return time_ > 0 ? std::min((static_cast<float>(Time::Real()) - startTime_) / time_, 1.0f) : 1;
}

}  // namespace Orvane
