#include "studio/MivoUIBasicModule.h"

#include "studio/MivoUIButtonSignals.h"

namespace Tamsel {

void MivoUIBasicModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<MivoUIButtonClickSignal>();
  Bind<MivoUIButtonTriggerClickSignal>();
}

void MivoUIBasicModule::CleanSignals() {
  Unbind<MivoUIButtonClickSignal>();
  Unbind<MivoUIButtonTriggerClickSignal>();
  MivoModuleBase::CleanSignals();
}

}  // namespace Tamsel
