// The ducks on the foam. One that is touched hops and quacks, and the others answer. So do all now and then,
// and ever more seldom when nobody plays.
#pragma once

#include <vector>

#include "engine/view/Rays.h"
#include "game/Game.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/GestureSignals.h"

namespace Game {

class SpaDucks : public GameView {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void OnTap(FingerGesture finger);
  Routine Chatter();
  Routine Quack(std::size_t first);

  Inject<TapGestureSignal> tapSignal_{this};

  std::vector<Ref<Collider>> ducks_;
  RoutineHandle call_;
};

}  // namespace Game
