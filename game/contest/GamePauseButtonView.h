// Stops the time and lets it go on. It shows what the next tap does.
#pragma once

#include "game/Game.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

class GamePauseButtonView : public MivoUINormalButton {
 public:
  void changeStatus(bool isPause);

  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> pauseState_, playState_;
};

}  // namespace Game
