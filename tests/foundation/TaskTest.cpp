#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

#include "engine/core/Enum.h"
#include "engine/scene/Time.h"
#include "foundation/ControllerTask.h"
#include "foundation/CoreLogger.h"
#include "foundation/TaskFactory.h"
#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

Routine WaitFrames(int count) {
  for (int i = 0; i < count; ++i) co_await NextFrame();
}

Routine ThrowAfter(int waits) {
  co_await WaitFrames(waits);
  throw std::runtime_error("fault");
}

class TaskTest : public GameTest {
 protected:
  TaskTest() : factory_(SceneObject::Create("factory")->Add<TaskFactory>()) {
    ITaskFactory::SetDefault(factory_);
  }

  // Notes the ending and how many frames after the start it came.
  std::shared_ptr<ITask> Start(const std::shared_ptr<ITask>& task, float timeout = -1) {
    const int start = Time::Frame();
    return task->Start(
        [=, this](TaskEnding ending) {
          endings_.push_back(Format("{0} {1}", EnumName(ending), Time::Frame() - start));
        },
        timeout);
  }
  std::shared_ptr<ITask> FromRoutine(int frames) {
    return factory_->FromEnumerableAction([frames] { return WaitFrames(frames); });
  }

  Ref<TaskFactory> factory_;
  std::vector<std::string> endings_;
};

TEST_F(TaskTest, EndsOnceWithItsRoutine) {
  Start(FromRoutine(0));
  EXPECT_THAT(endings_, ElementsAre("Done 0")) << "within the start";
  const auto task = Start(FromRoutine(2));
  EXPECT_EQ(task->State(), TaskState::Started);
  Frames(5);
  EXPECT_THAT(endings_, ElementsAre("Done 0", "Done 2"));
  EXPECT_EQ(task->State(), TaskState::Done);
  task->Start();
  EXPECT_EQ(task->State(), TaskState::Started) << "it can run again";
}

TEST_F(TaskTest, HasTheResultOfItsOwnRun) {
  int next = 1;
  const auto action = EnumerableAction::Create<int>([] { return WaitFrames(2); }, [&] { return next++; });
  std::vector<int> results;
  const auto first = factory_->FromEnumerableAction(action), second = factory_->FromEnumerableAction(action);
  for (const auto& task : {first, second}) {
    task->ResultSet().Add([&](int result) { results.push_back(result); });
    Start(task);
    Frames(1);
  }
  Frames(5);
  EXPECT_THAT(results, ElementsAre(1, 2));
  EXPECT_EQ(first->Result(), 1);
  EXPECT_EQ(second->Result(), 2);
}

// What each pass looks at first: the end of the routine, then the time, then the wish to stop.
TEST_F(TaskTest, RanksEndingsOfOnePass) {
  struct Case {
    int frames;
    float timeout;
    bool isCancelled;
    const char* ending;
  };
  for (const Case& test : {Case{1, 0.001f, true, "Done 1"}, Case{9, 0.001f, true, "Timeout 1"},
                           Case{9, 0, true, "Cancelled 1"}, Case{9, 0.09f, false, "Timeout 6"}}) {
    endings_.clear();
    const auto task = Start(FromRoutine(test.frames), test.timeout);
    if (test.isCancelled) task->Cancel();
    Frames(10);
    EXPECT_THAT(endings_, ElementsAre(test.ending));
  }
}

TEST_F(TaskTest, TreatsExceptionsByItsPolicy) {
  struct Case {
    ExceptionHandling handling;
    int waits;
    const char* text;
  };
  const Case cases[] = {
      {ExceptionHandling::ReportAsError, 0,
       ":Error:                  Tasks:exception raised by task []: fault)\nStack:"},
      {ExceptionHandling::ReportAsError, 2, "exception raised by task [] during iteration #3: fault, "},
      {ExceptionHandling::Ignore, 1, ":Notice:                  Tasks:exception raised by task [] during"}};
  for (const Case& test : cases) {
    endings_.clear();
    ForgetLog();
    factory_->exceptionHandling = test.handling;
    Start(factory_->FromEnumerableAction([&] { return ThrowAfter(test.waits); }));
    Frames(4);
    EXPECT_THAT(endings_, ElementsAre(Format("Exception {0}", test.waits)));
    EXPECT_TRUE(HasLogged(test.text));
  }

  ExpectExceptions();
  endings_.clear();
  factory_->exceptionHandling = ExceptionHandling::Raise;
  const auto task = Start(factory_->FromEnumerableAction([] { return ThrowAfter(1); }));
  Frames(4);
  EXPECT_EQ(Count(LogKind::Exception), 1) << "the engine gets it";
  EXPECT_THAT(endings_, IsEmpty());
  EXPECT_EQ(task->State(), TaskState::Started);
}

TEST_F(TaskTest, HandlesWithoutWaiting) {
  EXPECT_EQ(FromRoutine(100)->Handle(), TaskEnding::Done);
  EXPECT_EQ(factory_->GetWaiter(10, 10)->Handle(), TaskEnding::Done);
}

TEST_F(TaskTest, WaitsSecondsThenFrames) {
  Start(factory_->GetWaiter(0, 0));
  Start(factory_->GetWaiter(0, 3));
  Start(factory_->GetWaiter(0.09f, 1));
  Start(factory_->GetWaiter(1, 0))->Cancel();
  Frames(60);
  EXPECT_THAT(endings_, ElementsAre("Done 0", "Cancelled 0", "Done 3", "Done 7"));
}

TEST_F(TaskTest, WaitsForThePredicate) {
  bool isReady = false;
  const auto task = Start(factory_->FromPredicate([&] { return isReady; }, "wait"));
  EXPECT_EQ(task->Name(), "wait");
  Frames(2);
  isReady = true;
  Frames(1);
  EXPECT_THAT(endings_, ElementsAre("Done 3"));
}

TEST_F(TaskTest, RunsTasksAtOnce) {
  const auto all = factory_->Parallelize({FromRoutine(3), FromRoutine(0), factory_->GetWaiter(0, 1)});
  EXPECT_EQ(all->Name(), "parallelization of 3 tasks");
  Start(all);
  const auto none = Start(factory_->Parallelize({}));
  EXPECT_EQ(none->Progress(), 1);
  Frames(5);
  EXPECT_THAT(endings_, ElementsAre("Done 0", "Done 3"));
  EXPECT_EQ(all->Progress(), 1) << "however long it took";
}

#if __has_feature(address_sanitizer)
int allocations = 0;

// Hundreds of tasks may run at a time.
TEST_F(TaskTest, AllocatesNothingWhileItWaits) {
  [[maybe_unused]] static const int counting = __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
  const auto action = EnumerableAction::Create<int>([] { return WaitFrames(100); }, [] { return 1; });
  for (int i = 0; i < 100; ++i) {
    FromRoutine(100)->Start();
    factory_->FromEnumerableAction(action)->Start();
  }
  Frames(50);
  allocations = 0;
  Frames(10);
  EXPECT_LT(allocations, 10 * 100) << "each task would make 10";
}
#endif

TEST_F(TaskTest, RunsTasksInTurn) {
  Start(factory_->Serialize({FromRoutine(0), FromRoutine(0)}));
  Frames(3);
  EXPECT_THAT(endings_, ElementsAre("Done 2"));

  const auto task = factory_->Serialize({});
  task->Start([&](TaskEnding) { EXPECT_EQ(task->State(), TaskState::Started) << "the event comes first"; });
  EXPECT_EQ(task->State(), TaskState::Done);

  endings_.clear();
  const auto running = FromRoutine(100), never = FromRoutine(0);
  const auto cancelled = Start(factory_->Serialize({FromRoutine(0), running, never}));
  Start(factory_->Serialize({FromRoutine(100)}), 0.06f);
  Frames(2);
  cancelled->Cancel();
  Time::SetScale(0);  // its time-out counts real time
  Frames(5);
  EXPECT_THAT(endings_, ElementsAre("Cancelled 3", "Timeout 4"));
  EXPECT_EQ(running->State(), TaskState::Done);
  EXPECT_EQ(never->State(), TaskState::Ready);
}

class Loading : public ControllerTask {
 public:
  int frames = 2;
  void Cancel() override {}

 protected:
  Routine Controller() override { return WaitFrames(frames); }
};

TEST_F(TaskTest, ControllerTasksEndAsTheirRoutineDoes) {
  int starts = 0;
  auto task = Make<Loading>();
  task->Starting().Add([&] { ++starts; });
  Start(task);
  task = Make<Loading>();
  task->frames = 100;
  Start(task, 0.06f);
  task = nullptr;  // it keeps itself alive
  Frames(10);
  EXPECT_EQ(starts, 1);
  EXPECT_THAT(endings_, ElementsAre("Done 2", "Timeout 4"));
}

TEST_F(TaskTest, WaitsForTheEngine) {
  const auto done = std::make_shared<Job>(), never = std::make_shared<Job>();
  done->Finish();
  Start(factory_->FromAsyncOperation(done));
  Start(factory_->FromAsyncOperation(never), 0);
  Start(factory_->FromAsyncOperation([&] { return never; }), 0.06f);
  Frames(10);
  EXPECT_THAT(endings_, ElementsAre("Timeout 0", "Done 1", "Timeout 4"));
  EXPECT_EQ(factory_->FromAsyncOperation(never)->Handle(), TaskEnding::Timeout);

  endings_.clear();
  Start(factory_->FromAsyncOperation([] { return Scenes::LoadAsync("no such scene"); }));
  EXPECT_THAT(endings_, ElementsAre("Exception 0"));
}

// ---- What the factory is below: a runner of routines and a dispatcher

TEST_F(TaskTest, WaitsForTasksByRoutine) {
  const auto quick = FromRoutine(0), unstarted = FromRoutine(0);
  const RoutineHandle wait = factory_->StartWait(quick),
                      both = factory_->Concat(wait, factory_->StartWait(FromRoutine(2)));
  const RoutineHandle limited = factory_->Wait(unstarted, 0.06f), endless = factory_->Wait(unstarted);
  EXPECT_FALSE(wait.Ended());
  Frames(1);
  EXPECT_TRUE(wait.Ended());
  EXPECT_FALSE(both.Ended());
  Frames(9);
  EXPECT_TRUE(both.Ended());
  EXPECT_TRUE(limited.Ended());
  EXPECT_FALSE(endless.Ended());
  EXPECT_THROW(factory_->StartCoroutine(RoutineFactory()), AssertionFailed);
}

TEST_F(TaskTest, DispatchesActionsSomeFramesLater) {
  std::vector<int> ran;
  const auto dispatcher = SceneObject::Create("dispatcher")->Add<FrameDispatcher>();
  dispatcher->actionsPerIteration = 3;
  for (const int delay : {3, 1, 0, 1, -5}) dispatcher->Post([&, delay] { ran.push_back(delay); }, delay);
  dispatcher->Post([] { throw std::runtime_error("fault"); }, 1);
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 0)) << "the pass takes in three";
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 0, 1, -5));
  Frames(3);
  EXPECT_THAT(ran, ElementsAre(1, 0, 1, -5, 3));
  EXPECT_EQ(Count(LogKind::Error), 1);
  EXPECT_TRUE(HasLogged("Error in Dispatcher Action: fault\n Stack Trace:"));

  // One that starts a loop of its own runs a pass inside this one.
  ran.clear();
  dispatcher->Post(
      [&] {
        ran.push_back(1);
        dispatcher->StartLoop();
      },
      1);
  Frames(3);
  EXPECT_THAT(ran, ElementsAre(1));
}

TEST_F(TaskTest, TheFirstRunnerIsTheSharedOne) {
  EXPECT_TRUE(CoroutineFactory::Instance() == factory_) << "in the frame in which it was made, too";
}

}  // namespace
}  // namespace Orvane
