#include "studio/debug/Debug.h"

#include "studio/debug/GlobalSettingData.h"
#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/debug/MivoHudFPS.h"
#include "studio/debug/MivoVCSInfoDisplayer.h"

namespace Tamsel {

void RegisterStudioDebugTypes() {
  Types::Add<GlobalSettingData>("Tamsel.GlobalSettingData");
  Types::Add<MivoDebugSettingsData>("Tamsel.MivoDebugSettingsData");
  Types::Add<MivoHudFPS>("Tamsel.MivoHudFPS");
  Types::Add<MivoVCSInfoDisplayer>("Tamsel.MivoVCSInfoDisplayer");
}

}  // namespace Tamsel
