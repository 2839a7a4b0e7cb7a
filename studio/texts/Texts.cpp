#include "studio/texts/Texts.h"

#include "studio/texts/MivoLocalizationModule.h"
#include "studio/texts/MivoLocalizeView.h"

namespace Tamsel {

void RegisterStudioTextTypes() {
  Types::AddAll<GameLogoUILocalize, GameUILocalizeView, MivoLocalizationModule, MivoLocalizeView>();
}

}  // namespace Tamsel
