#include "studio/texts/Texts.h"

#include "studio/texts/MivoLocalizationModule.h"
#include "studio/texts/MivoLocalizeView.h"

namespace Tamsel {

void RegisterStudioTextTypes() {
  Types::Add<GameLogoUILocalize>("Tamsel.GameLogoUILocalize");
  Types::Add<GameUILocalizeView>("Tamsel.GameUILocalizeView");
  Types::Add<MivoLocalizationModule>("Tamsel.MivoLocalizationModule");
  Types::Add<MivoLocalizeView>("Tamsel.MivoLocalizeView");
}

}  // namespace Tamsel
