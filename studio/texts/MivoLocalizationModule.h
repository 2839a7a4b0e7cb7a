// Changing the language while the game runs.
#pragma once

#include "engine/injection/Command.h"
#include "engine/injection/Signal.h"
#include "studio/modules/MivoModuleBase.h"
#include "studio/texts/MivoLanguage.h"

namespace Tamsel {

// Asks for a language.
struct MivoLanguageSetSingal : Signal<MivoLanguage> {};
// It has changed.
struct MivoLanguageUpdateSingal : Signal<> {};

class MivoLanguageCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<MivoLanguage> languageType_{this};
  Inject<MivoLanguageUpdateSingal> updateSignal_{this};
};

class MivoLocalizationModule : public MivoModuleBase {
 protected:
  void InitSignals() override;
};

}  // namespace Tamsel
