// Stops the battle. While it is open no time passes in the game. From a player's first battle there is no way
// out.
#pragma once

#include "game/contest/ContestData.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

class PausePopup : public MivoGenericPopupBase {
 public:
  // Whoever makes sounds stops them, and goes on later.
  static inline Event<> OnPopupOpen, OnPopupClose;

  // Nothing happens while one is open.
  static void CreatePapupPopup();
  static bool HaveOpen() { return popup_ != nullptr; }

  void OnStarted() override;
  void ShowPopup() override;
  void CloseBtnClick() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 protected:
  void ClosePopup() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  // Time goes on, however the popup has gone.
  void Resume();

  Inject<ContestData> contestData_{this};

  static inline Ref<PausePopup> popup_;
  Ref<MivoUINormalButton> homeButton_;
  bool isPausing_ = false;
};

}  // namespace Game
