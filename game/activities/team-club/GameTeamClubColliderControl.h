#pragma once

#include "engine/ui/UiRect.h"
#include "engine/view/Rays.h"
#include "game/Game.h"

namespace Game {

// Spreads the area in which fingers pull the friends along over the middle of the screen, whatever its shape.
class GameTeamClubColliderControl : public Component {
 public:
  void OnActivated() override;
  void OnResized() override { OnActivated(); }
  void Members(MemberList& list) override;

 private:
  Ref<UiRect> rectTransform_, canvas_;
  Ref<ColliderBox> boxCollider_;
};

}  // namespace Game
