#include "foundation/EnumerableAction.h"

#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

// Waits so many frames, and notes each step.
Routine CountSteps(std::string name, int waits, std::vector<std::string>* notes) {
  for (int i = 0; i < waits; ++i) {
    notes->push_back(name + std::to_string(i));
    co_await Seconds(static_cast<float>(i));
  }
  notes->push_back(name + "!");
}

class EnumerableActionTest : public GameTest {
 protected:
  RoutineFactory Counting(std::string name, int waits) {
    return [=, this] { return CountSteps(name, waits, &notes_); };
  }
  // How many steps it makes, and what is noted in them: "|" ends a step.
  int Run(Routine routine) {
    int steps = 1;
    for (; routine.Step(); ++steps) notes_.push_back("|");
    return steps;
  }

  std::vector<std::string> notes_;
};

TEST_F(EnumerableActionTest, SerializesWithoutAFrameBetween) {
  EXPECT_EQ(Run(EnumerableAction::Serialize({Counting("a", 2), Counting("b", 0), Counting("c", 1)})()), 4);
  EXPECT_THAT(notes_, ElementsAre("a0", "|", "a1", "|", "a!", "b!", "c0", "|", "c!"));
}

TEST_F(EnumerableActionTest, HandsOnWhatMembersWaitFor) {
  Routine routine = EnumerableAction::Concat(Counting("a", 2), Counting("b", 0))();
  routine.Step();
  routine.Step();
  EXPECT_EQ(routine.Current().until, Wait::Until::GameTime);
  EXPECT_EQ(routine.Current().seconds, 1);
}

TEST_F(EnumerableActionTest, RunsSideBySideOneStepAFrame) {
  EXPECT_EQ(Run(EnumerableAction::Parallelize({Counting("a", 0), Counting("b", 2), Counting("c", 1)})()), 4);
  EXPECT_THAT(notes_, ElementsAre("a!", "b0", "c0", "|", "b1", "c!", "|", "b!", "|"));
  EXPECT_EQ(Run(EnumerableAction::Parallelize({})()), 2);
}

TEST_F(EnumerableActionTest, StopsAtAFault) {
  const auto fail = [] { throw std::runtime_error("fault"); };
  Routine routine = EnumerableAction::Serialize({Counting("a", 0), fail, Counting("b", 0)})();
  EXPECT_THROW(routine.Step(), std::runtime_error);
  EXPECT_FALSE(routine.Step());
  EXPECT_THAT(notes_, ElementsAre("a!"));
}

TEST_F(EnumerableActionTest, WaitsForAPredicate) {
  bool isTrue = false;
  Routine limited = EnumerableAction::WaitForPredicate([] { return false; }, 0);
  Routine endless = EnumerableAction::Create([&] { return isTrue; })->Run();
  EXPECT_TRUE(limited.Step());
  EXPECT_TRUE(endless.Step());
  Frames(1);
  EXPECT_FALSE(limited.Step());
  EXPECT_TRUE(endless.Step());
  isTrue = true;
  EXPECT_FALSE(endless.Step());
}

TEST_F(EnumerableActionTest, RunsActionsOneAFrame) {
  const auto note = [this] { notes_.push_back("action"); };
  EXPECT_EQ(Run(EnumerableAction::FromActions({note, note})), 3);
  EXPECT_THAT(notes_, ElementsAre("action", "|", "action", "|"));
}

TEST_F(EnumerableActionTest, GivesAResultAtTheEndOfEachRun) {
  int runs = 0;
  std::vector<int> results;
  const auto action = EnumerableAction::Create<int>([&] { ++runs; }, [&] { return runs * 5; }, 4);
  Routine first = action->Run([&](int result) { results.push_back(result); });
  Run(std::move(first));
  Run(action->Run());
  EXPECT_THAT(results, ElementsAre(5, 10));
  EXPECT_EQ(action->Name(), "<unkonwn>");
  EXPECT_EQ(action->EstimateProgress(3), 0.75f);
}

}  // namespace
}  // namespace Orvane
