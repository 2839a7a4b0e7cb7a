// The team club: the player picks up to two friends who dance beside the player's character in battles, and
// chooses what they wear. Whoever joins for the first time completes the activity.
//
// Two places beside the character hold the crew; the row of all friends is the business of
// GameTeamClubUIControl. It stands on the same object and must come after this one: both hear the buttons,
// and what a tap hides goes before what it brings.
#pragma once

#include <vector>

#include "game/activities/ActivitySceneBase.h"
#include "game/activities/team-club/GameTeamClubButtons.h"
#include "game/activities/team-club/GameTeamClubUIControl.h"
#include "game/tutorial/KvGuideManager.h"

namespace Game {

// One of the two places of the crew.
struct TeamClubPlace {
  Ref<SceneObject> roleUI;  // offers to fill it
  Ref<SceneObject> calm;    // over the offer's face when the crew has somebody already
  Ref<GameTeamClubDelateRoleButton> delateRoleButton;
  Vector3 position{0}, angles{0};  // of who stands there
  Ref<MivoRoleEntity> role;        // none while it is empty; not the scene's

  void Members(MemberList& list);
};

class GameTeamClubManager : public ActivitySceneBase {
 public:
  // Puts a friend into the crew, in the place of who was there.
  void CreateTeamRole(TeamPosition position, int crewIndex);
  void DelateTeamRole(TeamPosition position);
  // Ticks the cards of the crew.
  void EnableRoleUISelectButton();
  // The card of this friend.
  Ref<GameTeamClubRoleItem> RoleUIItem(int crewIndex) const;

  // -1 for an empty place.
  int GetRoleIndex(TeamPosition position) const;
  int GetRoleDressIndex(int crewIndex) const;
  // Who is in the crew, the left one first.
  std::vector<int> GetRolesIndex() const;
  void Cheer(MivoRoleEntity& role) const;

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void initCharacter() override;
  void initUI() override;
  void OnLoadingFinished() override;
  void OnBackButtonClick() override;

 private:
  bool IsGirl() const { return gameGlobalData_->CurRoleIsGirl(); }
  TeamClubPlace& PlaceAt(TeamPosition position) { return position == TeamPosition::Left ? left_ : right_; }
  // The crew, then all friends for the row. One a frame: all together they would hold the game up, and with
  // it those who dance before the curtain.
  Routine BringDancers();
  void StoreRole(TeamPosition position, int crewIndex);
  // As the crew says; without a friend the place stays as it is.
  void CreateTeamRole(TeamPosition position);
  void SetRoleAnim(MivoRoleEntity& role) const;
  // Stars fly up behind who is the reason, and friends are heard.
  void Celebrate(const MivoRoleEntity& role);
  void CompleteActivity();
  // Who leaves makes the crew another one, and so does the task. The player sees the tick when somebody has
  // taken the free place: until then a hand points there.
  void CompleteByLeaving(TeamPosition position);
  Routine PointAtOffer(TeamPosition position);
  void CalmOffers() const;

  void AddDress(Ref<GameTeamClubDressItem> item);
  void PutOn(const Ref<MivoRoleEntity>& role, int dressIndex) const;

  // The hand that shows how a crew begins. When the task asks for a new friend and there is no place left, it
  // shows how one leaves.
  void TipEnable(bool isShown);
  // Where who rests is led to: a friend who is asked for comes to a free place.
  Ref<SceneObject> NextStep() const;
  void OnSceneTapHandle(FingerGesture /*tap*/) { TipEnable(false); }

  Inject<GameTeamClubDressItemClickSignal> onDressItemClick_{this};
  Inject<TapGestureSignal> onSceneTap_{this};
  Inject<MivoSceneInitFinishSignal> sceneInitFinishSignal_{this};

  // ---- The scene's
  TeamClubPlace left_, right_;
  Ref<SceneObject> teamClubRoot_, teamRolesRoot_;       // of the crew, and of all friends
  Ref<SceneObject> roleUIRoot_;                         // of their cards
  std::vector<Ref<SceneObject>> girlParts_, boyParts_;  // what only one of them has
  Ref<Transform> tipTransform_;

  Ref<GameTeamClubUIControl> uiControl_;
  Ref<KvGuideManager> guideManager_;
  bool isTickDue_ = false;
};

}  // namespace Game
