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
  Types::AddAll<BoneGamePopup, ClinicBoneControl, ClinicCloseBoneGameView, ClinicHandTipView, ClinicItemView,
                ClinicPieceDragItemView, ClinicSceneManager, ClinicSceneModule, ClinicSickItemView,
                ClinicWoundPosView, ECGAnim, InjectorAnim, StethoscopeDragControl, ThermometerAnim>();
}

}  // namespace Game
