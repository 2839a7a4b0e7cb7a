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
  Types::AddAll<GameDressupSceneManage, MivoDressupCategoryButton, MivoDressupItemButton,
                MivoDressupSceneModule, MivoDressupUIControl>();
}

}  // namespace Game
