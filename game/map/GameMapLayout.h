// Where things stand on the map, on screens of every width. What the player uses stands on the player's side
// of the border.
#pragma once

#include "game/map/GameMapViews.h"

namespace Game {

class ChallengesPopupUI;

class GameMapLayout : public Component {
 public:
  // With the girl in front, or with the boy.
  void Arrange(bool isGirl);

  // Whoever is challenged stands beside the panel, which has come out of a tab at this place, from the middle
  // of the screen.
  void MakeRoom(bool boy, float tab, const ChallengesPopupUI& panel);
  void TakeRoomBack(bool boy);

  void OnResized() override { Arrange(isGirl_); }
  void Members(MemberList& list) override;

 private:
  void ArrangeActivities(float left, float right);

  Ref<SceneObject> roleButton_;    // beside the character in front
  Ref<SceneObject> switchButton_;  // beside the character behind
  Ref<SceneObject> activities_;    // the row of buttons below
  Ref<SceneObject> scores_;        // girls against boys, above
  Ref<SceneObject> leftCorner_;
  Ref<GameMapRoleFollowUI> boyStand_, girlStand_;
  Ref<GameMapBackgrounMoveControl> border_;
  bool isGirl_ = false;
};

}  // namespace Game
