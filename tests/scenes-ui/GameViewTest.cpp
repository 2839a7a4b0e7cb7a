#include "scenes-ui/GameView.h"

#include "engine/injection/Context.h"
#include "kernel/InjectionContexts.h"
#include "tests/kernel/KernelTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ContextHolder : public Component, public ContextView {
 public:
  engine::Context* HeldContext() const override { return context_.get(); }
  void Build() {
    context_ = std::make_unique<engine::Context>(*this);
    context_->Binder().Bind<StartSignal>().Singleton();
    context_->Binder().Bind<StartSceneSignal>().Singleton();
    context_->Binder().Bind<GameStateModel>().Singleton();
    context_->Binder().Bind<Logger>().ToValue(Ref<Logger>(Log::Main()));
  }

 private:
  std::unique_ptr<engine::Context> context_;
};

// What the application's object carries once the injection contexts are built.
class BuiltContexts : public Component, public IInjectionContexts {
 public:
  Ref<Context> main, game;
  Ref<Context> MainContext() override { return main; }
  Ref<Context> GameContext() override { return game; }
};

template <class Base>
class ViewOf : public Base {
 public:
  void AddListeners() override {
    trace.push_back("add" + this->Tag());
    this->startSignal_->AddListener(this, &ViewOf::OnStartGame);
  }
  void RemoveListeners() override { trace.push_back("remove " + this->Tag()); }
  void OnStartGame() override { trace.push_back("start"); }
  Inject<StartSignal>& Start() { return this->startSignal_; }
};

class TestView : public ViewOf<GameView> {};
class TestMainView : public ViewOf<MainView> {};

using GameViewTest = KernelTest;

TEST_F(GameViewTest, RegistersOnceWhenAContextHasFilledIt) {
  auto holder = SceneObject::Create("holder")->Add<ContextHolder>();
  // Created before there is a context, it registers when it starts.
  auto early = SceneObject::Create("early", holder->Host())->Add<TestView>();
  EXPECT_THAT(trace, IsEmpty());
  holder->Build();
  auto late = SceneObject::Create("late", holder->Host());
  EXPECT_TRUE(late->Add<TestView>()->Registered());
  EXPECT_THAT(trace, ElementsAre("add"));
  Frames(2);
  EXPECT_THAT(trace, ElementsAre("add", "add")) << "the tag is set only after the listeners";
  early->Start()->Dispatch();
  Destroy(late);
  Frames(1);
  EXPECT_THAT(trace, ElementsAre("add", "add", "start", "start", "remove TestView"));
}

TEST_F(GameViewTest, WithoutAnyContextItsHooksNeverRun) {
  auto view = SceneObject::Create("alone")->Add<TestView>();
  Frames(2);
  Destroy(view->Host());
  Frames(1);
  EXPECT_THAT(trace, IsEmpty());
}

template <class View>
Ref<View> Add() {
  return SceneObject::Create("view")->Add<View>();
}

Ref<Context> MakeContext() {
  const auto holder = SceneObject::Create("holder")->Add<ContextHolder>();
  holder->Build();
  return holder->HeldContext();
}

TEST_F(GameViewTest, JoinsTheApplicationsContextOfItsKind) {
  const auto contexts = GameApplication::CreateInstanceSync()->Host().Add<BuiltContexts>();
  constexpr std::string_view kError = "Error loading game context, Game Root (the bootstrap) is null";
  contexts->main = MakeContext();
  EXPECT_TRUE(Add<TestMainView>()->Registered());
  EXPECT_EQ(Logged(kError), 0);
  EXPECT_FALSE(Add<TestView>()->Registered());
  EXPECT_EQ(Logged(kError), 1);

  contexts->game = MakeContext();
  const auto signalOf = [](const Ref<Context>& context) { return &*context->Binder().Get<StartSignal>(); };
  EXPECT_EQ(&*Add<TestMainView>()->Start(), signalOf(contexts->main));
  EXPECT_EQ(&*Add<TestView>()->Start(), signalOf(contexts->game));
}

}  // namespace
}  // namespace Orvane
