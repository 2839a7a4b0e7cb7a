// What the interface costs the game itself.
#include <cmath>
#include <string>
#include <vector>

#include "bench/Figure.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Drawing.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"

namespace engine {
namespace {

Ref<SceneObject> StartWithCanvas() {
  RegisterViewTypes();
  RegisterUiTypes();
  Time::Simulate(1.0 / 60);
  Screen::Open("figures");
  Screen::Simulate(1, 1);
  auto canvas = SceneObject::Create("canvas");
  canvas->Add<Canvas>();
  return canvas;
}

const Figure pictures("pictures", 1000, [](benchmark::State& state) {
  const auto canvas = StartWithCanvas();
  const auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>(64, 64));
  std::vector<Ref<UiRect>> rects;
  for (int i = 0; i < 1000; ++i) {
    auto image = SceneObject::Create("picture", canvas)->Add<Image>();
    image->SetSprite(sprite);
    rects.emplace_back(UiRect::Of(image->Host()));
  }
  FrameLoop::Step();  // that the texture is plain is known once it was drawn
  float time = 0;
  for (auto _ : state) {
    time += 0.01f;
    for (std::size_t i = 0; i < rects.size(); ++i) {
      const float turn = time + static_cast<float>(i);
      rects[i]->SetLocalPosition({300 * std::cos(turn), 300 * std::sin(turn), 0});
    }
    FrameLoop::Step();
  }
  const int calls = Drawing::LastFrame().drawCalls;
  if (calls > 5) state.SkipWithError(("one texture took " + std::to_string(calls) + " draw calls").c_str());
});

const Figure labels("labels", 1000, [](benchmark::State& state) {
  const auto canvas = StartWithCanvas();
  const auto view = SceneObject::Create("view", canvas);
  view->Add<ClipArea>();
  const auto content = SceneObject::Create("content", view);
  const auto grid = content->Add<GridLayout>();
  view->Add<ScrollView>()->SetContent(UiRect::Of(*content));
  std::vector<Ref<Label>> labels;
  for (int i = 0; i < 100; ++i) {
    const auto item = SceneObject::Create("item", content);
    item->Add<Image>();
    labels.push_back(SceneObject::Create("label", item)->Add<Label>());
  }
  FrameLoop::Step();
  // New places and new texts for all of them.
  float width = 100;
  int number = 0;
  for (auto _ : state) {
    width = 250 - width;
    grid->SetCellSize({width, 100});
    Canvas::UpdateAll();
    for (const Ref<Label>& label : labels) {
      label->SetText("Item " + std::to_string(++number % 1000));
      benchmark::DoNotOptimize(label->Lines().Size());
      benchmark::DoNotOptimize(label->Host().Transform().WorldMatrix());
    }
  }
});

}  // namespace
}  // namespace engine
