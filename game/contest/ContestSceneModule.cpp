#include "game/contest/ContestSceneModule.h"

#include "game/activities/dressup/MivoDressupData.h"
#include "game/contest/ContestResult.h"
#include "game/contest/ContestSignals.h"

namespace Game {

void ContestSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<ContestStepControlSignal>();
  Bind<GameDanceSkillItemBtnClickSignal>();
  Bind<GameTalkDialogCloseSignal>();
  Bind<GameSelectTournamentSignal>();
  Bind<AppleMusicSoundSignal>();
}

void ContestSceneModule::InitDatas() {
  MivoSceneModuleBase::InitDatas();
  Bind<ContestData>();
  Bind<ContestResult>();
  Bind<MivoDressupData>();
}

}  // namespace Game
