#include "foundation/TaskQueue.h"

#include <atomic>
#include <thread>

#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"
#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TaskQueueTest : public GameTest {
 protected:
  TaskQueueTest() : queue_(SceneObject::Create("queue")->Add<TaskQueue>()) {}

  std::function<void()> Note(std::string name) {
    return [=, this] { ran_.push_back(Format("{0} {1}", name, Time::Frame() - start_)); };
  }

  Ref<TaskQueue> queue_;
  const int start_ = Time::Frame();
  std::vector<std::string> ran_;
};

TEST_F(TaskQueueTest, RunsQuickEntriesInOneFrame) {
  CoreLogger::SetEnabled(true);
  int empty = 0;
  queue_->QueueEmpty().Add([&] { ++empty; });
  for (const char* name : {"a", "b", "c"}) queue_->Enqueue(Note(name), name);
  EXPECT_EQ(queue_->Count(), 3);
  EXPECT_THAT(ran_, IsEmpty());
  Frames(1);
  CoreLogger::SetEnabled(false);
  EXPECT_THAT(ran_, ElementsAre("a 1", "b 1", "c 1"));
  EXPECT_TRUE(HasLogged("queue:starting task...b"));
  EXPECT_TRUE(HasLogged("queue:done with task b, result: Done, time: "));
  EXPECT_EQ(queue_->Count(), 0);
  Frames(2);
  EXPECT_EQ(empty, 3) << "once a frame";
}

TEST_F(TaskQueueTest, GoesOnAfterFaultsAndTimeouts) {
  queue_->Enqueue([] { throw std::runtime_error("fault"); }, "throws");
  queue_->Parallelize([] { return false; }, 0.09f, "never");
  queue_->Enqueue(Note("next"), "next");
  Frames(1);
  EXPECT_EQ(queue_->Count(), 2) << "the running one counts";
  Frames(10);
  EXPECT_THAT(ran_, ElementsAre("next 7"));
  EXPECT_TRUE(HasLogged("exception raised by task [throws]: fault"));
}

TEST_F(TaskQueueTest, QueuesWhatItsFactoryMakes) {
  bool isReady = false;
  queue_->FromPredicate([&] { return isReady; }, "wait");
  queue_->NullTask();
  queue_->Enqueue(Note("after"), "after");
  Frames(3);
  EXPECT_THAT(ran_, IsEmpty());
  isReady = true;
  Frames(1);
  EXPECT_THAT(ran_, ElementsAre("after 4"));
}

TEST_F(TaskQueueTest, RunsAnEntryThatItsCallerStarts) {
  queue_->Enqueue(Note("first"), "first");
  const auto entry = queue_->Enqueue(Note("started"), "started");
  const RoutineHandle wait = queue_->StartWait(entry);
  EXPECT_THAT(ran_, ElementsAre("started 0")) << "before its turn";
  Frames(2);
  EXPECT_TRUE(wait.Ended());
  EXPECT_THAT(ran_, ElementsAre("started 0", "first 1")) << "and not again";
  entry->Start();
  EXPECT_THAT(ran_, ElementsAre("started 0", "first 1", "started 2")) << "unless it is started again";
}

TEST_F(TaskQueueTest, TakesEntriesFromAnotherThread) {
  constexpr int kCount = 500;
  int ran = 0;
  std::shared_ptr<ITask> last;
  std::thread other([&] {
    for (int i = 0; i < kCount; ++i) last = queue_->Enqueue([&] { ++ran; }, "entry");
  });
  WaitFor([&] { return ran == kCount; }, 1e6);
  other.join();
  EXPECT_TRUE(last->Done().Empty()) << "whoever drops it must not touch what belongs to the main thread";
}

TEST_F(TaskQueueTest, TellsAnotherThreadOfTheEnd) {
  constexpr int kCount = 2000;
  const auto entry = queue_->Enqueue([] {}, "entry");
  std::atomic<int> told = 0;
  std::atomic<bool> isOver = false;
  std::thread other([&] {
    const TaskHandler passing = [](TaskEnding) {};
    for (int i = 0; i < kCount; ++i) {
      entry->Done().Add(passing);
      entry->Done().Add([&](TaskEnding) { ++told; });
      entry->Done().Remove(passing);
    }
    isOver = true;
  });
  while (!isOver) entry->Done().Raise(TaskEnding::Done);
  other.join();
  told = 0;
  Frames(1);
  EXPECT_EQ(told, kCount);
}

TEST_F(TaskQueueTest, HandlesAllAtOnce) {
  int empty = 0;
  queue_->autoStart = false;
  queue_->QueueEmpty().Add([&] { ++empty; });
  queue_->Enqueue(Note("a"), "a");
  queue_->Enqueue([] { return EnumerableAction::FromActions({[] {}, [] {}}); }, "steps");
  queue_->Enqueue(Note("b"), "b");
  Frames(2);
  EXPECT_THAT(ran_, IsEmpty()) << "nobody has started it";
  queue_->HandleAll();
  EXPECT_THAT(ran_, ElementsAre("a 2", "b 2"));
  EXPECT_EQ(empty, 1);
  EXPECT_EQ(queue_->Count(), 0);
  queue_->ManualStart();
  queue_->ManualStart();
  EXPECT_TRUE(HasLogged("queue:TaskQueue.ManualStart called when queue already handling!"));
}

TEST_F(TaskQueueTest, WaitsAFrameBeforeEachEntryWhileInactive) {
  queue_->SetActive(false);
  queue_->Enqueue(Note("a"), "a");
  queue_->Enqueue(Note("b"), "b");
  Frames(5);
  EXPECT_THAT(ran_, ElementsAre("a 2", "b 3"));
}

}  // namespace
}  // namespace Orvane
