#include "studio/debug/Debug.h"

#include "studio/debug/GlobalSettingData.h"
#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/debug/MivoHudFPS.h"
#include "studio/debug/MivoVCSInfoDisplayer.h"

namespace Tamsel {

void RegisterStudioDebugTypes() {
  Types::AddAll<GlobalSettingData, MivoDebugSettingsData, MivoHudFPS, MivoVCSInfoDisplayer>();
}

}  // namespace Tamsel
