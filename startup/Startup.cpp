#include "startup/Startup.h"

#include "engine/core/Types.h"
#include "startup/GameConnector.h"
#include "startup/GameDbInitializer.h"
#include "startup/GameInitializer.h"
#include "startup/InjectionRoot.h"
#include "startup/PopupCommands.h"
#include "startup/SplashScreen.h"

namespace Orvane {

void RegisterStartupTypes() {
  Types::Add<GameInitializer>("Orvane.GameInitializer");
  Types::Add<SplashScreen, TaskQueue>("Orvane.SplashScreen");
  Types::Add<GameConnector, TaskFactory, IModule>("Orvane.GameConnector");
  Types::Add<GameDbInitializer, TaskFactory, IModule>("Orvane.GameDbInitializer");
  Types::Add<InjectionRoot, TaskFactory, IModule, IInjectionContexts>("Orvane.InjectionRoot");
  Types::Add<ExampleShopButtonView>("Orvane.ExampleShopButtonView");
}

}  // namespace Orvane
