#include "game/start/Start.h"

#include "game/start/GameCoverSceneManage.h"
#include "game/start/GameSceneTransiotion.h"
#include "game/start/GameStartModule.h"
#include "game/start/GameStartup.h"
#include "game/start/IntroSceneManager.h"
#include "studio/MivoMainController.h"

namespace Game {

void RegisterStartTypes() {
  Types::Add<GameCoverSceneManage>("Game.GameCoverSceneManage");
  Types::Add<GameSceneTransiotion>("Game.GameSceneTransiotion");
  Types::Add<GameStartModule>("Game.GameStartModule");
  Types::Add<GameStartup>("Game.GameStartup");
  Types::Add<IntroSceneManager>("Game.IntroSceneManager");
  MivoMainController::SetStartModuleType(TypeOf<GameStartModule>());
}

}  // namespace Game
