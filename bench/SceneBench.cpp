// The cost of the scene layer beside plain code that does the same work.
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

struct PlainUpdate {
  virtual ~PlainUpdate() = default;
  virtual void Update() = 0;
};
struct PlainCounter : PlainUpdate {
  void Update() override { ++count; }
  int count = 0;
  char other[160] = {};  // as large as a component, so that both loops miss the same caches
};

void StartEmpty() {
  FrameLoop::Shutdown();
  Time::Simulate(1.0 / 60);
  Drawing::SetFrames(false);
  FrameLoop::Step();
}

// So few that a processor's own cache holds them: whether it holds ten thousand is up to where they lie.
constexpr int kComponents = 2000;

const Figure components(
    "components",
    [](benchmark::State& state) {
      StartEmpty();
      for (int i = 0; i < kComponents; ++i) SceneObject::Create("object")->Add<Counter>();
      FrameLoop::Step();
      for (auto _ : state) FrameLoop::Step();
      FrameLoop::Shutdown();
    },
    [](benchmark::State& state) {
      std::vector<std::unique_ptr<PlainUpdate>> all;
      for (int i = 0; i < kComponents; ++i) all.push_back(std::make_unique<PlainCounter>());
      for (auto _ : state) {
        for (auto& update : all) update->Update();
      }
    });

Routine Sleeper() {
  co_await Seconds(1e6f);
}

const Figure routines(
    "routines",
    [](benchmark::State& state) {
      StartEmpty();
      auto owner = SceneObject::Create("owner")->Add<Counter>();
      for (int i = 0; i < 10000; ++i) owner->Run(Sleeper());
      for (auto _ : state) FrameLoop::Step();
      FrameLoop::Shutdown();
    },
    [](benchmark::State& state) {
      StartEmpty();
      SceneObject::Create("owner")->Add<Counter>();
      for (auto _ : state) FrameLoop::Step();
      FrameLoop::Shutdown();
    });

// The same by hand: what a programmer would write who knows all the types.
struct PlainObject {
  std::string name;
  std::vector<std::unique_ptr<Counter>> components;
  std::unique_ptr<Transform> transform;
  std::vector<std::unique_ptr<PlainObject>> children;
};

std::unique_ptr<PlainObject> MakePlain(const char* name) {
  auto object = std::make_unique<PlainObject>();
  object->name = name;
  object->transform = std::make_unique<Transform>();
  for (int i = 0; i < 3; ++i) {
    object->components.push_back(std::make_unique<Counter>());
    object->components.back()->label = "another label";
  }
  return object;
}

const Figure templates(
    "templates",
    [](benchmark::State& state) {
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
    },
    [](benchmark::State& state) {
      for (auto _ : state) {
        auto root = MakePlain("root");
        for (int i = 1; i < 100; ++i) root->children.push_back(MakePlain("child"));
        state.PauseTiming();
        root.reset();
        state.ResumeTiming();
      }
    });

}  // namespace
}  // namespace engine
