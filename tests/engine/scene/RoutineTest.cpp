#include "engine/assets/WebRequest.h"
#include "engine/core/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> trace;

struct OnExit {
  std::string text;
  ~OnExit() { trace.push_back(text); }
};

class Actor : public Component {};

class RoutineTest : public GameTest {
 protected:
  RoutineTest() : actor(SceneObject::Create("actor")->Add<Actor>()) { trace.clear(); }
  std::vector<std::string> Take() { return std::exchange(trace, {}); }
  Ref<Actor> actor;
};

Routine Steps(std::string name, int count) {
  for (int i = 0; i < count; ++i) {
    trace.push_back(name + std::to_string(i));
    co_await NextFrame();
  }
  trace.push_back(name + " end");
}

Routine WaitAndSay(float seconds, std::string text) {
  co_await Seconds(seconds);
  trace.push_back(text);
}

Routine Outer() {
  trace.push_back("outer");
  co_await Steps("inner", 1);
  trace.push_back("outer goes on");
}

Routine Throwing() {
  co_await NextFrame();
  throw std::runtime_error("no");
}

Routine WaitForHandle(RoutineHandle handle) {
  co_await handle;
  trace.push_back("saw the end");
}

TEST_F(RoutineTest, TheFirstStepRunsInsideTheCall) {
  const auto handle = actor->Run(Steps("a", 1));
  EXPECT_THAT(Take(), ElementsAre("a0"));
  EXPECT_FALSE(handle.Ended());
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("a end"));
  EXPECT_TRUE(handle.Ended());
}

TEST_F(RoutineTest, WaitsEndByDueTimeThenByStart) {
  actor->Run(WaitAndSay(0.2f, "second"));
  actor->Run(WaitAndSay(0.1f, "first"));
  actor->Run(WaitAndSay(0.2f, "third"));
  actor->Run(WaitAndSay(0, "at once"));
  EXPECT_THAT(Take(), IsEmpty());
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("at once"));
  Frames(11);
  EXPECT_THAT(Take(), ElementsAre("first", "second", "third"));
}

TEST_F(RoutineTest, WaitsOfAllKindsThatEndTogetherKeepOneOrder) {
  auto real = [](float seconds, std::string text) -> Routine {
    co_await RealSeconds(seconds);
    trace.push_back(text);
  };
  auto next = [](std::string text) -> Routine {
    co_await NextFrame();
    trace.push_back(text);
  };
  const auto frame = static_cast<float>(kFrame);
  Frames(3);
  actor->Run(WaitAndSay(2 * frame, "begun a frame before"));
  Frames(1);
  actor->Run(next("1"));
  actor->Run(real(frame, "2"));
  actor->Run(WaitAndSay(frame, "3"));
  actor->Run(next("4"));
  actor->Run(WaitAndSay(frame / 2, "due earlier"));
  actor->Run(real(frame / 4, "due first"));
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("due first", "due earlier", "begun a frame before", "1", "2", "3", "4"));
}

TEST_F(RoutineTest, AnInnerRoutineIsAPartOfTheOuterOne) {
  actor->Run(Outer());
  EXPECT_THAT(Take(), ElementsAre("outer", "inner0"));
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("inner end", "outer goes on"));
}

TEST_F(RoutineTest, TimeScaleZeroHaltsGameTimeOnly) {
  auto real = []() -> Routine {
    co_await RealSeconds(0.05f);
    trace.push_back("real");
  };
  actor->Run(WaitAndSay(0.05f, "game"));
  actor->Run(real());
  Time::SetScale(0);
  Frames(10);
  EXPECT_THAT(Take(), ElementsAre("real"));
  EXPECT_EQ(Time::Delta(), 0);
  EXPECT_GT(Time::UnscaledDelta(), 0) << "buttons and lists move in a pause, too";
  Time::SetScale(1);
  Frames(3);
  EXPECT_THAT(Take(), ElementsAre("game"));
}

TEST_F(RoutineTest, StoppingRunsDestructors) {
  auto guarded = [](std::string text) -> Routine {
    OnExit exit{text};
    co_await Seconds(100);
  };
  auto outer = [](Routine inner) -> Routine { co_await std::move(inner); };
  const auto handle = actor->Run(outer(guarded("by handle")));
  actor->Run(guarded("by name"), "lock");
  actor->Run(guarded("by deactivation"));
  for (int i = 0; i < 2; ++i) actor->Run(WaitForHandle(handle));
  actor->Stop(handle);
  actor->Stop("lock");
  EXPECT_THAT(Take(), ElementsAre("by handle", "by name"));
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("saw the end", "saw the end"));
  actor->SetEnabled(false);
  EXPECT_THAT(Take(), IsEmpty()) << "a disabled component's routines go on";
  actor->Host().SetActive(false);
  EXPECT_THAT(Take(), ElementsAre("by deactivation"));
  EXPECT_EQ(Count(LogKind::Warning), 0);
  EXPECT_TRUE(actor->Run(Steps("never", 1)).Ended());
  EXPECT_THAT(Take(), IsEmpty());
  EXPECT_TRUE(HasLogged("does not run: its object is switched off")) << "who waits for it must learn why";
}

TEST_F(RoutineTest, ARoutineThatStopsItselfFinishesItsStep) {
  auto suicidal = [](Ref<Actor> actor) -> Routine {
    OnExit exit{"cleaned up"};
    co_await NextFrame();
    actor->StopAll();
    trace.push_back("still here");
    co_await NextFrame();
    trace.push_back("never");
  };
  actor->Run(suicidal(actor));
  Frames(3);
  EXPECT_THAT(Take(), ElementsAre("still here", "cleaned up"));
}

TEST_F(RoutineTest, AnExceptionEndsThatRoutineOnly) {
  ExpectExceptions();
  auto outer = []() -> Routine {
    co_await Throwing();
    trace.push_back("outer goes on");
  };
  const auto broken = actor->Run(Throwing());
  actor->Run(WaitForHandle(broken));
  actor->Run(outer());
  Frames(2);
  EXPECT_THAT(Take(), ElementsAre("saw the end", "outer goes on"));
  EXPECT_EQ(Count(LogKind::Exception), 2);
  EXPECT_TRUE(HasLogged("actor (Actor): runtime_error: no"));
}

TEST_F(RoutineTest, SteppedByHand) {
  Routine routine = Outer();
  EXPECT_TRUE(routine.Step());
  EXPECT_FALSE(routine.Step());
  EXPECT_FALSE(routine.Step());
  EXPECT_THAT(Take(), ElementsAre("outer", "inner0", "inner end", "outer goes on"));
  Routine broken = Throwing();
  EXPECT_TRUE(broken.Step());
  EXPECT_THROW(broken.Step(), std::runtime_error);

  Routine waiting = WaitAndSay(5, "done");
  waiting.Step();
  EXPECT_EQ(waiting.Current().until, Wait::Until::GameTime);
  EXPECT_EQ(waiting.Current().seconds, 5);
  // One that was stepped by hand can still become a part of another.
  auto rest = [](Routine started) -> Routine {
    co_await std::move(started);
    trace.push_back("rest");
  };
  Routine begun = Steps("b", 2);
  begun.Step();
  actor->Run(rest(std::move(begun)));
  Frames(2);
  EXPECT_THAT(Take(), ElementsAre("b0", "b1", "b end", "rest"));
}

TEST_F(RoutineTest, JobsAreAwaited) {
  auto wait = [](std::shared_ptr<Job> job) -> Routine {
    co_await job;
    trace.push_back("done");
  };
  auto job = std::make_shared<Job>();
  actor->Run(wait(job));
  actor->Run(wait(nullptr));
  Frames(3);
  EXPECT_THAT(Take(), ElementsAre("done")) << "an empty job is one frame";
  job->Finish();
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("done"));
}

struct Work {
  std::function<bool()> isDone;
  bool Done() const { return isDone(); }
};

TEST_F(RoutineTest, AskingWhetherWorkIsDoneMayStartMore) {
  const auto wait = [](std::shared_ptr<Work> work) -> Routine {
    co_await work;
    trace.push_back("done");
  };
  const auto endless = std::make_shared<Work>([] { return false; });
  const auto startMore = [&] {
    for (int i = 0; i < 20; ++i) actor->Run(wait(endless));
  };
  startMore();
  actor->Run(wait(std::make_shared<Work>([&, asked = 0]() mutable {
    if (++asked == 1) return false;
    startMore();
    return true;
  })));
  Frames(2);
  EXPECT_THAT(Take(), ElementsAre("done"));
}

TEST_F(RoutineTest, WebRequestsAreAwaited) {
  auto read = [](std::string path) -> Routine {
    const WebRequest request = WebRequest::Get(path);
    co_await request;
    trace.push_back(request.Text());
  };
  const auto file = Folder() / "letter.txt";
  Files::Write(file, "hello");
  const auto handle = actor->Run(read(file));
  WaitFor([&] { return handle.Ended(); });
  EXPECT_THAT(Take(), ElementsAre("hello"));
}

// One frame as a whole: every step once, in its order.
class Order : public Component {
 public:
  void OnStarted() override { trace.push_back("started"); }
  void OnFixedStep() override {
    if (!hasStepped_) trace.push_back("fixed step");
    hasStepped_ = true;
  }
  void OnFrame() override { trace.push_back("frame"); }
  void OnLateFrame() override {
    trace.push_back("late frame");
    if (!hasStepped_) return;
    Destroy(Host());
  }
  void OnDestroyed() override { trace.push_back("destroyed"); }

 private:
  bool hasStepped_ = false;
};

class Arrival : public Component {
 public:
  void OnCreated() override { trace.push_back("new scene"); }
};

TEST_F(RoutineTest, TheFrameHasOneOrder) {
  Types::Add<Arrival>("Arrival");
  static bool isOn = false;
  static bool isHooked = false;
  if (!std::exchange(isHooked, true)) {
    const std::pair<Stage, const char*> stages[] = {
        {Stage::Input, "input"},       {Stage::Messages, "messages"}, {Stage::Pointers, "pointers"},
        {Stage::Gestures, "gestures"}, {Stage::Tweens, "tweens"},     {Stage::Animation, "animation"},
        {Stage::Draw, "draw"}};
    for (const auto& [stage, name] : stages) {
      FrameLoop::Add(stage, [name = std::string(name)] {
        if (isOn) trace.push_back(name);
      });
    }
  }
  auto routine = []() -> Routine {
    co_await NextFrame();
    trace.push_back("routine");
    co_await EndOfFrame();
    trace.push_back("end of frame");
  };
  Time::Simulate(Time::kFixedStep);  // so that every frame has a fixed step
  Frames(2);
  actor->Run(routine());
  Scenes::KeepAlive(actor->Host());
  Scenes::Offer("Next", [] {
    return std::string(R"({"objects": [{"name": "new", "components": [{"Arrival": {}}]}]})");
  });
  auto early = SceneObject::Create("early");
  early->Add<Order>();
  Scenes::KeepAlive(early);
  Scenes::Load("Next");
  isOn = true;
  Frames(1);
  isOn = false;
  Scenes::Withdraw("Next");
  EXPECT_EQ(Scenes::Name(), "Next");
  EXPECT_THAT(Take(), ElementsAre("input", "started", "new scene", "messages", "pointers", "gestures",
                                  "fixed step", "frame", "tweens", "routine", "animation", "late frame",
                                  "destroyed", "draw", "end of frame"));
}

}  // namespace
}  // namespace engine
