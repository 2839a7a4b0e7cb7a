// The map: from here the player goes to every activity and to the battles, and comes back to it. Both
// characters stand in it, the one who is played in front. The tutorial goes on here after each trip.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/common/GameGenericSceneBase.h"
#include "game/common/HiddenFigure.h"
#include "game/map/GameMapUI.h"
#include "studio/screens/GestureSignals.h"
#include "studio/screens/MivoSceneModuleBase.h"

namespace Tamsel {
class MivoGenericPopupBase;
}

namespace engine {
class Collider;
}  // namespace engine

namespace Game {

class CharacterImageGraber;
class FTUEStory;
class RoleScorePanelControl;

class GameMapModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
  void InitSubModules() override;
};

class GameMapSceneManager : public GameGenericSceneBase {
 public:
  // The one who is played, and the other.
  Ref<MivoRoleEntity> CurEntity() const { return IsGirl() == girlWasFirst_ ? currentRole_ : otherRole_; }
  Ref<MivoRoleEntity> OtherEntity() const { return IsGirl() == girlWasFirst_ ? otherRole_ : currentRole_; }
  Ref<MivoRoleEntity> GetCurRole(GameRoleID roleId) const {
    return roleId == gameGlobalData_->CurGameRoleId() ? CurEntity() : OtherEntity();
  }

  void HideRole();
  void ShowRole();
  // Plays the other character from now on.
  void SwitchCharacter(const std::string& id = "", const std::string& name = "");
  // What lies about on the ground would lie at the feet of whoever stands in its middle. There are flags
  // instead, which would hang behind the map's buttons.
  void ShowToys(bool show);
  // Ends the close look.
  void CloseRole(bool pUseAnim);
  // Takes the player's portrait; it shows when it is ready.
  void GrabPortrait();
  // Hangs what belongs to the challenges on the edge beside the one in front.
  void SetMissionRootPosition();
  // Moves the interface's marker to the head of the one in front.
  void UpdateMapStarUI();

  void OnFixedStep() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;
  void initCharacter() override;
  void cleanCharacter() override;
  void initUI() override;
  void OnLoadingFinished() override;
  void OnBackButtonClick() override;

 private:
  bool IsGirl() const { return gameGlobalData_->CurRoleIsGirl(); }
  GameRoleID GetReplaceRoleId() const {
    return gameGlobalData_->CurGameRoleId() == GameRoleID::Mivo ? GameRoleID::Vade : GameRoleID::Mivo;
  }
  std::shared_ptr<GameMapAnimationData> LetWait(MivoRoleEntity& role, GameRoleID roleId);
  void ShowNextClip(GameMapAnimationData* data);
  // Who does something already ends that first. Without a pose: any, but only for who stands.
  void StrikePose(const Ref<MivoRoleEntity>& role, const KvAnimation& pose = nullptr);
  void Place(const Ref<MivoRoleEntity>& role, bool isInFront, bool withAnim);
  // The border leaves room for both.
  void SetUIPosition(bool pWithAnim);
  void UpdateRoleSound();
  bool IsCovered();
  // Popups have a portrait of the player, who would look out from behind it.
  void HideBehindPopup(bool isCovered);
  void GraberEnd();

  // The story that is due, or none.
  std::shared_ptr<FTUEStory> TakeStory();
  // Both may be missing.
  Routine Tell(std::shared_ptr<FTUEStory> lastWords, std::shared_ptr<FTUEStory> next);
  void InitFTUEAction();

  void HandleMapSceneButtonClick(MivoSceneID sceneId);
  void HandleButtonClick(Ref<MivoUINormalButton> button);
  void OnSceneTap(FingerGesture pGesture);
  Routine LookAtRole();
  Routine ShowBaseSoon();

  Inject<GameMapSceneButtonSignal> mapSceneSingal_{this};
  Inject<MivoUIButtonClickSignal> buttonClickSignal_{this};
  Inject<SwitchCharacterSignal> switchCharacterSignal_{this};
  Inject<TapGestureSignal> tapGestureSignal_{this};

  Ref<GameMapUI> mapUI_;
  Ref<RoleScorePanelControl> roleScorePanel_;
  Ref<Camera> mainCamera_;
  Ref<GameMapBackgrounMoveControl> moveControl_;
  Ref<Collider> boyCollider_, girlCollider_;
  Ref<SceneObject> boyRoot_, girlRoot_;  // the stands
  Ref<SceneObject> trophyRoot_;
  std::vector<Ref<SceneObject>> toys_;
  Ref<SceneObject> flags_;
  Ref<SceneObject> spotlight_;  // on a character that is looked at

  bool girlWasFirst_ = true;                     // when the characters were made
  Ref<MivoRoleEntity> currentRole_, otherRole_;  // of that time
  std::shared_ptr<GameMapAnimationData> curRoleAnimData_, otherRoleAnimData_;
  HiddenFigure behindPopup_;
  Ref<Tamsel::MivoGenericPopupBase> popup_;  // over the map
  Ref<CharacterImageGraber> graber_;
};

}  // namespace Game
