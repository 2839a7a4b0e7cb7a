#include "engine/injection/Signal.h"

#include "engine/injection/Promise.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct NameSignal : Signal<std::string> {};

class SignalTest : public GameTest {
 protected:
  Callback<std::string> Note(const std::string& who) {
    return [this, who](const std::string& value) { heard.push_back(who + value); };
  }
  std::vector<std::string> Take() { return std::exchange(heard, {}); }

  NameSignal signal;
  std::vector<std::string> heard;
};

class Listener : public Object {
 public:
  void OnName(const std::string& name) { names.push_back(name); }
  std::vector<std::string> names;
};

TEST_F(SignalTest, ListenersAreCalledInOrderAndOnlyOnce) {
  Listener listener;
  signal.AddListener(Note("a"));
  signal.AddListener(&listener, &Listener::OnName);
  signal.AddListener(&listener, &Listener::OnName);
  signal.AddListener(Note("b"));
  signal.Dispatch("1");
  EXPECT_THAT(Take(), ElementsAre("a1", "b1"));
  EXPECT_THAT(listener.names, ElementsAre("1"));
  signal.RemoveListener(&listener, &Listener::OnName);
  signal.Dispatch("2");
  EXPECT_THAT(listener.names, ElementsAre("1"));
  signal.RemoveAll();
  signal.Dispatch("3");
  EXPECT_THAT(Take(), ElementsAre("a2", "b2"));
}

TEST_F(SignalTest, ChangesDuringADispatch) {
  auto listener = std::make_unique<Listener>();
  const auto late = Note("late"), removed = Note("removed");
  signal.AddListener([&](const std::string&) {
    signal.AddListener(late);
    signal.RemoveListener(removed);
    listener.reset();
  });
  signal.AddListener(removed);
  signal.AddListener(listener.get(), &Listener::OnName);
  signal.AddListener(Note("last"));
  signal.Dispatch("1");
  EXPECT_THAT(Take(), ElementsAre("last1"));
  signal.Dispatch("2");
  EXPECT_THAT(Take(), ElementsAre("last2", "late2"));
}

// What a listener holds goes with it, and may have a last word.
TEST_F(SignalTest, TheEndOfAListenerMayUseTheSignal) {
  struct Farewell {
    NameSignal& signal;
    Callback<std::string> heir;
    ~Farewell() {
      signal.AddListener(heir);
      signal.Dispatch("bye");
    }
  };
  signal.AddOnce([farewell = std::make_shared<Farewell>(signal, Note("heir "))](const std::string&) {});
  signal.AddListener(Note("friend "));
  signal.Dispatch("1");
  Take();
  signal.Dispatch("2");
  EXPECT_THAT(Take(), ElementsAre("friend bye", "heir bye", "friend 2", "heir 2"));
}

TEST_F(SignalTest, AOneTimeListenerMayAddItselfAgain) {
  Callback<std::string> again;
  int calls = 0;
  again = [&](const std::string& name) {
    if (++calls < 3) signal.AddOnce(again);
    if (name == "nest") signal.Dispatch("inner");
  };
  signal.AddOnce(again);
  signal.Dispatch("nest");
  EXPECT_EQ(calls, 2);  // the inner dispatch found it again
  signal.Dispatch("2");
  signal.Dispatch("3");
  EXPECT_EQ(calls, 3);

  // Who then asks to stay is not sent away after the first call.
  signal.AddOnce(Note("x"));
  const auto both = Note("y");
  signal.AddOnce(both);
  signal.AddListener(both);
  signal.Dispatch("1");
  signal.Dispatch("2");
  EXPECT_THAT(Take(), ElementsAre("x1", "y1", "y2"));
}

TEST_F(SignalTest, AListenerThatThrowsStopsNoOther) {
  ExpectExceptions();
  signal.AddListener([](const std::string&) { throw std::runtime_error("broken"); });
  signal.AddListener(Note("b"));
  signal.Dispatch("1");
  EXPECT_THAT(Take(), ElementsAre("b1"));
  EXPECT_TRUE(HasLogged("broken"));
}

TEST_F(SignalTest, ASignalMayEndInItsOwnDispatch) {
  auto own = std::make_unique<NameSignal>();
  own->AddOnce([&](const std::string&) { own.reset(); });
  own->AddOnce(Note("b"));
  own->Dispatch("1");
  EXPECT_THAT(Take(), ElementsAre("b1"));
}

TEST_F(SignalTest, DispatchWithoutKnowingTheType) {
  SignalBase& any = signal;
  signal.AddListener(Note("a"));
  any.DispatchAny({std::string("1")});
  EXPECT_THAT(Take(), ElementsAre("a1"));
  EXPECT_THROW(any.DispatchAny({}), std::invalid_argument);
  EXPECT_THROW(any.DispatchAny({1}), std::invalid_argument);
  EXPECT_THAT(Take(), IsEmpty());
}

class PromiseTest : public SignalTest {};

TEST_F(PromiseTest, OnlyTheFirstSettlingCounts) {
  const Promise<std::string> promise;
  const auto copy = promise;
  copy.Then(Note("a")).OnError(Note("never")).Then([&](const std::string&) {
    heard.push_back("b");
    promise.Resolve("again");
    promise.Then(Note("inner"));
  });
  copy.Then(Note("c"));
  EXPECT_THAT(Take(), IsEmpty());
  promise.Resolve("1");
  EXPECT_THAT(Take(), ElementsAre("a1", "b", "inner1", "c1"));
  promise.Resolve("2");
  promise.Reject("3");
  copy.Then(Note("late")).OnError(Note("never"));
  EXPECT_THAT(Take(), ElementsAre("late1"));
}

TEST_F(PromiseTest, ARejectedPromiseTellsWhy) {
  const Promise<> promise;
  promise.Then([&] { heard.push_back("never"); }).OnError(Note("a"));
  promise.Reject("offline");
  promise.Resolve();
  promise.OnError(Note("late"));
  EXPECT_THAT(Take(), ElementsAre("aoffline", "lateoffline"));
}

TEST_F(PromiseTest, ASettledPromiseKeepsNoHandlerAlive) {
  const Promise<> promise;
  const auto listener = std::make_shared<Listener>();
  promise.Then([listener] {}).OnError([listener](const std::string&) {});
  EXPECT_EQ(listener.use_count(), 3);
  promise.Resolve();
  EXPECT_EQ(listener.use_count(), 1);
}

}  // namespace
}  // namespace engine
