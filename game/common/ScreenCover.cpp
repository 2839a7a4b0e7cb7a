#include "game/common/ScreenCover.h"

#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"

namespace Game {

void HideWhatIsBehind(const SceneObject& object, bool hides) {
  const Ref<Canvas> canvas = Canvas::Above(object);
  if (!canvas || !canvas->Camera()) return;
  canvas->Camera()->SetClearColour({0, 0, 0});
  canvas->Camera()->SetClear(hides ? CameraClear::Colour : CameraClear::Depth);
}

void HideAllBut(const SceneObject& object, const Rect& gap) {
  const Ref<Canvas> canvas = Canvas::Above(object);
  if (canvas && canvas->Camera()) canvas->Camera()->SetGap(gap);
}

}  // namespace Game
