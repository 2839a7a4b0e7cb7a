/*
 * Registers the folder's component with its interface and the name Types knows.
 */
#include "studio/modules/Modules.h"

#include "studio/modules/GameAssetPreInitSample.h"

namespace Tamsel {

void RegisterStudioModuleTypes() {
  Types::Add<Game::GameAssetPreInitSample, IApplicationPreInit>("Game.GameAssetPreInitSample");
}

}  // namespace Tamsel
