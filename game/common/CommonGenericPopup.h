// The game's plain popups: with a close button, for which the back key stands.
#pragma once

#include "engine/ui/Label.h"
#include "game/Game.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Orvane {
class IRateUsService;
}

namespace Game {

class CommonGenericPopup : public MivoGenericPopupBase {
 public:
  void Members(MemberList& list) override;

 protected:
  bool OnBackButtonPress() override;

  Ref<MivoUINormalButton> backButton_;
};

class TextPopup : public CommonGenericPopup {};

// Asks the player to rate the game.
class GameRateUsPopup : public MivoGenericPopupBase {
 public:
  void CloseBtnClick() override;

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  void SetAskStatus(bool isTicked);
  Routine FitAskField();

  Inject<IRateUsService> rateUsService_{this};

  Ref<SceneObject> askTrue_;  // the tick: never ask again
  Ref<Label> askText_;
  bool askStatus_ = false;
};

}  // namespace Game
