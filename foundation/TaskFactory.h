// Makes every kind of task. None of them is started yet.
//
//   FromEnumerableAction([this] { return LoadMap(); })->Start(&OnLoaded);
//   GetWaiter(0.5f, 1)->Start(&OnWaited);
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "foundation/CoroutineTask.h"

namespace Orvane {

class ITaskFactory {
 public:
  virtual ~ITaskFactory() = default;

  // The application's, for tasks that are made without naming one.
  static Ref<ITaskFactory> Default();
  static void SetDefault(const Ref<ITaskFactory>& factory);

  // Ends when the poller gives true.
  virtual std::shared_ptr<ITask> FromPredicate(std::function<bool()> poller, std::string name) = 0;
  // These two run on the application's factory: a scene load must outlast the scene that asked for it.
  virtual std::shared_ptr<ITask> FromAsyncOperation(std::function<std::shared_ptr<Job>()> operation) = 0;
  virtual std::shared_ptr<ITask> FromAsyncOperation(std::shared_ptr<Job> operation) = 0;
  // Ends in its first step.
  virtual std::shared_ptr<ITask> NullTask() = 0;
  // Waits so many seconds of game time, then so many frames.
  virtual std::shared_ptr<ITask> GetWaiter(float time, int frames) = 0;
  // One after another, whatever the ending of each.
  virtual std::shared_ptr<ITask> Serialize(std::vector<std::shared_ptr<ITask>> tasks) = 0;
  // All at once; ends when all have ended.
  virtual std::shared_ptr<ITask> Parallelize(std::vector<std::shared_ptr<ITask>> tasks) = 0;
  virtual std::shared_ptr<ITask> FromEnumerableAction(RoutineFactory factory) = 0;
  virtual std::shared_ptr<ITask> FromEnumerableAction(std::shared_ptr<IEnumerableAction> action) = 0;
  // Its result is that of the action.
  template <class T>
  std::shared_ptr<ITaskOf<T>> FromEnumerableAction(std::shared_ptr<IEnumerableActionOf<T>> action) {
    auto task = Make<CoroutineTaskOf<T>>(nullptr, std::move(action));
    Prepare(*task);
    return task;
  }

 protected:
  // Tells the task who runs it and what happens when it throws.
  virtual void Prepare(CoroutineTask& task) = 0;
};

class TaskFactory : public CoroutineFactory, public ITaskFactory {
 public:
  using ExceptionHandling = Orvane::ExceptionHandling;

  // For the routine tasks that it makes.
  ExceptionHandling exceptionHandling = ExceptionHandling::ReportAsError;

  std::shared_ptr<ITask> FromPredicate(std::function<bool()> poller, std::string name) override;
  std::shared_ptr<ITask> FromAsyncOperation(std::function<std::shared_ptr<Job>()> operation) override;
  std::shared_ptr<ITask> FromAsyncOperation(std::shared_ptr<Job> operation) override;
  std::shared_ptr<ITask> NullTask() override;
  std::shared_ptr<ITask> GetWaiter(float time, int frames) override;
  std::shared_ptr<ITask> Serialize(std::vector<std::shared_ptr<ITask>> tasks) override;
  std::shared_ptr<ITask> Parallelize(std::vector<std::shared_ptr<ITask>> tasks) override;
  using ITaskFactory::FromEnumerableAction;
  std::shared_ptr<ITask> FromEnumerableAction(RoutineFactory factory) override;
  std::shared_ptr<ITask> FromEnumerableAction(std::shared_ptr<IEnumerableAction> action) override;

  void Members(MemberList& list) override;

 private:
  void Prepare(CoroutineTask& task) override;
};

}  // namespace Orvane
