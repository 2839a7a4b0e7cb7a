// The face of the button that leads on from an activity: the icon of the challenge's next task, or a tick
// when there is none.
#pragma once

#include <string>

#include "game/progress/GameGlobalData.h"
#include "scenes-ui/GameView.h"

namespace Game {

class GameNextButtonChange : public GameView {
 public:
  // The icon's resource name.
  std::string GetButtonNextSpr();

  // Each time it shows.
  void OnActivated() override;

 private:
  Inject<GameGlobalData> gameGlobalData_{this};
};

}  // namespace Game
