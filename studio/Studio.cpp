#include "studio/Studio.h"

#include "engine/injection/Context.h"
#include "studio/AppServices.h"
#include "studio/GestureSignals.h"
#include "studio/GlobalSettingData.h"
#include "studio/MivoAdsControl.h"
#include "studio/MivoDebugSettingsData.h"
#include "studio/MivoGenericPopupBase.h"
#include "studio/MivoGenericSceneBase.h"
#include "studio/MivoMainController.h"
#include "studio/MivoSceneModuleBase.h"
#include "studio/MivoSceneSwitchControl.h"
#include "studio/MivoUIBasicModule.h"

namespace Tamsel {

void RegisterStudioTypes() {
  Types::Add<GlobalSettingData>("Tamsel.GlobalSettingData");
  Types::Add<MivoAdsControl>("Tamsel.MivoAdsControl");
  Types::Add<MivoDebugSettingsData>("Tamsel.MivoDebugSettingsData");
  Types::Add<MivoGenericPopupBase>("Tamsel.MivoGenericPopupBase");
  Types::Add<MivoGenericSceneBase>("Tamsel.MivoGenericSceneBase");
  Types::Add<MivoMainController>("Tamsel.MivoMainController");
  Types::Add<MivoSceneModuleBase>("Tamsel.MivoSceneModuleBase");
  Types::Add<MivoSceneSwitchControl>("Tamsel.MivoSceneSwitchControl");
  Types::Add<MivoUIBasicModule>("Tamsel.MivoUIBasicModule");
  Types::Add<PermissionPopupControl>("PermissionPopupControl");
  RegisterStudioWidgetTypes();
  RegisterStudioValueTypes();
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
