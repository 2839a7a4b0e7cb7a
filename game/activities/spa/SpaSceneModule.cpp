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
  Types::AddAll<GameSpaNozzleItemView, MivoMakeupShowerhead, ParticleAutoDestory, SpaCategoryButton,
                SpaCategoryControl, SpaCharacterControl, SpaCleanserButton, SpaConcealerButton, SpaDucks,
                SpaGuide, SpaMaskControl, SpaNosestripButton, SpaNosestripControl, SpaParticleControl,
                SpaPasteButton, SpaPerfumeButton, SpaPimpleButton, SpaPlantControl, SpaPouchButton,
                SpaSceneManager, SpaSceneModule, SpaSteamButton, SpaTrayView>();
}

}  // namespace Game
