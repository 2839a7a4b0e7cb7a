// The spa while water runs over a face that is painted on the processor.
#include <cmath>

#include "bench/Figure.h"
#include "bench/Game.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"
#include "game/activities/spa/GameSpaNozzleItemView.h"
#include "studio/MivoMainController.h"

namespace Game {
namespace {

// With a face full of foam, and the shower before it. None when it does not open.
Ref<GameSpaNozzleItemView> EnterSpa() {
  if (!StartGame()) return nullptr;
  MivoMainController::EnterScene(MivoSceneID::Spa);
  for (int i = 0; i < 1000 && (Scenes::Name() != "Spa" || MivoMainController::SceneSwitchControl()); ++i) {
    FrameLoop::Step();
  }
  const auto nozzle = Scenes::FindComponent<GameSpaNozzleItemView>();
  if (!nozzle) return nullptr;
  SpaData::Instance().PaintPosList.clear();
  SpaData::Instance().boy_PaintPosList.clear();
  nozzle->Show();
  for (int i = 0; i < 60; ++i) FrameLoop::Step();
  return nozzle;
}

const FrameFigure rinse("spa", Milliseconds(9.5), [](benchmark::State& state) {
  const auto nozzle = EnterSpa();
  if (!nozzle) return state.SkipWithError("the spa does not open");
  Screen::Simulate(1280, 720);
  FrameLoop::Step();
  const Vector2 start = Camera::Main()->WorldToScreen(nozzle->Host().Transform().Position());
  Input::Simulate({{0, start, TouchPhase::Began}});
  // While one frame is drawn the next one is prepared; reading a pixel waits until all are there.
  Texture pixel;
  float way = 0;
  const auto draw = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      FrameLoop::Step();
      way += 0.1f;
      Input::Simulate({{0, start + 120.0f * Vector2(std::sin(way), std::cos(way) - 1), TouchPhase::Moved}});
    }
    pixel.ReadActive(pixel.Whole());
  };
  constexpr int kAllWet = 60;
  draw(kAllWet);
  while (state.KeepRunningBatch(10)) draw(10);
  Input::Forget();
  EndGame();
});

}  // namespace
}  // namespace Game
