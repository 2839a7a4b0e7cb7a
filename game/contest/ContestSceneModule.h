// The signals and the data of one battle, for as long as its scene is open.
#pragma once

#include "game/Game.h"
#include "studio/screens/MivoSceneModuleBase.h"

namespace Game {

class ContestSceneModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
  void InitDatas() override;
};

}  // namespace Game
