#include "game/activities/dance-studio/GameDanceStudioSceneModule.h"

#include "game/activities/dance-studio/DanceStudioPopups.h"
#include "game/activities/dance-studio/GameDanceStudioCircleButton.h"
#include "game/activities/dance-studio/GameDanceStudioSceneManage.h"
#include "game/activities/dance-studio/GameDanceStudioTryAgainPopup.h"
#include "game/activities/dance-studio/GameDanceStudioUIControl.h"
#include "game/activities/dance-studio/TryAgainLockableState.h"

namespace Game {

void GameDanceStudioSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<GameDanceStudioSkillIconBtnClickSignal>();
}

void GameDanceStudioSceneModule::InitDatas() {
  MivoSceneModuleBase::InitDatas();
  Bind<GameDanceStudioData>();
}

void RegisterDanceStudioTypes() {
  Types::AddAll<GameDanceStudioCircleButton, GameDanceStudioResultPopup, GameDanceStudioSceneManage,
                GameDanceStudioSceneModule, GameDanceStudioSelectDifficultPopup,
                GameDanceStudioSkillIconButton, GameDanceStudioTryAgainPopup, GameDanceStudioUIControl,
                GameRoundText, TryAgainLockableState>();
}

}  // namespace Game
