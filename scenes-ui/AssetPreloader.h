#pragma once

#include <string>
#include <vector>

#include "kernel/IAssetManager.h"
#include "scenes-ui/SceneParts.h"

namespace Orvane {

// Loads assets before its scene starts, and gives them out by name.
class AssetPreloader : public SceneEntry, public IResourceLibrary {
 public:
  std::vector<std::string> resourceNames;

  using IResourceLibrary::GetResource;
  std::shared_ptr<Asset> GetResource(const Type& type, const std::string& name, bool isCascading) override;

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void TakeResources(const IAssetManager::AssetMap& resources);

  IAssetManager::AssetMap resources_;
};

}  // namespace Orvane
