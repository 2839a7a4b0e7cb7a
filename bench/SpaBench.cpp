// The spa while water runs over a face that is painted on the processor.
#include <cmath>

#include "bench/Game.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Screen.h"
#include "game/activities/spa/GameSpaNozzleItemView.h"

namespace Game {
namespace {

// With a face full of foam, and the shower before it. None when it does not open.
Ref<GameSpaNozzleItemView> EnterSpa() {
  if (!EnterScene(MivoSceneID::Spa, "Spa")) return nullptr;
  const auto nozzle = Scenes::FindComponent<GameSpaNozzleItemView>();
  if (!nozzle) return nullptr;
  SpaData::Instance().PaintPosList.clear();
  SpaData::Instance().boy_PaintPosList.clear();
  nozzle->Show();
  for (int i = 0; i < 60; ++i) FrameLoop::Step();
  return nozzle;
}

// The finger that holds it goes in circles over the face.
Vector2 start;
float way = 0;

bool TakeShower() {
  const auto nozzle = EnterSpa();
  if (!nozzle) return false;
  start = Camera::Main()->WorldToScreen(nozzle->Host().Transform().Position());
  Input::Simulate({{0, start, TouchPhase::Began}});
  return true;
}

void Rinse() {
  FrameLoop::Step();
  way += 0.1f;
  const float size = static_cast<float>(Screen::Height()) / 6;
  Input::Simulate({{0, start + size * Vector2(std::sin(way), std::cos(way) - 1), TouchPhase::Moved}});
}

const Figure rinse = Frames("spa", TakeShower, Rinse);

}  // namespace
}  // namespace Game
