#include "kernel/Kernel.h"

#include "engine/core/Types.h"
#include "kernel/GameDbInitializer.h"
#include "kernel/GameInitializer.h"
#include "kernel/InjectionReadyModule.h"
#include "kernel/RealtimeMultiplayerService.h"
#include "kernel/SplashScreen.h"

namespace Orvane {

void RegisterKernelTypes() {
  Types::Add<GameApplication, TaskFactory, IGameApplication>("Orvane.GameApplication");
  Types::Add<GameInitializer>("Orvane.GameInitializer");
  Types::Add<SplashScreen, TaskQueue>("Orvane.SplashScreen");
  Types::Add<GameDbInitializer, TaskFactory, IModule>("Orvane.GameDbInitializer");
  Types::Add<InjectionReadyModule, TaskFactory, IModule>("Orvane.InjectionReadyModule");
  Types::Add<NullRealtimeService, IRealtimeMultiplayerService>("Orvane.NullRealtimeService");
}

}  // namespace Orvane
