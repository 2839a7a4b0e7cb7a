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

void ProgressModule::InitDatas() {
  MivoModuleBase::InitDatas();
  Bind<ProgressData>();
}

void GameBounsModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<GenerateBounsSingal>();
}

}  // namespace Game
