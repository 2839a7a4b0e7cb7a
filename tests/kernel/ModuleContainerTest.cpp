#include "kernel/ModuleContainer.h"

#include "engine/core/Enum.h"
#include "tests/kernel/KernelTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::int32_t kLowest = std::numeric_limits<std::int32_t>::min();
constexpr std::int32_t kHighest = std::numeric_limits<std::int32_t>::max();

Routine Wait(int frames) {
  for (int i = 0; i < frames; ++i) co_await NextFrame();
}

Routine Fail() {
  co_await NextFrame();
  throw std::runtime_error("no luck");
}

// Gives no initialiser.
class EmptyModule : public TestModule<9> {
 public:
  std::shared_ptr<ITask> GetInitializer(const Ref<IModuleContainer>& /*container*/) override {
    return nullptr;
  }
};

class ModuleContainerTest : public KernelTest {
 protected:
  ~ModuleContainerTest() override {
    TestModule<1>::initialise = TestModule<2>::initialise = TestModule<3>::initialise = nullptr;
    TestModule<1>::start = TestModule<2>::start = nullptr;
  }

  template <class T>
  void Add(std::int32_t stage) {
    application_->Host().Add<T>()->loadingStage = stage;
  }
  ModuleContainer& Container() {
    if (!container_) container_ = std::make_shared<ModuleContainer>(application_, nullptr);
    return *container_;
  }
  void Init(std::int32_t from, std::int32_t to) {
    bool isDone = false;
    Container().Init(from, to, [&] { isDone = true; });
    WaitFor([&] { return isDone; });
  }

  const Ref<TaskFactory> application_ = SceneObject::Create("Application")->Add<TaskFactory>();
  std::shared_ptr<ModuleContainer> container_;
};

TEST_F(ModuleContainerTest, InitialisesEachModuleWithItsStage) {
  Add<TestModule<3>>(7);
  Add<TestModule<2>>(0);
  Add<TestModule<1>>(-5);
  Add<TestModule<4>>(1);
  Init(kLowest, -1);
  EXPECT_THAT(trace, ElementsAre("module 1"));
  Init(0, 0);
  Init(1, kHighest);
  EXPECT_THAT(trace, ElementsAre("module 1", "module 2", "module 3", "module 4"));
  Init(kLowest, kHighest);
  Container().Start();
  EXPECT_THAT(trace, ElementsAre("module 1", "module 2", "module 3", "module 4", "start 1", "start 2",
                                 "start 3", "start 4"));
}

TEST_F(ModuleContainerTest, LeavesOutWhatFails) {
  ExpectExceptions();
  TestModule<1>::initialise = &Fail;
  TestModule<2>::start = [] { throw std::runtime_error("cannot start"); };
  Add<TestModule<1>>(0);
  Add<TestModule<2>>(0);
  Add<EmptyModule>(0);
  Add<TestModule<3>>(0);
  Init(0, 0);
  Container().Start();
  EXPECT_THAT(trace, ElementsAre("module 1", "module 2", "module 3", "start 2", "start 3"));
  EXPECT_FALSE(Container().Get<TestModule<1>>());
  EXPECT_FALSE(Container().Get<EmptyModule>());
  EXPECT_TRUE(Container().Get<TestModule<3>>());
  EXPECT_EQ(Logged("failed to retrieve initializer for module EmptyModule"), 1);
  EXPECT_EQ(Logged("failed to initialize module"), 1);
}

// The same promises when the whole start is one call.
TEST_F(ModuleContainerTest, InitialisesWithinTheCall) {
  TestModule<1>::initialise = &Fail;
  TestModule<2>::initialise = [] { return Wait(3); };
  // The first one needs the third one.
  TestModule<4>::initialise = [this] {
    EXPECT_TRUE(Container().Get<TestModule<3>>());
    return EnumerableAction::NullAction();
  };
  Add<TestModule<4>>(0);
  Add<TestModule<1>>(0);
  Add<TestModule<2>>(0);
  Add<TestModule<3>>(0);
  Container().Init(0, 0);
  TestModule<4>::initialise = nullptr;
  EXPECT_THAT(trace, ElementsAre("module 4", "module 3", "module 1", "module 2"));
  EXPECT_EQ(Container().Modules().size(), 3u);
}

// Modules of one stage begin together. One that asks for another must not begin it again.
TEST_F(ModuleContainerTest, NeverBeginsASiblingTwice) {
  std::vector<std::string> answers;
  TestModule<1>::initialise = [&] {
    EXPECT_FALSE(Container().Get<TestModule<2>>()) << "it is on its way";
    Container().Get<TestModule<2>>([&](TaskEnding ending, const Ref<TestModule<2>>& module) {
      answers.push_back(module ? EnumName(ending) : "none");
    });
    return EnumerableAction::NullAction();
  };
  TestModule<2>::initialise = [] { return Wait(2); };
  Add<TestModule<1>>(0);
  Add<TestModule<2>>(0);
  Init(0, 0);
  EXPECT_THAT(trace, ElementsAre("module 1", "module 2"));
  EXPECT_THAT(answers, ElementsAre("Done"));
}

TEST_F(ModuleContainerTest, AnswersEveryRequest) {
  Add<TestModule<1>>(0);
  Add<EmptyModule>(0);
  std::vector<std::string> answers;
  const auto note = [&](TaskEnding ending, const auto& module) {
    answers.push_back(EnumName(ending) + (module ? "" : " none"));
  };
  Container().Get<EmptyModule>(note);
  Container().Get<EmptyModule>(note);
  Container().Get<TestModule<2>>(note);
  EXPECT_THAT(answers, ElementsAre("Cancelled none", "Cancelled none", "Cancelled none"));
  answers.clear();
  Container().Get<TestModule<1>>(note);
  Container().Get<TestModule<1>>(note);
  WaitFor([&] { return answers.size() == 2; });
  EXPECT_THAT(answers, ElementsAre("Done", "Done"));
  EXPECT_THAT(trace, ElementsAre("module 1"));
}

TEST_F(ModuleContainerTest, StartsAtOnceWhatIsAskedForLater) {
  // The first one asks while the others are being started.
  TestModule<1>::start = [this] { EXPECT_TRUE(Container().Get<TestModule<2>>()); };
  Add<TestModule<1>>(0);
  Add<TestModule<2>>(1);
  Add<TestModule<3>>(1);
  Init(0, 0);
  Container().Start();
  EXPECT_THAT(trace, ElementsAre("module 1", "start 1", "module 2", "start 2"));
  trace.clear();
  EXPECT_TRUE(Container().Get<TestModule<3>>());
  EXPECT_THAT(trace, ElementsAre("module 3", "start 3"));
}

TEST_F(ModuleContainerTest, RefusesTwoOfOneClass) {
  Add<TestModule<1>>(0);
  Add<TestModule<1>>(1);
  EXPECT_THROW(Container(), std::invalid_argument);
  EXPECT_THAT(trace, IsEmpty());
}

}  // namespace
}  // namespace Orvane
