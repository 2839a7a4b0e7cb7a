#include "kernel/Kernel.h"

#include "engine/core/Types.h"
#include "kernel/GameConnector.h"
#include "kernel/GameDbInitializer.h"
#include "kernel/GameInitializer.h"
#include "kernel/InjectionRoot.h"
#include "kernel/PopupCommands.h"
#include "kernel/RealtimeMultiplayerService.h"
#include "kernel/SplashScreen.h"

namespace Orvane {

void RegisterKernelTypes() {
  Types::Add<GameApplication, TaskFactory, IGameApplication>("Orvane.GameApplication");
  Types::Add<GameInitializer>("Orvane.GameInitializer");
  Types::Add<SplashScreen, TaskQueue>("Orvane.SplashScreen");
  Types::Add<GameConnector, TaskFactory, IModule>("Orvane.GameConnector");
  Types::Add<GameDbInitializer, TaskFactory, IModule>("Orvane.GameDbInitializer");
  Types::Add<InjectionRoot, TaskFactory, IModule, IInjectionContexts>("Orvane.InjectionRoot");
  Types::Add<ExampleShopButtonView>("Orvane.ExampleShopButtonView");
  Types::Add<NullRealtimeService, IRealtimeMultiplayerService>("Orvane.NullRealtimeService");
}

}  // namespace Orvane
