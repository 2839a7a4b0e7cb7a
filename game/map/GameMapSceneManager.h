// The map: from here the player goes to every activity and to the battles, and comes back to it. Both
// characters stand in it, the one who is played in front. The tutorial goes on here after each trip.
#pragma once

#include <memory>
#include <string>

#include "game/common/GameGenericSceneBase.h"
#include "game/map/GameMapUI.h"
#include "studio/GestureSignals.h"
#include "studio/MivoSceneModuleBase.h"

namespace engine {
class Collider;
}

namespace Game {

class CharacterImageGraber;
class FTUEStory;
class RoleScorePanelControl;

class GameMapModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
  void CleanSignals() override;
  void InitSubModules() override;
  void CleanSubModules() override;
};

class GameMapSceneManager : public GameGenericSceneBase {
 public:
  // The one who is played, and the other.
  Ref<MivoRoleEntity> CurEntity() const { return IsGirl() == girlWasFirst_ ? _CurrentRole : _OtherRole; }
  Ref<MivoRoleEntity> OtherEntity() const { return IsGirl() == girlWasFirst_ ? _OtherRole : _CurrentRole; }
  Ref<MivoRoleEntity> GetCurRole(GameRoleID roleId) const {
    return roleId == gameGlobalData->CurGameRoleId() ? CurEntity() : OtherEntity();
  }

  void HideRole();
  void ShowRole();
  // Plays the other character from now on.
  void SwitchCharacter(const std::string& id = "", const std::string& name = "");
  // Ends the close look.
  void CloseRole(bool pUseAnim);
  // Takes the player's portrait; it shows when it is ready.
  void GrabPortrait();

  void OnFixedStep() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;
  void RemoveListeners() override;
  void initCharacter() override;
  void cleanCharacter() override;
  void initUI() override;
  void OnLoadingFinished() override;
  void OnBackButtonClick() override;

 private:
  bool IsGirl() const { return gameGlobalData->CurRoleIsGirl(); }
  GameRoleID GetReplaceRoleId() const {
    return gameGlobalData->CurGameRoleId() == GameRoleID::Mivo ? GameRoleID::Vade : GameRoleID::Mivo;
  }
  std::shared_ptr<GameMapAnimationData> LetWait(MivoRoleEntity& role, GameRoleID roleId);
  void ShowNextClip(GameMapAnimationData* data);
  void Place(const Ref<MivoRoleEntity>& role, bool isInFront, bool withAnim);
  void UpdateRoleSound();
  void GraberEnd();

  // The story that is due, or none.
  std::shared_ptr<FTUEStory> TakeStory();
  void InitFTUEAction();

  void HandleMapSceneButtonClick(MivoSceneID sceneId);
  void HandleButtonClick(Ref<MivoUINormalButton> button);
  void OnSceneTap(FingerGesture pGesture);
  Routine LookAtRole();
  Routine ShowBaseSoon();

  Inject<GameMapSceneButtonSignal> MapSceneSingal{this};
  Inject<MivoUIButtonClickSignal> ButtonClickSignal{this};
  Inject<SwitchCharacterSignal> switchCharacterSignal{this};
  Inject<TapGestureSignal> tapGestureSignal{this};

  Ref<GameMapUI> m_mapUI;
  Ref<RoleScorePanelControl> _roleScorePanel;
  Ref<Camera> m_mainCamera;
  Ref<GameMapBackgrounMoveControl> m_MoveControl;
  Ref<Collider> m_BoyCollider, m_GirlCollider;
  Ref<SceneObject> m_BoyRoot, m_GirlRoot;  // the stands

  bool girlWasFirst_ = true;                     // when the characters were made
  Ref<MivoRoleEntity> _CurrentRole, _OtherRole;  // of that time
  std::shared_ptr<GameMapAnimationData> _curRoleAnimData, _otherRoleAnimData;
  Ref<CharacterImageGraber> m_graber;
};

}  // namespace Game
