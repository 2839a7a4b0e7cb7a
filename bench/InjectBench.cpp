// What injection costs: buttons of the game, made from a template while a thousand views are there already.
#include <vector>

#include "bench/Game.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/view/Drawing.h"

namespace engine {
namespace {

constexpr int kViews = 1000, kButtons = 100;

const Figure inject("inject", 1000, [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  Drawing::SetFrames(false);
  const auto button = Template::FromJson(
      R"({ "name": "Button", "components": [ { "Image": {} }, { "MivoUINormalButton": {} } ],
      "children": [ { "name": "Icon", "components": [ { "Image": {} } ] } ] })",
      "button");
  for (int i = 0; i < kViews; ++i) Instantiate(button);
  FrameLoop::Step();
  for (auto _ : state) {
    std::vector<Ref<SceneObject>> made;
    for (int i = 0; i < kButtons; ++i) made.push_back(Instantiate(button));
    state.PauseTiming();
    for (const auto& object : made) Destroy(object);
    World::Get().DestroyDoomed();
    state.ResumeTiming();
  }
});

}  // namespace
}  // namespace engine
