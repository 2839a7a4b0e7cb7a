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
  Types::Add<GameDanceStudioCircleButton>("Game.GameDanceStudioCircleButton");
  Types::Add<GameDanceStudioResultPopup>("Game.GameDanceStudioResultPopup");
  Types::Add<GameDanceStudioSceneManage>("Game.GameDanceStudioSceneManage");
  Types::Add<GameDanceStudioSceneModule>("Game.GameDanceStudioSceneModule");
  Types::Add<GameDanceStudioSelectDifficultPopup>("Game.GameDanceStudioSelectDifficultPopup");
  Types::Add<GameDanceStudioSkillIconButton>("Game.GameDanceStudioSkillIconButton");
  Types::Add<GameDanceStudioTryAgainPopup>("Game.GameDanceStudioTryAgainPopup");
  Types::Add<GameDanceStudioUIControl>("Game.GameDanceStudioUIControl");
  Types::Add<GameRoundText>("Game.GameRoundText");
  Types::Add<TryAgainLockableState>("Game.TryAgainLockableState");
}

}  // namespace Game
