// Invites whoever looks at the map and touches nothing: the ways to the activities hop one after another, and
// after a while a hand shows what to go on with.
#pragma once

#include "game/Game.h"
#include "scenes-ui/GameView.h"

namespace Game {

class GameMapUI;

class MapInvitation : public Orvane::GameView {
 public:
  void OnFrame() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 private:
  // Somebody plays, speaks or points already.
  bool IsBusy() const;
  void Hop();

  Ref<GameMapUI> mapUI_;
  Ref<SceneObject> places_, hand_;
  float quiet_ = 0;    // seconds without a touch
  float nextHop_ = 0;  // when they are so many
};

}  // namespace Game
