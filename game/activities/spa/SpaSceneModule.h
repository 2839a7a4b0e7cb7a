// The signals of the spa, for as long as it is open.
#pragma once

#include "game/Game.h"
#include "studio/screens/MivoSceneModuleBase.h"

namespace Game {

class SpaSceneModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
};

// Makes the folder's components known to scenes and templates.
void RegisterSpaTypes();

}  // namespace Game
