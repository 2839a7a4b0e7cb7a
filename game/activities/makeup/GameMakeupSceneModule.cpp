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
  Types::Add<GameMakeupSceneManage>("Game.GameMakeupSceneManage");
  Types::Add<GameMakeupSceneModule>("Game.GameMakeupSceneModule");
  Types::Add<GameMakeupUIControl>("Game.GameMakeupUIControl");
  Types::Add<MakeupCategoryButton>("Game.MakeupCategoryButton");
  Types::Add<MakeupClearButton>("Game.MakeupClearButton");
  Types::Add<MakeupClearColliderTag>("Game.MakeupClearColliderTag");
  Types::Add<MakeupEffectControl>("Game.MakeupEffectControl");
  Types::Add<MakeupEffectItem>("Game.MakeupEffectItem");
  Types::Add<MakeupGestureManager>("Game.MakeupGestureManager");
  Types::Add<MakeupGestureMove>("Game.MakeupGestureMove");
  Types::Add<MakeupGuideControl>("Game.MakeupGuideControl");
  Types::Add<MakeupItemButton>("Game.MakeupItemButton");
  Types::Add<MakeupNewControl>("Game.MakeupNewControl");
  Types::Add<MakeupPaintingTip>("Game.MakeupPaintingTip");
  Types::Add<MakeUpParticleClearTag>("Game.MakeUpParticleClearTag");
}

}  // namespace Game
