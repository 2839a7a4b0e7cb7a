#include "studio/screens/Screens.h"

#include "engine/injection/Context.h"
#include "scenes-ui/GameUIAlertViewContentAdjuster.h"
#include "studio/records/MivoGlobalRecordModel.h"
#include "studio/screens/AppServices.h"
#include "studio/screens/GestureSignals.h"
#include "studio/screens/MivoAdsControl.h"
#include "studio/screens/MivoFingerGestureController.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoGenericSceneBase.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/screens/MivoSceneModuleBase.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "studio/screens/MivoUIBasicModule.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

void RegisterStudioScreenTypes() {
  Types::AddAll<GameUIAlertViewContentAdjuster, MivoAdsControl, MivoFingerGestureController,
                MivoGenericPopupBase, MivoGenericSceneBase, MivoMainController, MivoPluginManager,
                MivoSceneModuleBase, MivoSceneSwitchControl, MivoUIBasicModule, MivoUINormalButton>();
  Types::Add<PermissionPopupControl>("PermissionPopupControl");
}

void BindStudio(engine::Context& context) {
  context.Commands().Bind<FirstSceneLoadedSignal>().To<MivoSessionStartCommand>().Once();
  context.Commands().Bind<HalvoSessionStartSignal>().To<MivoSessionStartCommand>();

  Binder& binder = context.Binder();
  binder.Bind<UpdateRvStatusSignal>().Singleton();
  binder.Bind<TapGestureSignal>().Singleton();
  binder.Bind<DragGestureSignal>().Singleton();
  binder.Bind<PinchGestureSignal>().Singleton();
  binder.Bind<SwipeGestureSignal>().Singleton();
  binder.Bind<TwoFingerDragGestureSignal>().Singleton();
  binder.Bind<TwistGestureSignal>().Singleton();
  binder.Bind<EnableFingerGestureSignal>().Singleton();
  binder.Bind<DownEventSignal>().Singleton();
  binder.Bind<UpEventSignal>().Singleton();
  binder.Bind<RequestGeneralLocalNotificationSignal>().Singleton();
  binder.Bind<MivoGlobalRecordModel>().Singleton();
}

}  // namespace Tamsel
