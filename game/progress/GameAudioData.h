// Which clips belong to the sounds that the game names, and which music to the scenes.
#pragma once

#include "game/Game.h"
#include "studio/screens/MivoSceneID.h"
#include "studio/sound/MivoAudioData.h"

namespace Game {

class GameAudioData : public MivoAudioBaseData {
 public:
  void InitAudioDatas() override;
  static MivoAudioID GetSceneBgMusicID(MivoSceneID scene);
};

}  // namespace Game
