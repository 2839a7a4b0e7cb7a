/*
 * Pins down when the handlers of a component run, and that objects may be created, moved, copied
 * and destroyed from inside them. Tracer writes a line to a shared trace for each handler and then
 * runs an optional action, with which a test changes the tree at that very moment. Tests empty the
 * trace after the set-up and compare the rest as an exact sequence. Destroy leaves the target
 * usable until the next frame step, while DestroyNow ends it within the call. The last test mixes
 * such changes at random.
 */
#include <map>

#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> trace;

// Writes down which of its handlers run, and does one thing in one of them.
class Tracer : public Component {
 public:
  std::string label;
  // Missing from Members, so a copy made by Instantiate comes without it and just writes its
  // trace.
  std::function<void(const std::string&)> act;

  void OnCreated() override { Note("created"); }
  void OnActivated() override { Note("on"); }
  void OnDeactivated() override { Note("off"); }
  void OnStarted() override { Note("started"); }
  void OnFrame() override {
    EXPECT_TRUE(IsOn());
    Note("frame");
  }
  void OnLateFrame() override { Note("late"); }
  void OnDestroyed() override { Note("destroyed"); }
  void OnSceneLoaded(int) override { Note("loaded"); }
  void Members(MemberList& list) override {
    Component::Members(list);
    list("label", label);
    list("other", other);
  }
  // Listed as a member, so a copy has to translate it: to the copied partner if that was copied
  // too, else it stays as it is.
  Ref<Tracer> other;

 private:
  void Note(const std::string& what) {
    // In every test: on and off take turns between the first handler and the last.
    static const std::map<std::string, std::string> before = {
        {"created", "new"}, {"on", "created, off"}, {"off", "on"}, {"destroyed", "created, off"}};
    // The text lists the states from which a handler may follow. After "on" just "off" fits, so a
    // component that is on cannot be destroyed without being switched off first. Nothing lists
    // "destroyed", so a later "on" or "off" fails. Started, frame and late are not checked here.
    if (const auto known = before.find(what); known != before.end()) {
      EXPECT_THAT(known->second, testing::HasSubstr(state_)) << "before " << what;
      state_ = what;
    }
    trace.push_back((label.empty() ? Host().Name() : label) + " " + what);
    // Comes after the trace, so a handler whose action throws or destroys its object has still
    // been written down.
    if (act) act(what);
  }
  std::string state_ = "new";
};

class LifeCycleTest : public GameTest {
 protected:
  LifeCycleTest() {
    // The scene texts name the type as "Tracer", which has to be registered before they are read.
    Types::Add<Tracer>("Tracer");
    trace.clear();
  }
  std::vector<std::string> Take() { return std::exchange(trace, {}); }
};

TEST_F(LifeCycleTest, HandlersRunInOrder) {
  auto object = SceneObject::Create("a");
  auto tracer = object->Add<Tracer>();
  EXPECT_THAT(Take(), ElementsAre("a created", "a on"));
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("a started", "a frame", "a late"));
  tracer->SetEnabled(false);
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("a off"));
  object->SetActive(false);
  // On needs both an enabled component and an active object, so this alone calls nothing. When it
  // comes on again, "started" is not repeated.
  tracer->SetEnabled(true);
  EXPECT_THAT(Take(), IsEmpty());
  object->SetActive(true);
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("a on", "a frame", "a late"));
  Destroy(object);
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("a off", "a destroyed"));
  EXPECT_FALSE(object);
  EXPECT_FALSE(tracer);
  // A reference notices that its target is gone and throws on access instead of reaching freed
  // memory.
  EXPECT_THROW(tracer->SetEnabled(true), MissingObject);
}

TEST_F(LifeCycleTest, ACopyIsWholeBeforeItsFirstHandler) {
  auto source = SceneObject::Create("p");
  source->SetActive(false);
  auto child = SceneObject::Create("c", source);
  auto first = source->Add<Tracer>();
  auto second = child->Add<Tracer>();
  // The two point at each other, so whichever is copied first refers to something not copied yet.
  first->other = second;
  second->other = first;
  source->SetActive(true);
  Take();

  auto copy = Instantiate(*source);
  EXPECT_THAT(Take(), ElementsAre("p(Clone) created", "p(Clone) on", "c created", "c on"));
  auto copied = copy->Get<Tracer>();
  EXPECT_EQ(copied->other, copy->Child("c")->Get<Tracer>());
  EXPECT_EQ(copied->other->other, copied);
}

TEST_F(LifeCycleTest, InactiveObjectsAreCreatedAtTheirFirstActivation) {
  // "b" is inactive and gets no handler at all. The order of -1 moves "c" ahead in starting, while
  // created, loaded, frame and late keep the order of the scene.
  LoadScene(R"({"objects": [
    {"name": "a", "components": [{"Tracer": {}}], "children": [
      {"name": "b", "active": false, "components": [{"Tracer": {}}]}]},
    {"name": "c", "components": [{"Tracer": {}, "order": -1}]}]})");
  EXPECT_THAT(Take(), ElementsAre("a created", "a on", "c created", "c on", "a loaded", "c loaded",
                                  "c started", "a started", "a frame", "c frame", "a late", "c late"));
  // Added by code, a component is ready at once, wherever it is.
  auto later = Find("a")->Child("b")->Add<Tracer>();
  later->label = "later";
  EXPECT_THAT(Take(), ElementsAre("b created"));
  Find("a")->Child("b")->SetActive(true);
  EXPECT_THAT(Take(), ElementsAre("b created", "b on", "later on"));
}

// Destroys its object before anything else of it has run.
class Hasty : public Tracer {
 public:
  void OnCreated() override {
    Tracer::OnCreated();
    // Destroy just marks the object, so "on" still follows, but "started" and "frame" no longer
    // do.
    Destroy(Host());
  }
};

TEST_F(LifeCycleTest, AnObjectMayDestroyItselfInItsFirstHandler) {
  auto object = SceneObject::Create("a");
  auto hasty = object->Add<Hasty>();
  EXPECT_TRUE(hasty) << "it lives until the end of the frame";
  Frames(2);
  EXPECT_FALSE(object);
  EXPECT_THAT(Take(), ElementsAre("a created", "a on", "a off", "a destroyed"));
}

class Fatal : public Component {
 public:
  // Unlike Hasty, it ends the object within the call, while the component that asked for it is
  // still being added.
  void OnCreated() override { DestroyNow(Host()); }
};
class Needy : public Tracer {};

TEST_F(LifeCycleTest, WhatEndedBeforeItsFirstHandlerGetsNone) {
  // Fatal is added first as a requirement, and its handler ends the object. Add then has to give
  // back an empty reference, and Needy, which was never created, must not be told of its end
  // either.
  Types::Add<Needy>("Needy").Requires<Fatal>();
  EXPECT_FALSE(SceneObject::Create("a")->Add<Needy>());
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(LifeCycleTest, WhatEndsIsNotSwitchedOnAgain) {
  auto tracer = SceneObject::Create("a")->Add<Tracer>();
  // Enabling it again during "off" would bring an "on" after the last "off", which the check in
  // Note would report as well.
  tracer->act = [&](const std::string& what) {
    if (what != "off") return;
    tracer->SetEnabled(false);
    tracer->SetEnabled(true);
  };
  DestroyNow(tracer->Host());
  EXPECT_THAT(Take(), ElementsAre("a created", "a on", "a off", "a destroyed"));
}

TEST_F(LifeCycleTest, WhatAHandlerAddsJoinsAtOnce) {
  auto first = SceneObject::Create("a")->Add<Tracer>();
  // What is added while others start is started at once and gets its frame. What is added during
  // the frame gets no frame any more, but is started before the late frame and takes part in that.
  // Both show "a created", since the label is set after Add has already run the first handlers.
  first->act = [&](const std::string& what) {
    if (what == "started") first->Host().Add<Tracer>()->label = "b";
    if (what == "frame") first->Host().Add<Tracer>()->label = "c";
    if (what == "frame") first->act = nullptr;
  };
  Take();
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("a started", "a created", "a on", "b started", "a frame", "a created",
                                  "a on", "b frame", "c started", "a late", "b late", "c late"));
}

TEST_F(LifeCycleTest, AHandlerThatThrowsHarmsNobodyElse) {
  ExpectExceptions();
  std::vector<Ref<Tracer>> tracers;
  for (const char* name : {"a", "b", "c"}) tracers.push_back(SceneObject::Create(name)->Add<Tracer>());
  Frames(1);
  Take();
  tracers[1]->act = [](const std::string& what) {
    if (what == "frame") throw std::runtime_error("broken toy");
  };
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("a frame", "b frame", "c frame", "a late", "b late", "c late"));
  EXPECT_TRUE(HasLogged("b (Tracer): runtime_error: broken toy"));

  ForgetLog();
  Event<> event;
  // Calls the handler as a plain listener, to show that an exception is caught per listener and
  // logged with the object's name here too.
  for (const auto& tracer : tracers) event.Add(tracer, &Tracer::OnFrame);
  event.Raise();
  EXPECT_THAT(Take(), ElementsAre("a frame", "b frame", "c frame"));
  EXPECT_TRUE(HasLogged("b (Tracer): runtime_error: broken toy")) << "listeners are treated the same";
}

TEST_F(LifeCycleTest, EndHandlersSeeTheWholeBatch) {
  auto a = SceneObject::Create("a")->Add<Tracer>();
  auto b = SceneObject::Create("b")->Add<Tracer>();
  auto c = SceneObject::Create("c")->Add<Tracer>();
  Take();
  bool sawOther = false;
  // The batch is still being worked through when this adds to it, so "c" must go in the same frame
  // and not a frame later.
  a->act = [&](const std::string& what) {
    if (what == "destroyed") Destroy(c->Host());
  };
  // "a" was destroyed first and its end handler has run, but its reference must hold until the end
  // handlers of the batch are through.
  b->act = [&](const std::string& what) {
    if (what == "destroyed") sawOther = static_cast<bool>(a);
  };
  Destroy(a->Host());
  Destroy(b->Host());
  Frames(1);
  EXPECT_TRUE(sawOther);
  EXPECT_FALSE(c) << "what an end handler destroys goes in the same step";
}

TEST_F(LifeCycleTest, DestroyNowHidesTheTargetAtOnce) {
  auto parent = SceneObject::Create("p");
  auto child = SceneObject::Create("c", parent);
  auto tracer = child->Add<Tracer>();
  Take();
  bool isStillUsable = false;
  // Asked from inside the end handler, the reference still works; after the call it is empty and
  // the parent has lost its child.
  tracer->act = [&](const std::string& what) {
    if (what == "destroyed") isStillUsable = static_cast<bool>(tracer);
  };
  DestroyNow(child);
  EXPECT_TRUE(isStillUsable);
  EXPECT_FALSE(tracer);
  EXPECT_EQ(parent->ChildCount(), 0);
}

TEST_F(LifeCycleTest, DelayedDestructionCountsGameTime) {
  auto object = SceneObject::Create("a"), now = SceneObject::Create("b");
  const auto tracer = now->Add<Tracer>();
  Destroy(object, 0.1f);
  // The transform belongs to the object for life, so this is refused with a message, and the
  // object keeps its own delay.
  Destroy(Ref<Component>(&object->Transform()), 0.01f);
  EXPECT_TRUE(HasLogged("cannot be destroyed without its object"));
  Destroy(now, 0);
  Take();
  Time::SetScale(0);
  Frames(10);
  EXPECT_THAT(Take(), ElementsAre("b off", "b destroyed")) << "without a delay it gets no frame any more";
  EXPECT_TRUE(object);
  Time::SetScale(1);
  // 0.1 s are 6 frames at 60 a second. The 10 frames at scale 0 did not count, so it is there
  // after 5 and gone after 6.
  Frames(5);
  EXPECT_TRUE(object);
  Frames(1);
  EXPECT_FALSE(object);
}

// What a routine leaves behind is undone by destructors, which run in the middle of a change of the tree.
struct Undo {
  std::function<void()> act;
  ~Undo() { act(); }
};

Routine ActWhenStopped(std::function<void()> act) {
  // A local of the coroutine, destroyed with its frame when the routine is stopped at the wait.
  // The wait is far longer than the tests run, so act runs by stopping and not by finishing.
  const Undo undo{std::move(act)};
  co_await Seconds(100);
}

TEST_F(LifeCycleTest, AStoppedRoutineMayChangeTheTree) {
  for (const bool isDestroyed : {false, true}) {
    auto parent = SceneObject::Create("p");
    std::vector<Ref<SceneObject>> children;
    for (int i = 0; i < 5; ++i) children.push_back(SceneObject::Create("c", parent));
    for (int i = 0; i < 5; ++i) {
      // Stopping a child destroys the next one in the ring, whose routine then stops as well, and
      // so on. Each adds nine objects to the parent whose children are being walked through at
      // that time. Five routines that run once each leave 5 * 9 = 45, with none of the old
      // children among them.
      children[static_cast<std::size_t>(i)]->Add<Tracer>()->Run(ActWhenStopped([=] {
        DestroyNow(children[static_cast<std::size_t>((i + 1) % 5)]);
        for (int k = 0; k < 9; ++k) SceneObject::Create("new", parent)->Add<Tracer>();
      }));
    }
    if (isDestroyed) {
      Destroy(parent);
    } else {
      parent->SetActive(false);
    }
    EXPECT_EQ(parent->ChildCount(), 45) << "each ended its neighbour";
    Frames(1);
    // Deactivating stops the routines as well but leaves the parent alive; destroying removes it
    // with its 45 new children.
    EXPECT_EQ(static_cast<bool>(parent), !isDestroyed);
  }
}

TEST_F(LifeCycleTest, WhatAStoppedRoutineHidesElsewhereIsSwitchedOffToo) {
  auto hidden = SceneObject::Create("hidden"), parent = SceneObject::Create("p");
  auto child = SceneObject::Create("c", parent);
  hidden->SetActive(false);
  child->Add<Tracer>();
  // Moves the child away while the parent is being switched off. It is then no longer below that
  // parent, but its new place is inactive too, so it must get its "off" exactly once.
  parent->Add<Tracer>()->Run(ActWhenStopped([=] { child->SetParent(hidden); }));
  Take();
  parent->SetActive(false);
  EXPECT_THAT(Take(), ElementsAre("c off", "p off"));
}

TEST_F(LifeCycleTest, AnEndHandlerMayAddToWhatIsEndingAndDestroyMore) {
  std::vector<Ref<SceneObject>> more;
  for (int i = 0; i < 50; ++i) more.push_back(SceneObject::Create("more"));
  auto first = SceneObject::Create("first");
  // Lies below "first" and is destroyed a second time by the loop, so ending something twice has
  // to be harmless.
  more.push_back(SceneObject::Create("below", first));
  auto second = SceneObject::Create("second")->Add<Tracer>();
  second->act = [&](const std::string& what) {
    if (what != "destroyed") return;
    // Adds to an object that is ending itself. The new component still gets its end handler, which
    // then destroys 51 more objects. All of that must be finished within one frame, although the
    // list of things to end grows while it is worked off.
    first->Add<Tracer>()->act = [&](const std::string& late) {
      if (late != "destroyed") return;
      for (const auto& object : more) Destroy(object);
    };
  };
  Destroy(first);
  Destroy(second->Host());
  Frames(1);
  for (const auto& object : more) ASSERT_FALSE(object);
}

TEST_F(LifeCycleTest, ACopyTakesNoListenersAndKeepsWhatLiesOutside) {
  auto outside = SceneObject::Create("outside")->Add<Tracer>();
  auto source = SceneObject::Create("s");
  auto tracer = source->Add<Tracer>();
  tracer->other = outside;
  tracer->label = "living";
  tracer->act = [](const std::string&) {};
  // The switched-off state is copied too, and the copy must not be turned on by being created.
  tracer->SetEnabled(false);
  source->Transform().SetLocalRotation(FromAngles({89.99f, 30, 20}));
  source->SetTag("tag");
  Scenes::KeepAlive(source);
  auto copied = Instantiate(*source, {1, 2, 3}, source->Transform().Rotation())->Get<Tracer>();
  EXPECT_EQ(copied->other, outside);
  EXPECT_EQ(copied->label, "living");
  EXPECT_FALSE(copied->act || copied->Enabled());
  EXPECT_EQ(copied->Host().Tag(), "tag");
  EXPECT_EQ(copied->Host().Transform().Position(), Vector3(1, 2, 3));
  // Loading an empty scene ends what is not kept alive. Keeping belongs to the object it was asked
  // for and does not pass to copies.
  LoadScene(R"({"objects": []})");
  EXPECT_TRUE(source);
  EXPECT_FALSE(copied) << "the copy is not kept";
}

TEST_F(LifeCycleTest, AChildMovedOutOfADestroyedParentLives) {
  auto parent = SceneObject::Create("p");
  auto child = SceneObject::Create("c", parent);
  child->Add<Tracer>();
  Frames(1);
  Destroy(parent);
  // What goes with the parent is decided when the frame step ends it, not when Destroy is called,
  // so leaving in between saves the child.
  child->SetParent(nullptr);
  Take();
  Frames(1);
  EXPECT_FALSE(parent);
  EXPECT_THAT(Take(), ElementsAre("c frame", "c late"));
}

// As rectangles do when something of the interface is added.
class OtherTransform : public Transform {};

TEST_F(LifeCycleTest, WhatHasEndedDoesNotComeBackWithAnotherTransform) {
  const auto parent = SceneObject::Create("parent"), child = SceneObject::Create("child", parent);
  child->Add<Tracer>()->act = [child](const std::string& what) {
    if (what != "destroyed") return;
    // Another transform replaces the present one, and the move below makes the child a root.
    // Neither may bring it back into the scene, since its end handler has already run.
    child->Add<OtherTransform>();
    child->SetParent(nullptr);
  };
  Destroy(parent);
  Frames(1);
  EXPECT_FALSE(child);
}

TEST_F(LifeCycleTest, KeptObjectsSurviveAndTheRestGoesFirst) {
  LoadScene(R"({"objects": [{"name": "old", "components": [{"Tracer": {}}]}]})");
  auto kept = SceneObject::Create("kept");
  auto below = SceneObject::Create("below", kept);
  Scenes::KeepAlive(kept);
  Take();
  // The old scene must be gone completely before the first handler of the new one runs, or two
  // scenes would meet.
  LoadScene(R"({"objects": [{"name": "new", "components": [{"Tracer": {}}]}]})");
  EXPECT_TRUE(below);
  EXPECT_THAT(Take(), ElementsAre("old off", "old destroyed", "new created", "new on", "new loaded",
                                  "new started", "new frame", "new late"));
  EXPECT_EQ(Scenes::Find("new")->Name(), "new");
  EXPECT_EQ(Scenes::Find("kept/below"), below);
}

// Any order of changes inside handlers, routines and events must be harmless.
TEST_F(LifeCycleTest, RandomChangesInsideHandlers) {
  ExpectExceptions();
  for (int seed = 0; seed < 30; ++seed) {
    engine::Random::Generator random(static_cast<std::uint64_t>(seed));
    std::vector<Ref<SceneObject>> objects;
    Event<> event;
    int budget = 0;
    std::function<void()> change = [&] {
      // A change runs handlers, which may ask for further changes. The budget of 20 a frame ends
      // such chains, which could otherwise go on without end.
      if (--budget < 0) return;
      // Gives back a copy of the reference, since a change may add to the vector and move its
      // contents. The upper bound of Int is not included, or the index could lie past the end.
      auto pick = [&] {
        return objects[static_cast<std::size_t>(random.Int(0, static_cast<int>(objects.size())))];
      };
      auto object = pick(), other = pick();
      switch (random.Int(0, 10)) {
        case 0:
          return Destroy(object);
        case 1:
          return DestroyNow(object);
        case 2:
          if (object) object->SetActive(!object->Active());
          return;
        case 3:
        case 4:
          // An object must not be hung below its own descendant, as that would make a ring.
          if (object && other && !other->IsBelow(*object)) object->SetParent(other);
          return;
        case 5:
          if (object) object->SetParent(nullptr);
          return;
        case 6:
          if (object) objects.push_back(Instantiate(*object));
          return;
        case 7:
          if (object && object->Get<Tracer>()) Destroy(object->Get<Tracer>());
          return;
        case 8:
          if (object && object->Get<Tracer>()) object->Get<Tracer>()->StopAll();
          return;
        default:
          event.Raise();
      }
    };
    // Takes its action as a parameter, which the coroutine keeps in its own frame. The three waits
    // bring changes at different points of a frame.
    auto wander = [](std::function<void()> act) -> Routine {
      for (;;) {
        co_await NextFrame();
        act();
        co_await Seconds(0.03f);
        act();
        co_await EndOfFrame();
        act();
      }
    };
    for (int i = 0; i < 25; ++i) {
      auto object = SceneObject::Create("o" + std::to_string(i));
      auto tracer = object->Add<Tracer>();
      // One handler in twelve changes something. Copies made on the way have no action and no
      // routine, so the number of troublemakers does not grow.
      tracer->act = [&](const std::string&) {
        if (random.Int(0, 12) == 0) change();
      };
      tracer->Run(wander(change));
      // The listener may outlive its tracer, so it looks first.
      event.Add([&, tracer] {
        if (tracer) change();
      });
      objects.push_back(object);
    }
    for (int frame = 0; frame < 60; ++frame) {
      budget = 20;
      Frames(1);
    }
    // With no budget left the end handlers change nothing more. Shutdown has to come before the
    // end of the round, because actions, listeners and routines refer to locals of this loop.
    budget = 0;
    FrameLoop::Shutdown();
    for (const auto& object : objects) ASSERT_FALSE(object);
  }
}

}  // namespace
}  // namespace engine
