#include "scenes-ui/BundleManager.h"

#include <cmath>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

void BundleManager::Members(MemberList& list) {
  TaskFactory::Members(list);
  list("memoryCachedBundles", memoryCachedBundles);
  list("bundleServerAddress", bundleServerAddress);
  list("maintainBundleCache", maintainBundleCache);
}

float BundleManager::LoadedBundle::RequestFrequency() const {
  const float age = Time::Now() - initialRequest;
  return age > 0 ? static_cast<float>(numRequests) / age : INFINITY;
}

std::shared_ptr<Bundle> BundleManager::GetBundle(const std::string& bundleName, int version) {
  LoadedBundle* known = bundles_.Find(bundleName);
  if (!known || known->version != version) return nullptr;
  ++known->numRequests;
  return known->bundle;
}

Routine BundleManager::DownloadAndCache(std::string bundleName, BundleHandler handler, int version) {
  if (const auto known = GetBundle(bundleName, version)) {
    handler(known);
    co_return;
  }
  while (!Bundle::CacheReady()) co_await NextFrame();
  if (!maintainBundleCache) Bundle::ClearCache();
  const std::string address = "http://" + bundleServerAddress.ToString() + "/" + bundleName + ".bundle";
  CoreLogger::LogInfo("BundleManager", Format("for bundle {0}, full url is {1}", bundleName, address));
  const std::shared_ptr<Job> download = Bundle::Download(address, version);
  co_await download;
  // Another may have fetched it meanwhile, and somebody may be loading from that one.
  if (const auto known = GetBundle(bundleName, version)) {
    handler(known);
    co_return;
  }
  const auto bundle = download->AssetAs<Bundle>();
  if (bundle) {
    CoreLogger::LogDebug("BundleManager",
                         Format("successfully retrieved bundle {0} from {1}", bundleName, address));
    Keep(bundleName, bundle, version);
  } else {
    CoreLogger::LogWarning("BundleManager",
                           Format("unable to retrieve bundle {0}:{1}", address, download->Error()));
  }
  handler(bundle);
}

void BundleManager::Keep(const std::string& bundleName, const std::shared_ptr<Bundle>& bundle, int version) {
  if (LoadedBundle* old = bundles_.Find(bundleName)) {
    if (old->bundle != bundle) old->bundle->Unload();
    old->bundle = bundle;
    old->version = version;
    return;
  }
  CollectGarbage();
  bundles_[bundleName] = {bundle, version, Time::Now()};
}

void BundleManager::CollectGarbage() {
  if (static_cast<int>(bundles_.Size()) <= memoryCachedBundles) return;
  std::string rarest;
  float least = INFINITY;
  for (const auto& [name, loaded] : bundles_) {
    if (loaded.RequestFrequency() >= least) continue;
    least = loaded.RequestFrequency();
    rarest = name;
  }
  if (std::isinf(least)) return;  // all have only just come
  bundles_.Find(rarest)->bundle->Unload();
  bundles_.Remove(rarest);
}

}  // namespace Orvane
