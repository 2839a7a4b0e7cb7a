// The signals and the state of the clinic, for as long as it is open.
#pragma once

#include "studio/screens/MivoSceneModuleBase.h"

namespace Game {

class ClinicSceneModule : public Tamsel::MivoSceneModuleBase {
 protected:
  void InitSignals() override;
  void InitDatas() override;
};

// Makes the folder's components known to scenes and templates.
void RegisterClinicTypes();

}  // namespace Game
