// Lets a developer open an item without watching the video.
#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Button.h"
#include "game/Game.h"
#include "scenes-ui/GameView.h"

namespace Tamsel {
class MivoTweenShowOrHide;
}

namespace Game {

class GameDebugSkipRVPopup : public GameView {
 public:
  // True for yes. Called once the popup has gone out of sight.
  Callback<bool> onButtonClicked;

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void OnButtonClicked(bool isYes);

  Ref<MivoTweenShowOrHide> entity_;
  Ref<Button> yesButton_, noButton_;
};

}  // namespace Game
