// The six friends who can join the crew, in a row before their cards. Arrows, a finger that pulls, and taps
// on the cards bring another one to the front, who can then be dressed and join.
//
// It stands behind the scene's manager on the same object, which makes the friends and keeps the crew.
#pragma once

#include <boost/describe/enum.hpp>

#include "characters/MivoRoleEntity.h"
#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "game/activities/team-club/GameTeamClubSceneModuel.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/TeamData.h"
#include "studio/screens/GestureSignals.h"
#include "studio/screens/MivoUIButtonSignals.h"

namespace Game {

class GameTeamClubManager;

// The row is open while a friend is chosen or dressed.
enum class GameTeamSceneStep { None, SelectRole, SelectDress, SelectFinish, SelectFail };
BOOST_DESCRIBE_ENUM(GameTeamSceneStep, None, SelectRole, SelectDress, SelectFinish, SelectFail)

class GameTeamClubUIControl : public GameView {
 public:
  // The friend in front.
  int CurrentRoleIndex() const { return currentRoleIndex_; }
  const Ref<MivoRoleEntity>& CurrentMivoRoleEntity() const { return currentEntity_; }
  const Ref<Camera>& RoleCamera() const { return roleCamera_; }

  // Lines the friends up, once the manager has made them.
  void InitRolePosition();
  // To choose who stands in this place of the crew.
  void Open(TeamPosition position);
  // One step towards the room. False when the row is not open.
  bool GoBack();
  bool IsOpen() const {
    return step_ == GameTeamSceneStep::SelectRole || step_ == GameTeamSceneStep::SelectDress;
  }
  // Where who rests in the open row is led to. None while it moves.
  Ref<SceneObject> NextStep() const;

  void OnStarted() override;
  void OnLateFrame() override;
  void OnResized() override { hasNewSize_ = true; }
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void OnButtonClick(Ref<MivoUINormalButton> button);
  void OnRoleClick(Ref<GameTeamClubRoleItem> item);
  void Greet(int index) const;
  void OnSceneDrag(DragGesture gesture);
  void DragSelectRole(float way);
  // Arrows are called after the way in which the friends go, not after their place on the screen.
  void OnLeftArrowClick() { Move(1); }
  void OnRightArrowClick() { Move(-1); }

  void ChangeSelectedRole();
  void SetSceneStep(GameTeamSceneStep step);
  void SetCurrentRoleIndex(int index);
  // To the next friend in this direction who is not in the crew yet. Nothing happens on the way to another
  // one.
  void Move(int direction);
  void MoveTo(int index);
  void OnMoved();

  // The friend in front and those beside it, as many as the screen has room for. At the row's ends the friend
  // is not in their middle.
  void SetRolesEnable();
  void ShowRole(int index, bool isShown);
  void HideRoles(bool exceptCurrent);
  void EnableArrow();
  void SetCurrentRoleScaleAndAngle();
  int CountInView() const;
  int FirstInView() const;
  float CameraPlace() const;
  void StopCamera();
  Vector3 Size(float size) const;
  void Stand(MivoRoleEntity& role) const;

  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoUIButtonClickSignal> uiButtonClick_{this};
  Inject<DragGestureSignal> dragGestureSignal_{this};
  Inject<GameTeamClubRoleItemStartMove> onStartMove_{this};
  Inject<GameTeamClubRoleItemEndMove> onEndMove_{this};
  Inject<GameTeamClubRoleItemEnable> onRoleItemEnable_{this};
  Inject<GameTeamClubRoletemClick> roleItemClick_{this};
  Inject<GameTeamClubRoleChangeSignal> onRoleChangeSignal_{this};

  // ---- The scene's
  Ref<Camera> mainCamera_, roleCamera_;  // they see the crew in its room, and the row
  Ref<SceneObject> roleRoot_;            // of the friends
  Ref<SceneObject> room_, mask_;         // the room's own buttons, and what covers all of it
  Ref<SceneObject> choice_, wardrobe_;   // what only one of the steps has
  Ref<SceneObject> dressRoot_;           // the outfits, which slide in
  Ref<SceneObject> leftButton_, rightButton_;
  Ref<SceneObject> chosenButton_, dressedButton_;  // on from each of the steps
  Ref<Collider> uiCollider_;                       // where fingers reach the friends

  Ref<GameTeamClubManager> manager_;
  GameTeamSceneStep step_ = GameTeamSceneStep::None;
  TeamPosition selectPosition_ = TeamPosition::Left;
  int currentRoleIndex_ = 0;
  Ref<MivoRoleEntity> currentEntity_;
  float cameraOrigin_ = 0;
  bool isMoving_ = false;
  bool hasNewSize_ = false;     // the screen; the interface follows within the frame
  bool isAreaTouched_ = false;  // the finger has begun there
};

}  // namespace Game
