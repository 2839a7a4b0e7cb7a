// The base of views that answer the phone's back key. They say themselves from when to when they hear it.
#pragma once

#include "kernel/IBackButtonService.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class BackButtonView : public GameView, public IBackButtonListener {
 public:
  void SubscribeToBackButtonEvent() override {
    if (backButtonService_) backButtonService_->AddListener(this);
  }
  void UnSubscribeFromBackButtonEvent() override {
    if (backButtonService_) backButtonService_->RemoveListener(this);
  }
  bool HandleBackButtonPress() override { return OnBackButtonPress(); }

 protected:
  // True: the key is used up.
  virtual bool OnBackButtonPress() = 0;

  // None in a scene that was opened by itself, without the game.
  Inject<IBackButtonService> backButtonService_{this};
};

}  // namespace Orvane
