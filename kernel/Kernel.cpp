#include "kernel/Kernel.h"

#include "engine/core/Types.h"
#include "kernel/GameApplication.h"
#include "kernel/RealtimeMultiplayerService.h"

namespace Orvane {

void RegisterKernelTypes() {
  Types::Add<GameApplication, TaskFactory, IGameApplication>("Orvane.GameApplication");
  Types::Add<NullRealtimeService, IRealtimeMultiplayerService>("Orvane.NullRealtimeService");
}

}  // namespace Orvane
