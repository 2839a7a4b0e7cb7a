// Runs tasks one after another, whatever the ending of each. Its time-out counts real seconds.
#pragma once

#include <memory>
#include <vector>

#include "foundation/CoroutineFactory.h"

namespace Orvane {

class SerializedTask : public BaseTask {
 public:
  SerializedTask(const Ref<ICoroutineFactory>& runner, std::vector<std::shared_ptr<ITask>> tasks);

  // Cancels the task that is running too.
  using BaseTask::Cancel;
  void Cancel() override { isCancelRequested_ = true; }
  TaskEnding Handle() override;

 protected:
  void Begin(float timeout) override;
  // Handlers still read the state Started.
  void InvokeDone(TaskEnding ending) override;

 private:
  Routine RunTasks(std::shared_ptr<ITask> self);

  Ref<ICoroutineFactory> runner_;
  std::vector<std::shared_ptr<ITask>> tasks_;
  double deadline_;
  bool isCancelRequested_ = false;
};

}  // namespace Orvane
