#include "game/activities/clinic/ClinicSceneModule.h"

#include "game/activities/clinic/ClinicBoneGame.h"
#include "game/activities/clinic/ClinicItemView.h"
#include "game/activities/clinic/ClinicSceneManager.h"
#include "game/activities/clinic/ClinicSickItemView.h"
#include "game/activities/clinic/ClinicToolAnims.h"

namespace Game {

void ClinicSceneModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<ClinicTipsSignal>();
  Bind<ClinicHandSignal>();
  Bind<ClinicResetAnim>();
  Bind<ClinicPlayAnim>();
  Bind<ClinicItemDragSignal>();
  Bind<ClinicItemDragStartSignal>();
  Bind<ClinicItemCompleteSignal>();
  Bind<ClinicPlayWinAnimSignal>();
}

void ClinicSceneModule::InitDatas() {
  MivoSceneModuleBase::InitDatas();
  Bind<ClinicData>();
}

void RegisterClinicTypes() {
  Types::Add<BoneGamePopup>("Game.BoneGamePopup");
  Types::Add<ClinicBoneControl>("Game.ClinicBoneControl");
  Types::Add<ClinicCloseBoneGameView>("Game.ClinicCloseBoneGameView");
  Types::Add<ClinicHandTipView>("Game.ClinicHandTipView");
  Types::Add<ClinicItemView>("Game.ClinicItemView");
  Types::Add<ClinicPieceDragItemView>("Game.ClinicPieceDragItemView");
  Types::Add<ClinicSceneManager>("Game.ClinicSceneManager");
  Types::Add<ClinicSceneModule>("Game.ClinicSceneModule");
  Types::Add<ClinicSickItemView>("Game.ClinicSickItemView");
  Types::Add<ClinicWoundPosView>("Game.ClinicWoundPosView");
  Types::Add<ECGAnim>("Game.ECGAnim");
  Types::Add<InjectorAnim>("Game.InjectorAnim");
  Types::Add<StethoscopeDragControl>("Game.StethoscopeDragControl");
  Types::Add<ThermometerAnim>("Game.ThermometerAnim");
}

}  // namespace Game
