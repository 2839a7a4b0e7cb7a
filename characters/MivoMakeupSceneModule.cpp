/*
 * Binds the signals for a stroke, its end and wiping, after the base module's own.
 */
#include "characters/MivoMakeupSceneModule.h"

#include "characters/MivoMakeupSignals.h"

namespace Tamsel {

void MivoMakeupSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<MivoMakeupPaintSignal>();
  Bind<MivoMakeupPaintEndSignal>();
  Bind<MakeupClearSignal>();
}

}  // namespace Tamsel
