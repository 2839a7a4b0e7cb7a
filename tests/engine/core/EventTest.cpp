/*
 * Checks weak references, comparable callbacks and events whose handlers may change, fail or end
 * things during a call. Handlers append to one shared trace, and the tests take it and compare its
 * order. Tests that expect a failure put a log handler in place first, since an event reports what
 * its handlers throw to the log and does not pass it on to the caller of Raise.
 */
#include "engine/core/Event.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Members.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> trace;

class Listener : public Object {
 public:
  explicit Listener(std::string name) : name(std::move(name)) {}
  void Hear(const std::string& what) { trace.push_back(name + " " + what); }
  std::string name;
};

class EventTest : public testing::Test {
 protected:
  // The trace outlives each test, so whatever a failed test left in it must go first.
  EventTest() { trace.clear(); }
  // Taking also empties the trace, so the next check sees new entries only.
  std::vector<std::string> Take() { return std::exchange(trace, {}); }
};

// An interface that knows nothing of Object. A reference to it must find the Object part of its
// target at run time, which Known has and Plain lacks.
struct Named {
  virtual ~Named() = default;
};
class Plain : public Named {};
class Known : public Object, public Named {};

TEST_F(EventTest, RefsReadAsNoneOnceTheirTargetIsGone) {
  auto known = std::make_shared<Known>();
  const Ref<Named> byInterface(known);
  const Ref<Known> byClass = byInterface.As<Known>();
  EXPECT_EQ(byInterface, byClass);
  const Known copy = *known;
  // The copy is alive on its own. If copying an Object also copied what references follow, both
  // would appear to be one target.
  EXPECT_NE(Ref<const Known>(&copy).Target(), byClass.Target()) << "a copy is another object";
  known.reset();
  EXPECT_EQ(byInterface, nullptr);
  EXPECT_FALSE(byInterface.As<Known>());
  // A comparison or a cast of a dead reference gives none quietly, but using its target throws.
  EXPECT_THROW(*byClass, MissingObject);
  Plain plain;
  EXPECT_THROW(Ref<Named>{&plain}, std::bad_cast) << "nobody could tell when it is gone";
}

TEST_F(EventTest, CallbacksHaveAnIdentity) {
  auto a = std::make_shared<Listener>("a");
  const Callback<std::string> first(a.get(), &Listener::Hear), function([](const std::string&) {});
  // Callbacks to methods are equal if target and method are the same, whether the target came as a
  // pointer or a Ref. Functions cannot be compared, so only copies of one callback are equal to
  // each other.
  EXPECT_EQ(first, Callback<std::string>(Ref<Listener>(a), &Listener::Hear));
  EXPECT_EQ(function, Callback<std::string>(function));
  EXPECT_FALSE(function == Callback<std::string>([](const std::string&) {}));
  // Made from a shared pointer, this callback keeps its listener alive. After the reset below it
  // is the only owner, and so the call through the first callback still arrives.
  const Callback<std::string> holding(a, &Listener::Hear);
  a.reset();
  first("still there");
  EXPECT_THAT(Take(), ElementsAre("a still there"));
}

TEST_F(EventTest, HandlersRunInOrderAndTheLastEqualOneLeaves) {
  Listener a("a"), b("b");
  Event<std::string> event;
  event.Add(&a, &Listener::Hear);
  event.Add(&b, &Listener::Hear);
  event.Add(&a, &Listener::Hear);
  event.Raise("1");
  // The same handler was added twice, and one removal takes one away. "a 2" before "b 2" shows
  // that the later one went.
  event.Remove(&a, &Listener::Hear);
  event.Raise("2");
  EXPECT_THAT(Take(), ElementsAre("a 1", "b 1", "a 1", "a 2", "b 2"));
}

TEST_F(EventTest, AListenerMayEndAndThrowInItsOwnCall) {
  struct Fragile : Object {
    std::shared_ptr<Fragile>* owner = nullptr;
    void Hear() {
      // This destroys the object whose method is running. Nothing of the object may be touched
      // after it, neither here nor by the event that called and now has to report the exception.
      owner->reset();
      throw std::runtime_error("too late");
    }
  };
  std::string logged;
  const auto console = Log::SetHandler([&](const LogLine& line) { logged += line.text; });
  auto listener = std::make_shared<Fragile>();
  listener->owner = &listener;
  Event<> event;
  event.Add(listener.get(), &Fragile::Hear);
  event.Raise();
  // The handler refers to a local string, so it must be gone before the test ends.
  Log::SetHandler(console);
  EXPECT_THAT(logged, testing::HasSubstr("too late"));
}

TEST_F(EventTest, WhatHandlersChangeCountsFromTheNextTimeOn) {
  Event<> event;
  // A raise works on the handlers it started with. The first round still runs second, though it
  // was just removed, and not yet added. The next round runs added once, although the first
  // handler adds it again during that round.
  Event<>::Handler second([] { trace.push_back("second"); }), added([] { trace.push_back("added"); });
  event.Add([&] {
    event.Remove(second);
    event.Add(added);
  });
  event.Add(second);
  event.Raise();
  EXPECT_THAT(Take(), ElementsAre("second"));
  event.Raise();
  EXPECT_THAT(Take(), ElementsAre("added"));
}

// A call that a file gives an event comes first, and may do anything: here, end the event's owner.
TEST_F(EventTest, AnEventMayEndWhileItIsRaised) {
  auto event = std::make_unique<Event<>>();
  Listener target("target");
  // Its call deletes the event in the middle of Raise. The handler added below still has to run,
  // so the raise may not depend on the event's own memory after that.
  const Operation end{"End", false, [&](Object&, const std::any&) { event.reset(); }, {}};
  event->storedCalls.push_back({&target, &end, {}});
  event->Add([] { trace.push_back("still runs"); });
  event->Raise();
  EXPECT_THAT(Take(), ElementsAre("still runs"));
  EXPECT_FALSE(event);
}

TEST_F(EventTest, AnExceptionEndsItsHandlerOnly) {
  const auto previous = Log::SetHandler([](const LogLine& line) { trace.emplace_back(line.text); });
  Listener a("a");
  Event<> event;
  event.Add([] { throw std::runtime_error("no"); });
  // Not every exception is a std::exception. This one has no message, so it is logged as unknown,
  // and the handler after it still runs.
  event.Add([] { throw 5; });
  event.Add([&] { a.Hear("all"); });
  event.Raise();
  Log::SetHandler(previous);
  EXPECT_THAT(Take(),
              ElementsAre(testing::HasSubstr("runtime_error: no"), testing::HasSubstr("unknown"), "a all"));
}

}  // namespace
}  // namespace engine
