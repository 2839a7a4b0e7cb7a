#include "foundation/Task.h"

namespace Orvane {

void BaseTask::InvokeDone(TaskEnding ending) {
  taskState_ = TaskState::Done;
  done_.Raise(ending);
}

std::shared_ptr<IProgress> Progress::FromAsyncOperation(std::shared_ptr<Job> operation) {
  struct OfJob : IProgress {
    explicit OfJob(std::shared_ptr<Job> job) : job(std::move(job)) {}
    float Progress() const override { return job->Progress(); }
    std::shared_ptr<Job> job;
  };
  return std::make_shared<OfJob>(std::move(operation));
}

}  // namespace Orvane
