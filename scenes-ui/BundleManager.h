// Keeps a few bundles of a server in memory. What comes from the server is kept on the device, too, and not
// fetched again unless another version is wanted.
#pragma once

#include <memory>
#include <string>

#include "engine/assets/Bundle.h"
#include "engine/core/OrderedMap.h"
#include "foundation/ServerAddress.h"
#include "foundation/TaskFactory.h"

namespace Orvane {

class BundleManager : public TaskFactory {
 public:
  using BundleHandler = Callback<std::shared_ptr<Bundle>>;

  // One more may be there. The one that is asked for least often goes first.
  int memoryCachedBundles = 3;
  ServerAddress bundleServerAddress{"localhost", 8080};
  bool maintainBundleCache = true;  // off: each download empties what the device keeps

  // Of those in memory; none when it is not there in this version.
  std::shared_ptr<Bundle> GetBundle(const std::string& bundleName, int version);
  // Fetches it if need be. The handler gets none when that fails.
  RoutineHandle GetBundle(std::string bundleName, BundleHandler handler, int version) {
    return Run(DownloadAndCache(std::move(bundleName), std::move(handler), version));
  }
  Routine DownloadAndCache(std::string bundleName, BundleHandler handler, int version);

  void Members(MemberList& list) override;

 private:
  struct LoadedBundle {
    std::shared_ptr<Bundle> bundle;
    int version = 0;
    float initialRequest = 0;
    int numRequests = 1;

    float RequestFrequency() const;
  };

  void Keep(const std::string& bundleName, const std::shared_ptr<Bundle>& bundle, int version);
  void CollectGarbage();

  TextMap<LoadedBundle> bundles_;
};

}  // namespace Orvane
