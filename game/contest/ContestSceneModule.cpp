#include "game/contest/ContestSceneModule.h"

#include "game/activities/dressup/MivoDressupData.h"
#include "game/contest/ContestData.h"

namespace Game {

void ContestSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<ContestStepControlSignal>();
  Bind<GameDanceSkillItemBtnClickSignal>();
  Bind<GameTalkDialogCloseSignal>();
  Bind<GameSelectTournamentSignal>();
  Bind<AppleMusicSoundSignal>();
}

void ContestSceneModule::CleanSignals() {
  Unbind<ContestStepControlSignal>();
  Unbind<GameDanceSkillItemBtnClickSignal>();
  Unbind<GameTalkDialogCloseSignal>();
  Unbind<GameSelectTournamentSignal>();
  Unbind<AppleMusicSoundSignal>();
  MivoSceneModuleBase::CleanSignals();
}

void ContestSceneModule::InitDatas() {
  MivoSceneModuleBase::InitDatas();
  Bind<ContestData>();
  Bind<MivoDressupData>();
}

void ContestSceneModule::CleanDatas() {
  Unbind<ContestData>();
  Unbind<MivoDressupData>();
  MivoSceneModuleBase::CleanDatas();
}

void RegisterContestTypes() {
  Types::Add<ContestSceneModule>("Game.ContestSceneModule");
}

}  // namespace Game
