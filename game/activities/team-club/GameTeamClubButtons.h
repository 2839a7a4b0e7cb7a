// The team club's own buttons: the cards of the six friends, the tiles of the outfits, and the crosses with
// which friends leave the crew.
#pragma once

#include <string>
#include <vector>

#include "characters/MivoDressStateModel.h"
#include "characters/MivoRoleEntity.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "game/activities/team-club/GameTeamClubSceneModuel.h"
#include "game/common/GameButtonStateControl.h"
#include "game/progress/TeamData.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

// A button that a video may have to open first. Its number is its place among its siblings.
class GameTeamClubLockedButton : public MivoUINormalButton {
 public:
  int Index() const { return Host().SiblingIndex(); }
  // What is locked asks for its video.
  bool ItemIsLocked();
  void OnClick() override;

 protected:
  // Whether the middle one of three: these open with a video.
  bool IsInMiddle() const { return Index() % 3 == 1; }
  void InitLockStatus(const std::string& itemId, bool isLocked, const std::string& place);
  // Nobody watches a video for what they have, also when they got it before the last start.
  void SetOwned(bool isOwned);
  // It was tapped while it is open, or a video has opened it.
  virtual void onWork() = 0;

  Inject<GameGlobalData> gameGlobalData_{this};

 private:
  void Work();

  Inject<MivoDressStateModel> dressStateModel_{this};
  Ref<GameButtonStateControl> lockStateControl_;
  MivoLockableItemData lock_;
};

// Stands behind a friend and goes with them. The one in front shines and tells who it is.
class GameTeamClubRoleItem : public GameTeamClubLockedButton {
 public:
  // The friend, and the camera that sees them.
  void Follow(const Ref<Transform>& role, const Ref<Camera>& camera);
  // Ticked when it is one of these. Whoever was in the crew can come back without a video in this visit.
  void SelectEnable(const std::vector<int>& indices);

  void OnLateFrame() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;
  void onWork() override { itemClick_->Dispatch(this); }

 private:
  void Introduce(const TeamRoleData& role);
  void ShowInFront(bool isShown);
  void OnStartMove() { ShowInFront(false); }
  void OnEndMove(int index) { ShowInFront(index == Index()); }
  void OnEnable(int index, bool isShown);
  // At the row's ends, too, all of them are on the screen.
  void PlaceWords();

  Inject<GameTeamClubRoleItemStartMove> onStartMove_{this};
  Inject<GameTeamClubRoleItemEndMove> onEndMove_{this};
  Inject<GameTeamClubRoleItemEnable> onEnable_{this};
  Inject<GameTeamClubRoletemClick> itemClick_{this};

  Ref<SceneObject> light_, title_, select_;
  Ref<SceneObject> tail_;  // of the words: it stays above the friend
  Ref<Label> roleNameText_, ageText_, infosText_;
  Ref<Image> talent_;  // says the same in a picture
  Ref<Transform> role_;
  Ref<Camera> roleCamera_;
};

class GameTeamClubDressItem : public GameTeamClubLockedButton {
 public:
  void SetSelectEnable(bool isShown) { select_->SetActive(isShown); }
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;
  void onWork() override { onDressItemClick_->Dispatch(this); }

 private:
  void OnDressItemClick(Ref<GameTeamClubDressItem> item) { SetSelectEnable(item.Get() == this); }
  // Whoever tries on others can have the one back in which the friend came.
  void OnRoleChange(int roleIndex, int dressIndex);

  Inject<GameTeamClubDressItemClickSignal> onDressItemClick_{this};
  Inject<GameTeamClubRoleChangeSignal> onRoleChange_{this};

  Ref<Image> icon_;
  Ref<SceneObject> select_;
};

// Lies on the stand of the friend whom it sends away.
class GameTeamClubDelateRoleButton : public MivoUINormalButton {
 public:
  void SetRole(const MivoRoleEntity& role, TeamPosition position);
  void SetPosition(TeamPosition position, bool isGirl);

  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  Inject<GameGlobalData> gameGlobalData_{this};

  // From the left friend's feet, in the world: towards the player. On the right it is the other way round.
  Vector2 girlOffset_{-0.25f, -0.1f}, boyOffset_{-0.25f, -0.1f};
  Ref<Transform> followTransform_;
  Vector2 offset_{0};
};

}  // namespace Game
