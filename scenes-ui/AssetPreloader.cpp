#include "scenes-ui/AssetPreloader.h"

#include "engine/core/Members.h"
#include "kernel/GameApplication.h"

namespace Orvane {

void AssetPreloader::OnStarted() {
  GameApplication::Instance()->AssetManager()->LoadResources(resourceNames,
                                                             {this, &AssetPreloader::TakeResources});
}

void AssetPreloader::TakeResources(const IAssetManager::AssetMap& resources) {
  resources_ = resources;
  done_ = true;
}

std::shared_ptr<Asset> AssetPreloader::GetResource(const Type& /*type*/, const std::string& name,
                                                   bool /*isCascading*/) {
  return resources_[name];
}

void AssetPreloader::Members(MemberList& list) {
  SceneEntry::Members(list);
  list("resourceNames", resourceNames);
}

}  // namespace Orvane
