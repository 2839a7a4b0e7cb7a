#include "game/common/GameGenericSceneBase.h"

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "game/common/ChallengePanel.h"
#include "game/common/CommonWidgets.h"
#include "game/common/PopUp.h"
#include "game/progress/GameAudioData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "publishing/ILocationManager.h"
#include "scenes-ui/MusicManager.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"

namespace Game {

void GameGenericSceneBase::Members(MemberList& list) {
  MivoGenericSceneBase::Members(list);
  list("nextButton", nextButton_);
}

bool GameGenericSceneBase::IsSceneCovered() {
  return ChallengePanel::IsOpen() || MivoMainController::isPopupShowing();
}

void GameGenericSceneBase::AddListeners() {
  MivoGenericSceneBase::AddListeners();
  Listen(finishedStarCompleteSignal_, &GameGenericSceneBase::SceneComplete);
  Listen(locationClosedSignal_, &GameGenericSceneBase::OnLocationClosed);
  Listen(popupCloseSignal_, &GameGenericSceneBase::OnPopupClose);
}

void GameGenericSceneBase::initScene() {
  MivoGenericSceneBase::initScene();
  Input::SetMultiTouch(NeedsTwoFingers());
}

void GameGenericSceneBase::initCharacter() {
  MivoGenericSceneBase::initCharacter();
  const GameRoleID roleId = gameGlobalData_->GetRoleId();
  const std::string name = gameGlobalData_->GetRoleConfigID(roleId);
  curRole_ = roleControl_->GetOrCreateMainRole(name, name, true);
  roleControl_->CurRole = curRole_;
  // The same object keeps its looks from scene to scene.
  const int instance = curRole_->Host().Id();
  if (instance != gameGlobalData_->curRoleInstanceID) {
    gameGlobalData_->curRoleInstanceID = instance;
    GameCreateRoleTool::RestoreLooks(*curRole_, roleId);
  }
  curRole_->Host().SetActive(false);
  if (curRole_->Shadow()) curRole_->Shadow()->EnableFollowFreezeY(0.0001f);
  SetNextButtonStatus(false);
}

void GameGenericSceneBase::cleanCharacter() {
  if (curRole_) {
    RestRole(*curRole_);
    curRole_->Host().SetActive(true);
  }
  MivoGenericSceneBase::cleanCharacter();
}

void GameGenericSceneBase::RestRole(MivoRoleEntity& role) {
  Tween::CancelAll(role.Host());
  if (const auto& animation = role.Animation()) {
    animation->m_OnFinishAnimation = nullptr;
    animation->Stop();
    animation->CleanAnimatorController();
    animation->SetAutoSwithEnable(false);
    animation->SetAnimationData(nullptr);
    animation->SetCrossEnable(false);
  }
  CommonTransform::SetTransformZero(role.Host().Transform());
}

void GameGenericSceneBase::PlayEnd() {
  rvStateModel_->ClearTempUnlockFlags();
  MivoGenericSceneBase::PlayEnd();
}

void GameGenericSceneBase::OnLoadingFinished() {
  MivoGenericSceneBase::OnLoadingFinished();
  if (globalData_->CurSceneID() == MivoSceneID::None) recordStateModel_->SetCurSceneId(MivoSceneID::Map);
  AddSceneLock();
  PlaySceneBgMusic();
}

void GameGenericSceneBase::AddSceneLock() {
  Log::Info("GlobalData.CurSceneID:" + std::string(EnumName(globalData_->CurSceneID())));
}

void GameGenericSceneBase::OnButtonClickWithButtonId(const Ref<MivoUINormalButton>& button,
                                                     MivoUIButtonID buttonID) {
  MivoGenericSceneBase::OnButtonClickWithButtonId(button, buttonID);
  if (buttonID == MivoUIButtonID::Common_Complete) EnterNextScene();
}

void GameGenericSceneBase::SetNextButtonStatus(bool enable) {
  if (!nextButton_ || nextButton_->Active() == enable) return;
  if (enable) return PopUpAndPulse(nextButton_, 1);
  Tween::CancelAll(nextButton_);
  nextButton_->SetActive(false);
}

void GameGenericSceneBase::UpdateChallenge() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (challenge) challenge->SetComplete(gameGlobalData_->CurSceneID());
}

void GameGenericSceneBase::EnterNextScene() {
  GameGlobalData::m_SpecialSceneEntryFrom = SceneEntryFrom::From_Done_Click;
  MivoMainController::EnterScene(MivoSceneID::Map);
}

void GameGenericSceneBase::ResetRoleTransform(MivoRoleEntity& role) {
  CommonTransform::SetTransformZero(role.Host().Transform());
  if (const auto& animation = role.Animation())
    CommonTransform::SetTransformZero(animation->animator()->Host().Transform());
}

// ---- Music, and the return from elsewhere

void GameGenericSceneBase::PlaySceneBgMusic() {
  MivoAudio::PlayBgMusic(GameAudioData::GetSceneBgMusicID(SceneID()));
}

Routine GameGenericSceneBase::PlayBgMusic() {
  co_await EndOfFrame();
  PlaySceneBgMusic();
}

void GameGenericSceneBase::OnPause(bool isPaused) {
  if (!isPaused) Run(RVrefresh());
  Pause(isPaused);
}

Routine GameGenericSceneBase::RVrefresh() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  Log::Info("test RvFresh if RV is not Finished");
  refreshRvSignal_->Dispatch();
}

void GameGenericSceneBase::OnLocationClosed(std::shared_ptr<LocationResult> result) {
  const bool isStartUp =
      result && result->location == ApplicationLocation::AppLoaded && !result->sourceAssigned;
  if (!isStartUp) ResumeBGMusic();
}

void GameGenericSceneBase::ResumeBGMusic() {
  MivoAudio::StopBgMusic();
  if (!MivoAudio::IsOn()) {
    MivoAudio::StopAll();
    return;
  }
  MivoAudio::MuteAll(false);
  // The player may have a song of their own on.
  if (!musicManager_->MusicIsPlaying()) Run(PlayBgMusic());
}

}  // namespace Game
