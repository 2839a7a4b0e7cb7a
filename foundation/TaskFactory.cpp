/*
 * Builds tasks for others to start. Routines, predicates and parallel groups all come down to the
 * FromEnumerableAction that takes an action: it makes a coroutine task without a runner and has
 * Prepare set one. Waits, series and asynchronous operations get task types of their own and
 * bypass Prepare. The application's factory is kept apart from this, in one reference for the
 * whole program.
 */
#include "foundation/TaskFactory.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "foundation/ControllerTask.h"
#include "foundation/SerializedTask.h"
#include "foundation/WaitTask.h"

namespace Orvane {
namespace {

Ref<ITaskFactory> applicationFactory;

// Takes the list by value, so that the coroutine itself holds the tasks while it waits. The
// counter is shared because the handlers may outlast the coroutine. An empty list ends without
// waiting a frame.
Routine RunAll(std::vector<std::shared_ptr<ITask>> tasks) {
  const auto ended = std::make_shared<std::size_t>(0);
  // Every ending counts, failed or cancelled ones too.
  for (const auto& task : tasks) task->Start([ended](TaskEnding) { ++*ended; });
  while (*ended < tasks.size()) co_await NextFrame();
}

}  // namespace

Ref<ITaskFactory> ITaskFactory::Default() {
  return applicationFactory;
}
void ITaskFactory::SetDefault(const Ref<ITaskFactory>& factory) {
  applicationFactory = factory;
}

void TaskFactory::Prepare(CoroutineTask& task) {
  task.SetRunner(this);
  // A later change of the factory's setting does not reach tasks already made.
  task.exceptionHandling = exceptionHandling;
}

std::shared_ptr<ITask> TaskFactory::FromEnumerableAction(std::shared_ptr<IEnumerableAction> action) {
  auto task = Make<CoroutineTask>(nullptr, std::move(action));
  Prepare(*task);
  return task;
}

std::shared_ptr<ITask> TaskFactory::FromEnumerableAction(RoutineFactory factory) {
  return FromEnumerableAction(EnumerableAction::Create(std::move(factory)));
}

std::shared_ptr<ITask> TaskFactory::FromPredicate(std::function<bool()> poller, std::string name) {
  return FromEnumerableAction(EnumerableAction::Create(std::move(poller), std::move(name)));
}

// Goes through the virtual FromPredicate, so on a TaskQueue it is queued and waits its turn.
std::shared_ptr<ITask> TaskFactory::NullTask() {
  return FromPredicate([] { return true; }, "NullTask");
}

std::shared_ptr<ITask> TaskFactory::GetWaiter(float time, int frames) {
  return Make<WaitTask>(this, time, frames);
}

std::shared_ptr<ITask> TaskFactory::FromAsyncOperation(std::function<std::shared_ptr<Job>()> operation) {
  return Make<AsyncOperationTask>(std::move(operation));
}

std::shared_ptr<ITask> TaskFactory::FromAsyncOperation(std::shared_ptr<Job> operation) {
  return Make<AsyncOperationTask>(std::move(operation));
}

std::shared_ptr<ITask> TaskFactory::Serialize(std::vector<std::shared_ptr<ITask>> tasks) {
  return Make<SerializedTask>(this, std::move(tasks));
}

std::shared_ptr<ITask> TaskFactory::Parallelize(std::vector<std::shared_ptr<ITask>> tasks) {
  // Counted before the list moves into the lambda below.
  const int count = static_cast<int>(tasks.size());
  return FromEnumerableAction(EnumerableAction::Create([tasks = std::move(tasks)] { return RunAll(tasks); },
                                                       std::max(count, 1),
                                                       Format("parallelization of {0} tasks", count)));
}

void TaskFactory::Members(MemberList& list) {
  CoroutineFactory::Members(list);
  list("exceptionHandling", exceptionHandling);
}

}  // namespace Orvane
