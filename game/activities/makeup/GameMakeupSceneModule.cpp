#include "game/activities/makeup/GameMakeupSceneModule.h"

#include "game/activities/makeup/GameMakeupSceneManage.h"
#include "game/activities/makeup/MakeupEffects.h"
#include "game/activities/makeup/MakeupGesture.h"
#include "game/activities/makeup/MakeupGuideControl.h"
#include "game/activities/makeup/MakeupRoleData.h"

namespace Game {

void GameMakeupSceneModule::InitSignals() {
  MivoMakeupSceneModule::InitSignals();
  Bind<MakeupCategoryClickSignal>();
  Bind<MakeupItemDragStartSignal>();
  Bind<MakeupItemClickSignal>();
  Bind<MakeupCleanItemSignal>();
  Bind<MakeupCleanDressItemSignal>();
}

void GameMakeupSceneModule::InitDatas() {
  MivoMakeupSceneModule::InitDatas();
  Bind<MakeupRoleData>();
}

void RegisterMakeupTypes() {
  Types::AddAll<GameMakeupSceneManage, GameMakeupSceneModule, GameMakeupUIControl, MakeupCategoryButton,
                MakeupClearButton, MakeupClearColliderTag, MakeupEffectControl, MakeupEffectItem,
                MakeupGestureManager, MakeupGestureMove, MakeupGuideControl, MakeupItemButton,
                MakeupNewControl, MakeupPaintingTip, MakeUpParticleClearTag>();
}

}  // namespace Game
