#include "studio/texts/MivoLocalizationModule.h"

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

}  // namespace Tamsel
