#include "studio/MivoLocalizationModule.h"

namespace Tamsel {

void MivoLanguageCommand::Execute() {
  if (*languageType == MivoLanguageSetting::Language()) return;
  MivoLanguageSetting::SetLanguage(*languageType);
  updateSignal->Dispatch();
}

void MivoLocalizationModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<MivoLanguageSetSingal>();
  Bind<MivoLanguageUpdateSingal>();
  BindCommand<MivoLanguageSetSingal, MivoLanguageCommand>();
}

void MivoLocalizationModule::CleanSignals() {
  Unbind<MivoLanguageSetSingal>();
  Unbind<MivoLanguageUpdateSingal>();
  MivoModuleBase::CleanSignals();
}

}  // namespace Tamsel
