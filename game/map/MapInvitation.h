// Invites whoever looks at the map and touches nothing: the ways to the activities hop one after another, and
// after a while a hand shows what to go on with.
#pragma once

#include "game/Game.h"
#include "game/tutorial/RestGuide.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

class GameMapUI;

class MapInvitation : public Orvane::GameView {
 public:
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  // Somebody speaks or points already, or something hides the map.
  bool IsBusy() const;
  void Hop();
  // Lets the place stand out to which somebody invites.
  void ShowNamed();

  Ref<GameMapUI> mapUI_;
  Ref<SceneObject> places_;
  RestGuide restGuide_{6};
  RestGuide tasksGuide_{12};  // beside an open challenge, where the next button beats already
  MivoSceneID named_ = MivoSceneID::None;
  float nextHop_ = 0;  // after so many seconds of rest
};

}  // namespace Game
