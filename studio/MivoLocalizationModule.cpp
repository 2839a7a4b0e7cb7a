#include "studio/MivoLocalizationModule.h"

namespace Tamsel {

void MivoLanguageCommand::Execute() {
  if (*languageType_ == MivoLanguageSetting::Language()) return;
  MivoLanguageSetting::SetLanguage(*languageType_);
  updateSignal_->Dispatch();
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
