// The referee. His portrait comes down from above the screen and says something. Before the result he counts
// to it and leaves by himself; otherwise he waits for the player.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/contest/ContestSignals.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/MivoUIButtonSignals.h"

namespace Game {

class GameTalkControl : public GameView {
 public:
  void ShowTalk(const std::string& text, DanceDialogType dialogType);
  // Also while nobody talks: the signal comes then too.
  void HideTalk();
  // From his coming until he has left.
  bool DialogIsShow() const { return dialogIsShow_; }

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  Routine Come();
  Routine CountDown();
  Routine Leave();
  void OnButtonClick(Ref<MivoUINormalButton> button);

  Inject<GameTalkDialogCloseSignal> talkDialogCloseSignal_{this};
  Inject<MivoUIButtonClickSignal> uiButtonClickSignal_{this};

  Ref<SceneObject> people_, talkParent_, btnOkObj_, tip_;
  Ref<Label> talk01_;  // what he says
  Ref<Image> talk02_;  // the numbers
  float posY_ = 160;   // of the referee while he is there
  DanceDialogType curDialogType_ = DanceDialogType::DanceDialog_DanceVideo;
  bool dialogIsShow_ = false;
};

}  // namespace Game
