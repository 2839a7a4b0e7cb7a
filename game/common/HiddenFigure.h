#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace engine {
class Renderer;
}

namespace Game {

// A character that nobody sees for a while: it would look out from behind a portrait of itself. It stays
// where it is, and goes on moving. It may outlive who has hidden it, and is seen again then.
class HiddenFigure {
 public:
  HiddenFigure() = default;
  HiddenFigure(const HiddenFigure&) = delete;
  ~HiddenFigure() { Show(); }

  bool IsHidden() const { return !hidden_.empty(); }
  void Hide(const SceneObject& figure);
  // Only what was seen before.
  void Show();

 private:
  std::vector<Ref<Renderer>> hidden_;
};

}  // namespace Game
