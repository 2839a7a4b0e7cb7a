// The base of the modules of scenes in which faces are made up.
#pragma once

#include "studio/screens/MivoSceneModuleBase.h"

namespace Tamsel {

class MivoMakeupSceneModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
};

}  // namespace Tamsel
