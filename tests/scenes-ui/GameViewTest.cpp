#include "scenes-ui/GameView.h"

#include "engine/injection/Context.h"
#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> trace;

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

class TestView : public GameView {
 public:
  void AddListeners() override {
    trace.push_back("add" + Tag());
    startSignal->AddListener(this, &TestView::OnStartGame);
  }
  void RemoveListeners() override { trace.push_back("remove " + Tag()); }
  void OnStartGame() override { trace.push_back("start"); }
  Inject<StartSignal>& Start() { return startSignal; }
};

using GameViewTest = GameTest;

TEST_F(GameViewTest, RegistersOnceWhenAContextHasFilledIt) {
  trace.clear();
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
  trace.clear();
  auto view = SceneObject::Create("alone")->Add<TestView>();
  Frames(2);
  Destroy(view->Host());
  Frames(1);
  EXPECT_THAT(trace, IsEmpty());
}

}  // namespace
}  // namespace Orvane
