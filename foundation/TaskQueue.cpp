#include "foundation/TaskQueue.h"

#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

class TaskQueue::QueueTask : public CoroutineTask {
 public:
  QueueTask(std::shared_ptr<TaskQueue*> queue, std::shared_ptr<IEnumerableAction> action, float timeout = -1)
      : CoroutineTask(nullptr, std::move(action)), RequestedTimeout(timeout), queue_(std::move(queue)) {}

  // From now on any thread may be the last to drop it.
  void LetGo() {
    SetRunner(nullptr);
    Done().Clear();
  }

  float RequestedTimeout;

 private:
  // It has a runner only while it runs: other threads must not touch a Ref to the queue.
  void Begin(float timeout) override {
    SetRunner(*queue_);
    CoroutineTask::Begin(timeout);
  }
  void InvokeDone(TaskEnding ending) override {
    CoroutineTask::InvokeDone(ending);
    LetGo();
  }

  std::shared_ptr<TaskQueue*> queue_;
};

void TaskQueue::Start() {
  if (autoStart) ManualStart();
}

void TaskQueue::ManualStart() {
  if (isRunning_) {
    CoreLogger::LogNotice(Host().Name(), "TaskQueue.ManualStart called when queue already handling!");
    return;
  }
  Run(RunEntries());
}

std::shared_ptr<ITask> TaskQueue::Add(std::shared_ptr<QueueTask> entry) {
  const std::lock_guard hold(lock_);
  tasks_.push_back(entry);
  return entry;
}

// Puts the next entry, or none, in the place of the last one.
bool TaskQueue::Take(std::shared_ptr<QueueTask>& place) {
  if (place) place->LetGo();
  std::shared_ptr<QueueTask> next;  // then the last one, which goes after the lock does
  const std::lock_guard hold(lock_);
  if (!tasks_.empty()) {
    next = std::move(tasks_.front());
    tasks_.pop_front();
  }
  place.swap(next);
  return place != nullptr;
}

std::shared_ptr<ITask> TaskQueue::Enqueue(std::shared_ptr<IEnumerableAction> action) {
  return Add(std::make_shared<QueueTask>(self_, std::move(action)));
}

std::shared_ptr<ITask> TaskQueue::Enqueue(RoutineFactory factory, std::string name) {
  return Enqueue(EnumerableAction::Create(std::move(factory), 1, std::move(name)));
}

std::shared_ptr<ITask> TaskQueue::Parallelize(std::function<bool()> poller, float timeout, std::string name) {
  const auto wait = [poller = std::move(poller)] { return EnumerableAction::WaitForPredicate(poller); };
  return Add(std::make_shared<QueueTask>(self_, EnumerableAction::Create(wait, 1, std::move(name)), timeout));
}

std::shared_ptr<ITask> TaskQueue::FromPredicate(std::function<bool()> poller, std::string name) {
  return Enqueue(EnumerableAction::Create(std::move(poller), std::move(name)));
}

int TaskQueue::Count() const {
  const std::lock_guard hold(lock_);
  return static_cast<int>(tasks_.size()) + (current_ ? 1 : 0);
}

Routine TaskQueue::RunEntries() {
  isRunning_ = true;
  for (;;) {
    if (!isActive_) co_await NextFrame();
    if (!Take(current_)) {
      queueEmpty_.Raise();
      co_await NextFrame();
      continue;
    }
    // Its caller may have started it before its turn.
    if (current_->State() == TaskState::Ready) {
      CoreLogger::LogInfo(Host().Name(), Format("starting task...{0}", current_->Name()));
      current_->Start(TaskHandler(this, &TaskQueue::EntryDone), current_->RequestedTimeout);
    }
    // Quick entries follow each other within one frame.
    while (!IsDone(current_->State())) co_await NextFrame();
  }
}

void TaskQueue::EntryDone(TaskEnding ending) {
  CoreLogger::LogInfo(Host().Name(), Format("done with task {0}, result: {1}, time: {2}", current_->Name(),
                                            EnumName(ending), current_->DoneTime()));
}

void TaskQueue::HandleAll() {
  std::shared_ptr<QueueTask> entry;
  while (Take(entry)) entry->Handle();
  queueEmpty_.Raise();
}

void TaskQueue::Members(MemberList& list) {
  TaskFactory::Members(list);
  list("autoStart", autoStart);
}

}  // namespace Orvane
