// Lets a waving cloth begin anew from where its character stands, so that it does not fly there from its last
// place: when the dress appears, and when the game has put its dancers elsewhere.
#pragma once

#include "engine/injection/Signal.h"
#include "scenes-ui/GameView.h"
#include "studio/Studio.h"

namespace Tamsel {

// Characters have been put in a new place.
struct DressClothStateSignal : Signal<> {};

class DressClothControl : public GameView {
 public:
  void ResetDressCloth();
  void OnActivated() override;

 protected:
  void AddListeners() override;

 private:
  Inject<DressClothStateSignal> dressClothStateSignal_{this};
};

}  // namespace Tamsel
