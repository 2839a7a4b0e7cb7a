// Runs routines for whoever is no component, and waits for tasks and conditions.
#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "foundation/EnumerableAction.h"
#include "foundation/FrameDispatcher.h"
#include "foundation/Task.h"

namespace Orvane {

// The handles that it gives can be awaited by other routines.
class ICoroutineFactory {
 public:
  virtual ~ICoroutineFactory() = default;

  // Runs the first step inside the call.
  virtual RoutineHandle StartCoroutine(Routine routine) = 0;
  RoutineHandle StartCoroutine(const RoutineFactory& factory);
  RoutineHandle StartCoroutine(const std::shared_ptr<IEnumerableAction>& action);

  // Ends when both have ended.
  RoutineHandle Concat(RoutineHandle first, RoutineHandle second);

  // Starts the task, and ends in the frame after the task's end. The time-out is the task's.
  RoutineHandle StartWait(const std::shared_ptr<ITask>& task, float timeout = -1);
  // Does not start the task. With a time-out, which counts real seconds, it ends then at the latest.
  RoutineHandle Wait(std::shared_ptr<ITask> task);
  RoutineHandle Wait(std::shared_ptr<ITask> task, float timeout);
  // The same for any condition.
  RoutineHandle StartWait(std::function<bool()> predicate);
  RoutineHandle StartWait(std::function<bool()> predicate, float timeout);
};

class CoroutineFactory : public FrameDispatcher, public ICoroutineFactory {
 public:
  // The first one that was created; made on demand.
  static Ref<CoroutineFactory> Instance();

  using ICoroutineFactory::StartCoroutine;
  RoutineHandle StartCoroutine(Routine routine) override { return Run(std::move(routine)); }

  void OnCreated() override;
};

}  // namespace Orvane
