// The cost of the scene layer.
#include <memory>
#include <vector>

#include "bench/Figure.h"
#include "engine/core/Members.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/view/Drawing.h"

namespace engine {
namespace {

class Counter : public Component {
 public:
  void OnFrame() override { ++count; }
  void Members(MemberList& list) override {
    Component::Members(list);
    list("count", count);
    list("label", label);
  }
  int count = 0;
  std::string label = "counter";
};

void StartEmpty() {
  Time::Simulate(1.0 / 60);
  Drawing::SetFrames(false);
  FrameLoop::Step();
}

constexpr int kComponents = 2000;

Routine Sleeper() {
  co_await Seconds(1e6f);
}

// Each has a routine that waits, which takes nothing.
const Figure components("components", 50000, [](benchmark::State& state) {
  StartEmpty();
  for (int i = 0; i < kComponents; ++i) SceneObject::Create("object")->Add<Counter>()->Run(Sleeper());
  FrameLoop::Step();
  for (auto _ : state) FrameLoop::Step();
});

const Figure templates("templates", 5000, [](benchmark::State& state) {
  StartEmpty();
  auto root = TemplateBuilder::Object("root");
  for (int i = 0; i < 100; ++i) {
    SceneObject& object = i ? TemplateBuilder::AddChild(*root, TemplateBuilder::Object("child")) : *root;
    for (int k = 0; k < 3; ++k) TemplateBuilder::Add<Counter>(object).label = "another label";
  }
  auto source = std::make_shared<Template>(std::move(root));
  for (auto _ : state) {
    Instantiate(source);
    state.PauseTiming();
    FrameLoop::Shutdown();
    state.ResumeTiming();
  }
});

}  // namespace
}  // namespace engine
