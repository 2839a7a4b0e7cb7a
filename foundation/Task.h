// Tasks: work that goes on over many frames and ends once, with an ending that its Done event reports.
//
//   factory.FromPredicate([this] { return isReady_; }, "wait for the map")->Start(&OnReady, 5);
//
// A task that runs keeps itself alive; whoever started it may let it go. Tasks live in shared pointers only.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <utility>

#include "engine/core/Event.h"
#include "engine/scene/Job.h"
#include "foundation/Foundation.h"
#include "foundation/TaskEvent.h"

namespace Orvane {

enum class TaskState { Ready, Started, Paused, Done };
BOOST_DESCRIBE_ENUM(TaskState, Ready, Started, Paused, Done)

inline bool IsRunning(TaskState state) {
  return state == TaskState::Started || state == TaskState::Paused;
}
inline bool IsDone(TaskState state) {
  return state == TaskState::Done;
}

enum class TaskEnding { Cancelled, Timeout, Done, Exception };
BOOST_DESCRIBE_ENUM(TaskEnding, Cancelled, Timeout, Done, Exception)

inline bool IsOk(TaskEnding ending) {
  return ending == TaskEnding::Done;
}

using TaskHandler = Callback<TaskEnding>;

class IProgress {
 public:
  virtual ~IProgress() = default;
  // From 0 to 1.
  virtual float Progress() const = 0;
};

class ITask : public Object, public IProgress, public std::enable_shared_from_this<ITask> {
 public:
  virtual TaskState State() const = 0;

  // The time-out is in seconds; 0 or less means none, unless a task says otherwise. Gives the task itself.
  std::shared_ptr<ITask> Start(float timeout = -1) {
    Begin(timeout);
    return shared_from_this();
  }
  std::shared_ptr<ITask> Start(TaskHandler handler, float timeout = -1) {
    Done().Add(std::move(handler));
    return Start(timeout);
  }

  // Raised once. A handler that is added later is not called.
  virtual TaskEvent<TaskEnding>& Done() = 0;

  // Asks the task to stop.
  virtual void Cancel() = 0;
  void Cancel(TaskHandler handler) {
    Done().Add(std::move(handler));
    Cancel();
  }

  // Runs the task to its end within this call.
  virtual TaskEnding Handle() = 0;

  virtual float StartTime() const = 0;
  virtual const std::string& Name() const = 0;
  virtual void SetName(std::string name) = 0;

 protected:
  virtual void Begin(float timeout) = 0;
};

// A task with a result. The event comes when the result is known.
template <class T>
class ITaskOf : public virtual ITask {
 public:
  virtual const T& Result() const = 0;
  virtual Event<T>& ResultSet() = 0;
};

class BaseTask : public virtual ITask {
 public:
  TaskState State() const override { return taskState_; }
  TaskEvent<TaskEnding>& Done() override { return done_; }
  using ITask::Cancel;
  float StartTime() const override { return startTime_; }
  const std::string& Name() const override { return name_; }
  void SetName(std::string name) override { name_ = std::move(name); }
  float Progress() const override { return progress_; }
  std::string Describe() const override { return name_.empty() ? Object::Describe() : name_; }

 protected:
  // The one way to end.
  virtual void InvokeDone(TaskEnding ending);

  TaskState taskState_ = TaskState::Ready;
  float startTime_ = 0;
  std::string name_;
  float progress_ = 0;

 private:
  TaskEvent<TaskEnding> done_;
};

// Calls what may be empty.
template <class Action, class... Arguments>
void SafeFire(const Action& action, Arguments&&... arguments) {
  if (action) action(std::forward<Arguments>(arguments)...);
}

struct Progress {
  static std::shared_ptr<IProgress> FromAsyncOperation(std::shared_ptr<Job> operation);
};

}  // namespace Orvane
