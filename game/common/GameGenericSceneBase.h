// The base of all scenes of the game. It brings the player's character, dressed and made up but still hidden,
// plays the scene's music, and shows the button that leads on when the scene is complete.
#pragma once

#include <string>

#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleEntity.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/ProgressSignals.h"
#include "game/progress/SmallStateModels.h"
#include "publishing/PublishingSignals.h"
#include "studio/screens/MivoAdsControl.h"
#include "studio/screens/MivoGenericSceneBase.h"
#include "studio/screens/PopupSignals.h"

namespace Orvane {
class MusicManager;
}

namespace Game {

class GameGenericSceneBase : public MivoGenericSceneBase {
 public:
  // The player's character, from initCharacter on.
  const Ref<MivoRoleEntity>& CurRole() const { return curRole_; }
  // The button that leads on; none before there is enough done.
  Ref<SceneObject> WayOn() const { return nextButton_ && nextButton_->Active() ? nextButton_ : nullptr; }
  // The tasks or a popup lie over the present scene, and are read first.
  static bool IsSceneCovered();

  void Members(MemberList& list) override;
  void OnPause(bool isPaused) override;

 protected:
  void AddListeners() override;
  void initScene() override;
  void initCharacter() override;
  void cleanCharacter() override;
  void PlayEnd() override;
  void OnLoadingFinished() override;
  void OnButtonClickWithButtonId(const Ref<MivoUINormalButton>& button, MivoUIButtonID buttonID) override;

  // Elsewhere a second finger does nothing.
  virtual bool NeedsTwoFingers() const { return false; }
  // The button that leads on pops up, or goes. A scene without one shows nothing.
  virtual void SetNextButtonStatus(bool enable);
  virtual void PlaySceneBgMusic();
  // At the end of this frame.
  virtual Routine PlayBgMusic();
  virtual void AddSceneLock();
  virtual void OnPopupClose(const std::string& /*key*/) {}
  virtual void Pause(bool /*isPause*/) {}
  virtual void SceneComplete() { SetNextButtonStatus(true); }
  virtual void EnterNextScene();
  // Marks what the current challenge asks of this scene as done.
  void UpdateChallenge();

  // Ends a character's moves and puts it back to its place, ready for the next scene.
  static void RestRole(MivoRoleEntity& role);
  // Puts a character and its skeleton back to the place of their parents.
  static void ResetRoleTransform(MivoRoleEntity& role);

  Inject<MivoPopupClosedSignal> popupCloseSignal_{this};
  Inject<MivoRoleControl> roleControl_{this};
  Inject<LocationClosedSignal> locationClosedSignal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<FinishedStarCompleteSignal> finishedStarCompleteSignal_{this};
  Inject<GameRoleStateModel> roleStateModel_{this};
  Inject<MusicManager> musicManager_{this};
  Inject<CategoryRVStateModel> rvStateModel_{this};
  Inject<MivoGlobalRecordModel> globalRecordModel_{this};
  Inject<UpdateRvStatusSignal> refreshRvSignal_{this};

  MivoSceneID nextSceneId_ = MivoSceneID::Map;  // for scenes that leave for another place
  Ref<SceneObject> nextButton_;
  Ref<MivoRoleEntity> curRole_;

 private:
  void OnLocationClosed(std::shared_ptr<LocationResult> result);
  void ResumeBGMusic();
  Routine RVrefresh();
};

}  // namespace Game
