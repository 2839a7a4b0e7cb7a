/*
 * Connects each kind of place with the request that loads a bundle from it: a file path below a
 * folder, a URI below the server's root, or a tag. LocationUnit picks the holder by the location
 * type and gives it its root or tag; the holder adds the bundle's name where its kind needs one.
 */
#include "studio/resources/LocationHolder.h"

#include "studio/resources/AssetBundleHolder.h"
#include "studio/resources/ResourceManager.h"

namespace Tamsel {

bool LocationODRLoadRequest::LoadFinish() {
  // One step is enough, as the inner request's tick is done at once. Its error is copied so that
  // MoveNext keeps that text instead of the general one.
  odrRequest_.MoveNext();
  SetError(odrRequest_.Error());
  return !odrRequest_.HasError();
}

std::shared_ptr<Bundle> StreamingLocationHolder::LoadAssetBundle(const AssetBundleHolder& holder) {
  return Bundle::Open(rootPath_ / holder.Name());
}

std::shared_ptr<AssetBundleLoadRequest> StreamingLocationHolder::LoadAssetBundleAsync(
    AssetBundleHolder& holder) {
  return std::make_shared<AssetBundlePathLoadRequest>(holder, rootPath_ / holder.Name());
}

std::shared_ptr<AssetBundleLoadRequest> ServerLocationHolder::LoadAssetBundleAsync(
    AssetBundleHolder& holder) {
  return std::make_shared<AssetBundleUriLoadRequest>(
      holder, ResourceSettings::CombinePath(rootUri_, {holder.Name()}));
}

std::shared_ptr<AssetBundleLoadRequest> ODRLocationHolder::LoadAssetBundleAsync(AssetBundleHolder& holder) {
  return std::make_shared<AssetBundleODRLoadRequest>(holder, odrTag_);
}

std::shared_ptr<LocationHolder> LocationUnit::CreateHolder(const LocationData& data) {
  const std::string& platform = ResourceManager::PlatformDirectory();
  switch (data.location) {
    case LocationType::Streaming:
      return std::make_shared<StreamingLocationHolder>(ResourceSettings::StreamingRoot(platform));
    case LocationType::Server:
      return std::make_shared<ServerLocationHolder>(ResourceSettings::CombinePath(
          ResourceManager::ServerRootUri(), {platform, ResourceSettings::kAssetBundleFolder}));
    case LocationType::ODR:
      return std::make_shared<ODRLocationHolder>(data.id);
  }
  // For a type outside these three. The unit logs it and stores nothing, so the next call for the
  // same id tries again.
  return nullptr;
}

}  // namespace Tamsel
