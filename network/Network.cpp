#include "network/Network.h"

#include "kernel/BindShared.h"
#include "network/ConnectionHandler.h"
#include "network/NetworkCheck.h"
#include "network/RegionalService.h"
#include "network/RemoteImageService.h"

namespace Orvane {

void BindNetwork(Binder& binder) {
  // Requests of one handler wait for each other: each user gets its own.
  binder.Bind<ConnectionHandler>().CrossContext();
  BindShared<NetworkCheck, RemoteImageService, RegionalService>(binder);
}

}  // namespace Orvane
