#include "game/common/HiddenFigure.h"

#include "engine/view/Renderer.h"

namespace Game {

void HiddenFigure::Hide(const SceneObject& figure) {
  for (const auto& renderer : figure.FindAll<Renderer>()) {
    if (!renderer->Enabled()) continue;
    renderer->SetEnabled(false);
    hidden_.push_back(renderer);
  }
}

void HiddenFigure::Show() {
  for (const auto& renderer : hidden_)
    if (renderer) renderer->SetEnabled(true);
  hidden_.clear();
}

}  // namespace Game
