#include "game/activities/dressup/MivoDressupSceneModule.h"

#include "game/activities/dressup/GameDressupSceneManage.h"
#include "game/activities/dressup/MivoDressupButtons.h"
#include "game/activities/dressup/MivoDressupData.h"
#include "game/activities/dressup/MivoDressupUIControl.h"

namespace Game {

void MivoDressupSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<MivoDressupCategoryBtnClickSignal>();
  Bind<MivoDressupItemBtnClickSignal>();
}

void MivoDressupSceneModule::InitDatas() {
  MivoSceneModuleBase::InitDatas();
  Bind<MivoDressupData>();
}

void RegisterDressupTypes() {
  Types::Add<GameDressupSceneManage>("Game.GameDressupSceneManage");
  Types::Add<MivoDressupCategoryButton>("Game.MivoDressupCategoryButton");
  Types::Add<MivoDressupItemButton>("Game.MivoDressupItemButton");
  Types::Add<MivoDressupSceneModule>("Game.MivoDressupSceneModule");
  Types::Add<MivoDressupUIControl>("Game.MivoDressupUIControl");
}

}  // namespace Game
