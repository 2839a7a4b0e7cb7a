#include "game/activities/spa/SpaSceneModule.h"

#include "game/activities/spa/GameSpaNozzleItemView.h"
#include "game/activities/spa/SpaCleanserButton.h"
#include "game/activities/spa/SpaDucks.h"
#include "game/activities/spa/SpaMaskControl.h"
#include "game/activities/spa/SpaNosestripControl.h"
#include "game/activities/spa/SpaParticleControl.h"
#include "game/activities/spa/SpaPimpleButton.h"
#include "game/activities/spa/SpaSceneManager.h"
#include "game/activities/spa/SpaSprayButtons.h"
#include "game/activities/spa/SpaWipeButtons.h"

namespace Game {

void SpaSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<SpaNextSignal>();
  Bind<SpaCategorySignal>();
}

void RegisterSpaTypes() {
  Types::Add<GameSpaNozzleItemView>("Game.GameSpaNozzleItemView");
  Types::Add<MivoMakeupShowerhead>("Game.MivoMakeupShowerhead");
  Types::Add<ParticleAutoDestory>("Game.ParticleAutoDestory");
  Types::Add<SpaCategoryButton>("Game.SpaCategoryButton");
  Types::Add<SpaCategoryControl>("Game.SpaCategoryControl");
  Types::Add<SpaCharacterControl>("Game.SpaCharacterControl");
  Types::Add<SpaCleanserButton>("Game.SpaCleanserButton");
  Types::Add<SpaConcealerButton>("Game.SpaConcealerButton");
  Types::Add<SpaDucks>("Game.SpaDucks");
  Types::Add<SpaGuide>("Game.SpaGuide");
  Types::Add<SpaMaskControl>("Game.SpaMaskControl");
  Types::Add<SpaNosestripButton>("Game.SpaNosestripButton");
  Types::Add<SpaNosestripControl>("Game.SpaNosestripControl");
  Types::Add<SpaParticleControl>("Game.SpaParticleControl");
  Types::Add<SpaPasteButton>("Game.SpaPasteButton");
  Types::Add<SpaPerfumeButton>("Game.SpaPerfumeButton");
  Types::Add<SpaPimpleButton>("Game.SpaPimpleButton");
  Types::Add<SpaPlantControl>("Game.SpaPlantControl");
  Types::Add<SpaPouchButton>("Game.SpaPouchButton");
  Types::Add<SpaSceneManager>("Game.SpaSceneManager");
  Types::Add<SpaSceneModule>("Game.SpaSceneModule");
  Types::Add<SpaSteamButton>("Game.SpaSteamButton");
  Types::Add<SpaTrayView>("Game.SpaTrayView");
}

}  // namespace Game
