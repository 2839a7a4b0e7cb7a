#include "characters/MivoMakeupSceneModule.h"

#include "characters/MivoMakeupSignals.h"

namespace Tamsel {

void MivoMakeupSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<MivoMakeupPaintSignal>();
  Bind<MivoMakeupPaintEndSignal>();
  Bind<MakeupClearSignal>();
}

void MivoMakeupSceneModule::CleanSignals() {
  Unbind<MakeupClearSignal>();
  Unbind<MivoMakeupPaintEndSignal>();
  Unbind<MivoMakeupPaintSignal>();
  MivoSceneModuleBase::CleanSignals();
}

}  // namespace Tamsel
