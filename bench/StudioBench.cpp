// How fast a list of the game comes and moves, in the game as it runs: each of its 100 items is a button with
// a lock badge, made from a template and injected.
#include <memory>
#include <string>
#include <vector>

#include "bench/Game.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "studio/resources/MivoLoad.h"
#include "studio/widgets/MivoLockableStateControl.h"
#include "studio/widgets/MivoScrollControl.h"

namespace Tamsel {
namespace {

constexpr int kItems = 100;

// In an empty scene: what the dancers behind a list cost is the figure "scene".
Ref<SceneObject> MakeCanvas() {
  Scenes::Load("Empty");
  FrameLoop::Step();
  const Ref<SceneObject> canvas = SceneObject::Create("canvas");
  canvas->Add<Canvas>();
  return canvas;
}

Ref<MivoScrollControl> MakeList(const Ref<SceneObject>& canvas) {
  const auto list =
      MivoLoad::Instantiate<MivoScrollControl>("ui/ItemList", canvas->Transform(), TransStayOption::Local);
  const Ref<Transform> grid = list->GridGroup()->Host().Transform();
  for (int i = 0; i < kItems; ++i) {
    const auto badge =
        MivoLoad::Instantiate<MivoLockableStateControl>("ui/ItemTile", grid, TransStayOption::Local);
    badge->InitState({"item " + std::to_string(i), i % 3 * 10, i, static_cast<MivoLockType>(i % 5)}, nullptr);
  }
  list->UpdateGridNoAnction();
  return list;
}

// The frame in which a full list appears.
const Figure list("list", 200, [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const Ref<SceneObject> canvas = MakeCanvas();
  Destroy(MakeList(canvas)->Host());  // loads the pictures
  FrameLoop::Step();
  for (auto _ : state) {
    const auto made = MakeList(canvas);
    FrameLoop::Step();
    state.PauseTiming();
    Destroy(made->Host());
    FrameLoop::Step();
    state.ResumeTiming();
  }
});

// A frame in which a finger moves it.
const Figure scroll("scroll", 500, [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const auto made = MakeList(MakeCanvas());
  FrameLoop::Step();
  PointerEvent event;
  made->OnDragStart(event);
  float way = 1;
  for (auto _ : state) {
    event.position.y += way;
    if (event.position.y > 5 || event.position.y < 0) way = -way;
    made->OnDrag(event);
    FrameLoop::Step();
  }
});

}  // namespace
}  // namespace Tamsel
