#include "engine/injection/Context.h"

#include "engine/injection/Promise.h"
#include "engine/injection/View.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> trace;
std::vector<std::string> Take() {
  return std::exchange(trace, {});
}

class Root : public Component, public ContextView {
 public:
  std::unique_ptr<Context> context;
  Context* HeldContext() const override { return context.get(); }
};

class Service : public Injectable {
 public:
  std::string name = "service";
};

class ContextTest : public GameTest {
 protected:
  ContextTest() { trace.clear(); }

  static Ref<Root> MakeRoot(const std::string& name, const Ref<SceneObject>& parent = nullptr) {
    auto root = SceneObject::Create(name, parent)->Add<Root>();
    root->context = std::make_unique<Context>(*root);
    return root;
  }

  Ref<Root> main = MakeRoot("Main");
  Context& context = *main->context;
};

// Commands

struct NamedSignal : Signal<std::string, bool, Ref<SceneObject>, std::shared_ptr<Service>> {};
struct StartSignal : Signal<> {};

Promise<> answer;

class FirstCommand : public Command {
 public:
  void Execute() override {
    trace.push_back("first");
    Retain();
    answer.Then({Shared(this), &FirstCommand::OnAnswer});
  }

 private:
  void OnAnswer() {
    Binder().Bind<Service>().Singleton();
    Release();
    Release();
    trace.push_back("answered");  // the command is still there
  }
};

class SecondCommand : public Command {
 public:
  Inject<Service> service{this};
  void Execute() override { trace.push_back("second " + service->name); }
};

Routine DispatchLater(std::shared_ptr<StartSignal> signal) {
  co_await Seconds(0.5f);
  signal->Dispatch();
}

// As tests of the whole game do.
TEST_F(ContextTest, WaitingForASignalEndsWithIt) {
  context.Binder().Bind<StartSignal>().Singleton();
  main->Run(DispatchLater(context.Binder().Get<StartSignal>()));
  const double start = Time::Real();
  EXPECT_TRUE(WaitForSignal<StartSignal>(1));
  EXPECT_NEAR(Time::Real() - start, 0.5, kFrame);
}

class BrokenCommand : public Command {
 public:
  void Execute() override { throw std::runtime_error("broken"); }
};

TEST_F(ContextTest, ASequenceWaitsForEachOfItsCommands) {
  for (const bool isAnsweredBefore : {false, true}) {
    answer = {};
    if (isAnsweredBefore) answer.Resolve();
    context.Commands().Bind<StartSignal>().To<FirstCommand>().To<SecondCommand>().Once().InSequence();
    const auto start = context.Binder().Get<StartSignal>();
    start->Dispatch();
    if (!isAnsweredBefore) {
      EXPECT_THAT(Take(), ElementsAre("first"));
      answer.Resolve();
      // The second needs what the first one bound.
      EXPECT_THAT(Take(), ElementsAre("second service", "answered"));
    } else {
      EXPECT_THAT(Take(), ElementsAre("first", "answered", "second service"));
    }
    start->Dispatch();
    EXPECT_THAT(Take(), IsEmpty());
    context.Binder().Unbind<Service>();
  }
}

TEST_F(ContextTest, WithoutSequenceAllRunAtOnce) {
  answer = {};
  context.Binder().Bind<Service>("x");
  context.Binder().Bind<Service>().Singleton();
  context.Commands().Bind<StartSignal>().To<FirstCommand>().To<BrokenCommand>().To<SecondCommand>();
  ExpectExceptions();
  context.Binder().Get<StartSignal>()->Dispatch();
  EXPECT_THAT(Take(), ElementsAre("first", "second service"));
  EXPECT_TRUE(HasLogged("BrokenCommand: runtime_error: broken"));
}

TEST_F(ContextTest, AnExceptionEndsItsSequence) {
  ExpectExceptions();
  context.Binder().Bind<Service>();
  context.Commands().Bind<StartSignal>().To<BrokenCommand>().To<SecondCommand>().InSequence();
  context.Commands().Bind<StartSignal>().To<SecondCommand>();
  context.Binder().Get<StartSignal>()->Dispatch();
  EXPECT_THAT(Take(), ElementsAre("second service"));
}

// Whoever waits for the end of a sequence learns that there will be none, and why.
TEST_F(ContextTest, ASequenceTellsThatItFailed) {
  ExpectExceptions();
  std::vector<std::string> reasons;
  const auto note = [&] {
    try {
      throw;
    } catch (const std::exception& error) {
      reasons.push_back(error.what());
    }
  };
  context.Commands().Bind<StartSignal>().To<BrokenCommand>().InSequence().OnFailure(note);
  context.Commands().Bind<StartSignal>().To<SecondCommand>().InSequence().OnFailure(note);
  context.Binder().Get<StartSignal>()->Dispatch();
  EXPECT_THAT(reasons, ElementsAre("broken", testing::HasSubstr("Service")));
  EXPECT_EQ(Count(LogKind::Exception), 2);
}

class EchoCommand : public Command {
 public:
  Inject<StartSignal> start{this};
  void Execute() override {
    trace.push_back("echo");
    start->Dispatch();
  }
};

TEST_F(ContextTest, AChainThatRunsOnceIsDetachedWhenItStarts) {
  context.Binder().Bind<Service>();
  context.Commands().Bind<StartSignal>().To<EchoCommand>().Once();
  context.Commands().Bind<StartSignal>().To<SecondCommand>().Once();
  context.Binder().Get<StartSignal>()->Dispatch();
  EXPECT_THAT(Take(), ElementsAre("echo", "second service"));
}

class ValueCommand : public Command {
 public:
  Inject<std::string> text{this};
  Inject<bool> isLoud{this};
  Inject<SceneObject> object{this};
  Inject<Service> service{this};
  Inject<Service> bound{this, "bound"};

  void Execute() override {
    trace.push_back(*text + (*isLoud ? "! " : " ") + (object ? object->Name() : "none") + " " +
                    (service ? service->name : "none") + " " + bound->name);
  }
};

TEST_F(ContextTest, CommandsGetTheSignalsValuesFirst) {
  context.Binder().Bind<Service>("bound").Singleton();
  context.Binder().Bind<Service>().Singleton();
  context.Commands().Bind<NamedSignal>().To<ValueCommand>();
  const auto signal = context.Binder().Get<NamedSignal>();
  const auto sent = std::make_shared<Service>();
  sent->name = "sent";
  signal->Dispatch("text", true, main->Host(), sent);
  signal->Dispatch("", false, nullptr, nullptr);
  EXPECT_THAT(Take(), ElementsAre("text! Main sent service", " none none service"));
}

TEST_F(ContextTest, CommandsHangOnTheSignalObject) {
  const auto game = MakeRoot("Game", main->Host());
  context.Binder().Bind<Service>().Singleton().CrossContext();
  context.Binder().Bind<StartSignal>().Singleton().CrossContext();
  context.Commands().Bind<StartSignal>().To<SecondCommand>();
  const auto old = context.Binder().Get<StartSignal>();

  Binder& binder = game->context->Binder();
  binder.Rebind<StartSignal>().Singleton().CrossContext();
  game->context->Commands().Bind<StartSignal>().To<SecondCommand>().To<SecondCommand>();
  context.Binder().Get<StartSignal>()->Dispatch();
  EXPECT_EQ(Take().size(), 2u);
  old->Dispatch();
  EXPECT_EQ(Take().size(), 1u);

  // A context that has ended runs nothing more.
  DestroyNow(Ref<SceneObject>(game->Host()));
  const std::shared_ptr<StartSignal> replaced = context.Binder().Get<StartSignal>();
  Frames(1);
  replaced->Dispatch();
  EXPECT_THAT(Take(), IsEmpty());
}

class EndCommand : public Command {
 public:
  Inject<SceneObject> root{this, "contextView"};
  void Execute() override {
    trace.push_back("end");
    root->Get<Root>()->context.reset();
  }
};

TEST_F(ContextTest, ACommandMayEndItsContext) {
  for (const bool isInSequence : {false, true}) {
    const auto other = MakeRoot("Other");
    auto binding = other->context->Commands().Bind<StartSignal>().To<EndCommand>().To<FirstCommand>();
    if (isInSequence) binding.InSequence();
    other->context->Binder().Get<StartSignal>()->Dispatch();
    EXPECT_THAT(Take(), ElementsAre("end")) << "nothing follows";
  }
}

// Ends a context from inside the container's work.
class Ender : public Injectable {
 public:
  static inline std::function<void()> whenInjected, atEnd;
  Inject<Service> service{this};
  void OnInjected() override {
    if (whenInjected) std::exchange(whenInjected, nullptr)();
  }
  ~Ender() override {
    if (atEnd) std::exchange(atEnd, nullptr)();
  }
};

class NeedsEnder : public Injectable {
 public:
  Inject<Ender> ender{this};
  Inject<Service> service{this};
};

TEST_F(ContextTest, WhatTheContainerMakesOrDropsMayEndItsContext) {
  for (auto* moment : {&Ender::whenInjected, &Ender::atEnd}) {
    const auto other = MakeRoot("Other");
    Binder& binder = other->context->Binder();
    binder.Bind<Service>().Singleton();
    binder.Bind<Ender>().Singleton();
    binder.Bind<NeedsEnder>();
    *moment = [&] { other->context.reset(); };
    std::shared_ptr<NeedsEnder> made = binder.Get<NeedsEnder>();
    if (other->context) binder.Unbind<Ender>();
    made.reset();
    EXPECT_FALSE(other->context);
  }
}

TEST_F(ContextTest, AContextThatEndsDropsCommandsThatWait) {
  answer = {};
  context.Commands().Bind<StartSignal>().To<FirstCommand>().To<SecondCommand>().InSequence();
  context.Binder().Get<StartSignal>()->Dispatch();
  Destroy(Ref<SceneObject>(main->Host()));
  Frames(1);
  Take();
  // The command that the promise holds finds no binder any more.
  ExpectExceptions();
  answer.Resolve();
  EXPECT_THAT(Take(), IsEmpty());
}

// Views

class Panel : public View {
 public:
  Inject<Service> service{this};
  Inject<SceneObject> root{this, "contextView"};

  void OnInjected() override {
    trace.push_back(Host().Name() + " injected by " + root->Name() + (service ? "" : ", no service"));
  }
  void OnCreated() override {
    View::OnCreated();
    trace.push_back(Host().Name() + (Registered() ? " created" : " created alone"));
  }
};

TEST_F(ContextTest, AViewIsFilledWithAllViewsBelowIt) {
  context.Binder().Bind<Service>().Singleton();
  const auto source = SceneObject::Create("P");
  source->SetActive(false);
  SceneObject::Create("Hidden", source)->SetActive(false);
  const auto panel = source->Add<Panel>();
  const auto hidden = source->Child("Hidden")->Add<Panel>();
  // Nothing above them holds a context, and start handlers are for active ones.
  EXPECT_THAT(Take(), ElementsAre("P created alone", "Hidden created alone"));
  Frames(1);
  EXPECT_FALSE(panel->Registered());

  source->SetActive(true);
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("P injected by Main", "Hidden injected by Main"));
  EXPECT_TRUE(hidden->Registered());

  // A copy is registered anew. What is hidden in it is filled before it is created.
  const auto copy = Instantiate(*source);
  Frames(1);
  EXPECT_THAT(Take(),
              ElementsAre("P(Clone) created alone", "P(Clone) injected by Main", "Hidden injected by Main"));
  copy->Child("Hidden")->SetActive(true);
  EXPECT_THAT(Take(), ElementsAre("Hidden created"));
}

TEST_F(ContextTest, AViewTakesTheNearestContext) {
  const auto game = MakeRoot("Game", main->Host());
  context.Binder().Bind<Service>().Singleton().CrossContext();
  const auto view = SceneObject::Create("V", game->Host());
  view->Add<Panel>();
  EXPECT_THAT(Take(), ElementsAre("V injected by Game", "V created"));
  Frames(1);
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(ContextTest, AMissingDependencyLeavesOneMemberEmpty) {
  ExpectExceptions();
  const auto view = SceneObject::Create("V", main->Host())->Add<Panel>();
  EXPECT_THAT(Take(), ElementsAre("V injected by Main, no service", "V created"));
  EXPECT_TRUE(HasLogged("Main/V (Panel): InjectionError: Service is not bound"));
  EXPECT_THROW(view->service->name.clear(), MissingObject);
}

class Witness : public Injectable {
 public:
  ~Witness() override { trace.push_back(Context::First() ? "half a context" : "no context"); }
};

TEST_F(ContextTest, TheFirstContextIsGoneWithItsView) {
  context.Binder().Bind<Witness>().Singleton();
  context.Binder().Get<Witness>();
  EXPECT_EQ(Context::First(), &context);
  const auto game = MakeRoot("Game");
  EXPECT_EQ(&game->context->Binder().Shared(), &context.Binder().Shared());
  context.Remove(*game->context);
  EXPECT_EQ(Context::First(), &context);
  Destroy(Ref<SceneObject>(main->Host()));
  Frames(1);
  EXPECT_EQ(Context::First(), nullptr);
  EXPECT_THAT(Take(), ElementsAre("no context"));
  SceneObject::Create("V")->Add<Panel>();
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("V created alone"));
}

}  // namespace
}  // namespace engine
