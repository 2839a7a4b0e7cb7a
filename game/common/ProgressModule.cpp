#include "game/common/ProgressModule.h"

namespace Game {

void ProgressModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<GoldScoreBarResetSignal>();
  Bind<GenerateStarSingal>();
  Bind<GoldFlyToScoreBarFinishSignal>();
  Bind<EndSceneSignal>();
  Bind<FinishedStarCompleteSignal>();
  Bind<ProgressBarSignal>();
  Bind<GoldSocreBarCompleteSignal>();
}

void ProgressModule::CleanSignals() {
  MivoModuleBase::CleanSignals();
  Unbind<GoldScoreBarResetSignal>();
  Unbind<GenerateStarSingal>();
  Unbind<GoldFlyToScoreBarFinishSignal>();
  Unbind<EndSceneSignal>();
  Unbind<FinishedStarCompleteSignal>();
  Unbind<ProgressBarSignal>();
  Unbind<GoldSocreBarCompleteSignal>();
}

void ProgressModule::InitDatas() {
  MivoModuleBase::InitDatas();
  Bind<ProgressData>();
}

void ProgressModule::CleanDatas() {
  MivoModuleBase::CleanDatas();
  Unbind<ProgressData>();
}

void GameBounsModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<GenerateBounsSingal>();
}

void GameBounsModule::CleanSignals() {
  MivoModuleBase::CleanSignals();
  Unbind<GenerateBounsSingal>();
}

}  // namespace Game
