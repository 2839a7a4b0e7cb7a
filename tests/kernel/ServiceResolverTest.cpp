#include "kernel/ServiceResolver.h"

#include "tests/kernel/KernelTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class IMaps : public virtual IService {};
class IRoads : public virtual IService {};
class IBridges : public virtual IService {};

// Takes some frames to begin, and fails if it is told to.
class Provider : public BehaviourService, public IMaps {
 public:
  bool fails = false;

 protected:
  Routine InitService(Ref<IServiceResolver> /*resolver*/) override { return Begin(Host().Name(), fails); }

 private:
  static Routine Begin(std::string name, bool fails) {
    trace.push_back(name);
    co_await NextFrame();
    if (fails) throw std::runtime_error("cannot begin");
  }
};

class Engineer : public Provider, public IRoads {};

class StandIn : public NullService, public IMaps {};

// Does not even get as far as a task.
class Hopeless : public Provider {
 public:
  std::shared_ptr<ITask> GetInitializer(const Ref<IServiceResolver>& /*resolver*/) override {
    throw std::runtime_error("no initialiser");
  }
};

// Every promise holds for requests within a call and for those over frames.
class ServiceResolverTest : public KernelTest, public testing::WithParamInterface<bool> {
 protected:
  ServiceResolverTest() {
    resolver_.AddServices<IMaps, IRoads>();
    resolver_.AddProvider<StandIn, IMaps>(&std::make_shared<StandIn>);
  }

  template <class T>
  Ref<T> Add(const std::string& name, std::int32_t priority, bool fails = false) {
    const auto provider = SceneObject::Create(name)->Add<T>();
    provider->fails = fails;
    resolver_.AddProvider(Ref<IService>(provider), priority);
    return provider;
  }

  // The class of the provider; empty without one.
  template <class T>
  std::string Ask() {
    Ref<T> found;
    if (GetParam()) {
      try {
        found = resolver_.Get<T>();
      } catch (const std::runtime_error&) {
        return "failure";
      }
    } else {
      std::optional<TaskEnding> ending;
      resolver_.Get<T>([&](TaskEnding how, const Ref<T>& provider) {
        ending = how;
        found = provider;
      });
      WaitFor([&] { return ending.has_value(); });
      EXPECT_EQ(ending, found ? TaskEnding::Done : TaskEnding::Cancelled);
    }
    return found ? ClassName(*found) : "";
  }

  const Ref<TaskFactory> factory_ = SceneObject::Create("Factory")->Add<TaskFactory>();
  ServiceResolver resolver_{Ref<ITaskFactory>(factory_), 0};
};

TEST_P(ServiceResolverTest, TriesTheLowestPriorityFirst) {
  Add<Provider>("late", 5);
  Add<Engineer>("early", 1);
  Add<Provider>("equal", 1);
  EXPECT_EQ(Ask<IMaps>(), "Engineer");
  EXPECT_EQ(Ask<IMaps>(), "Engineer");
  EXPECT_THAT(trace, ElementsAre("early")) << "the others stay as they are";
  EXPECT_EQ(resolver_.ActiveProviders().size(), 1u);
  EXPECT_EQ(resolver_.Providers().size(), 3u);
}

TEST_P(ServiceResolverTest, OneProviderServesTwoContracts) {
  Add<Engineer>("engineer", 0);
  EXPECT_EQ(Ask<IMaps>(), "Engineer");
  EXPECT_EQ(Ask<IRoads>(), "Engineer");
  EXPECT_THAT(trace, ElementsAre("engineer")) << "initialised once";
}

TEST_P(ServiceResolverTest, AFailedProviderIsNotTriedAgain) {
  Add<Engineer>("broken", 0, true);
  if (GetParam()) EXPECT_EQ(Ask<IMaps>(), "failure");
  EXPECT_EQ(Ask<IMaps>(), "StandIn");
  EXPECT_EQ(Ask<IRoads>(), "");
  EXPECT_EQ(Ask<IRoads>(), "");
  EXPECT_THAT(trace, ElementsAre("broken"));
}

TEST_P(ServiceResolverTest, TheNextOneFollowsAProviderThatThrows) {
  Add<Hopeless>("hopeless", 0);
  EXPECT_EQ(Ask<IMaps>(), "StandIn");
  EXPECT_EQ(Logged("no initialiser"), 1);

  resolver_.AddProvider<Engineer, IRoads>(
      []() -> std::shared_ptr<IService> { throw std::runtime_error("no"); });
  Add<Engineer>("engineer", 0);
  EXPECT_EQ(Ask<IRoads>(), "Engineer");
}

TEST_P(ServiceResolverTest, StandInsComeLast) {
  EXPECT_EQ(Ask<IMaps>(), "StandIn");
  Add<Provider>("real", 0);
  EXPECT_EQ(Ask<IMaps>(), "StandIn") << "a provider never changes";
  EXPECT_THAT(trace, IsEmpty());
}

TEST_P(ServiceResolverTest, FindsAllProvidersBeforeTheyAreAskedFor) {
  Add<Engineer>("engineer", 0);
  resolver_.StartProviders();
  EXPECT_EQ(Logged("resolver will now provide for service IRoads with Engineer"), 1);
  EXPECT_EQ(Ask<IMaps>(), "Engineer");
  EXPECT_THAT(trace, ElementsAre("engineer"));
}

TEST_P(ServiceResolverTest, AnswersForContractsThatNobodyExpects) {
  EXPECT_EQ(Ask<IBridges>(), "");
  EXPECT_EQ(Logged("requested service IBridges is not known to this container!"), 1);
}

INSTANTIATE_TEST_SUITE_P(, ServiceResolverTest, testing::Values(true, false),
                         [](const auto& info) { return info.param ? "WithinTheCall" : "OverFrames"; });

class ResolverAtOnceTest : public ServiceResolverTest {};

// The second request must not begin a provider that the first one is waiting for.
TEST_P(ResolverAtOnceTest, SharesAProviderThatIsBeginning) {
  Add<Engineer>("engineer", 0);
  std::vector<std::string> answers;
  resolver_.Get<IMaps>(
      [&](TaskEnding, const Ref<IMaps>& provider) { answers.push_back(ClassName(*provider)); });
  resolver_.Get<IRoads>(
      [&](TaskEnding, const Ref<IRoads>& provider) { answers.push_back(ClassName(*provider)); });
  EXPECT_FALSE(resolver_.Get<IMaps>()) << "no stand-in takes its place";
  WaitFor([&] { return answers.size() == 2; });
  EXPECT_THAT(answers, ElementsAre("Engineer", "Engineer"));
  EXPECT_THAT(trace, ElementsAre("engineer"));
}

INSTANTIATE_TEST_SUITE_P(, ResolverAtOnceTest, testing::Values(false));

}  // namespace
}  // namespace Orvane
