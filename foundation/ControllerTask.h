// The base of tasks whose work is a routine of their own class.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "foundation/TaskFactory.h"

namespace Orvane {

class ControllerTask : public BaseTask {
 public:
  // Without a factory it takes the application's.
  explicit ControllerTask(const Ref<ITaskFactory>& factory = ITaskFactory::Default())
      : taskFactory_(factory) {}

  TaskEvent<>& Starting() { return starting_; }

  // Makes all steps at once, whatever they wait for.
  TaskEnding Handle() override;

 protected:
  virtual Routine Controller() = 0;
  void InvokeStarting();
  void Begin(float timeout) override;

  float timeout_ = -1;

 private:
  void TakeEnding(TaskEnding ending);

  Ref<ITaskFactory> taskFactory_;
  TaskEvent<> starting_;
};

// Waits for work of the engine: a scene load, an asset load. Its time-out counts real seconds, and 0 ends it
// at once; only a negative one is none.
class AsyncOperationTask : public ControllerTask {
 public:
  explicit AsyncOperationTask(std::function<std::shared_ptr<Job>()> makeOperation, std::string name = "");
  explicit AsyncOperationTask(std::shared_ptr<Job> operation, std::string name = "");

  using ControllerTask::Cancel;
  void Cancel() override;
  // The engine needs frames for its work, so what is not done by now ends with Timeout.
  TaskEnding Handle() override;

 protected:
  Routine Controller() override;

 private:
  void Prepare();

  std::function<std::shared_ptr<Job>()> makeOperation_;
  std::shared_ptr<Job> operation_;
};

}  // namespace Orvane
