// Runs tasks strictly one after another, in the order in which they were queued, each with its own time-out.
// A task that fails or times out is followed by the next one.
//
// Entries may be added from any thread, and handlers to their events. All else belongs to the main thread.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "foundation/TaskFactory.h"

namespace Orvane {

class ITaskQueue {
 public:
  virtual ~ITaskQueue() = default;

  // While it is off, one frame passes before each entry.
  virtual bool Active() const = 0;
  virtual void SetActive(bool active) = 0;
  virtual void Start() = 0;
  // Runs all queued entries within this call.
  virtual void HandleAll() = 0;

  // A plain function makes an entry of one step.
  virtual std::shared_ptr<ITask> Enqueue(RoutineFactory factory, std::string name) = 0;
  virtual std::shared_ptr<ITask> Enqueue(std::shared_ptr<IEnumerableAction> action) = 0;
  // One entry that waits until the poller gives true.
  virtual std::shared_ptr<ITask> Parallelize(std::function<bool()> poller, float timeout,
                                             std::string name) = 0;

  // The one that is running counts.
  virtual int Count() const = 0;
  // Raised in every frame in which there is nothing to do.
  virtual Event<>& QueueEmpty() = 0;
};

class TaskQueue : public TaskFactory, public ITaskQueue {
 public:
  class QueueTask;
  ~TaskQueue() override { *self_ = nullptr; }

  // Whether it begins by itself once its object starts.
  bool autoStart = true;

  bool Active() const override { return isActive_; }
  void SetActive(bool active) override { isActive_ = active; }
  void Start() override;
  virtual void ManualStart();
  void HandleAll() override;

  std::shared_ptr<ITask> Enqueue(RoutineFactory factory, std::string name) override;
  std::shared_ptr<ITask> Enqueue(std::shared_ptr<IEnumerableAction> action) override;
  using TaskFactory::Parallelize;
  std::shared_ptr<ITask> Parallelize(std::function<bool()> poller, float timeout, std::string name) override;
  // Queued like every entry.
  std::shared_ptr<ITask> FromPredicate(std::function<bool()> poller, std::string name) override;

  int Count() const override;
  Event<>& QueueEmpty() override { return queueEmpty_; }

  void OnStarted() override { Start(); }
  void Members(MemberList& list) override;

 private:
  std::shared_ptr<ITask> Add(std::shared_ptr<QueueTask> entry);
  bool Take(std::shared_ptr<QueueTask>& place);
  Routine RunEntries();
  void EntryDone(TaskEnding ending);

  // For entries, which any thread may hold: they must not touch a Ref.
  const std::shared_ptr<TaskQueue*> self_ = std::make_shared<TaskQueue*>(this);
  mutable std::mutex lock_;                       // of the next two
  std::deque<std::shared_ptr<QueueTask>> tasks_;  // not yet taken
  std::shared_ptr<QueueTask> current_;
  bool isRunning_ = false;
  bool isActive_ = true;
  Event<> queueEmpty_;
};

}  // namespace Orvane
