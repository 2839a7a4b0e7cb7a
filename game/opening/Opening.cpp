#include "game/opening/Opening.h"

#include "game/opening/GameCoverSceneManage.h"
#include "game/opening/GameSceneTransiotion.h"
#include "game/opening/GameStartModule.h"
#include "game/opening/GameStartup.h"
#include "game/opening/IntroSceneManager.h"
#include "studio/screens/MivoMainController.h"

namespace Game {

void RegisterOpeningTypes() {
  Types::AddAll<GameCoverSceneManage, GameSceneTransiotion, GameStartModule, GameStartup,
                IntroSceneManager>();
  MivoMainController::SetStartModuleType(TypeOf<GameStartModule>());
}

}  // namespace Game
