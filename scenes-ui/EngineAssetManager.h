// The asset manager of an application that brings none of its own: it knows what ships with the game, and no
// bundles.
#pragma once

#include "scenes-ui/IAssetManager.h"

namespace Orvane {

class EngineAssetManager : public NullService, public IAssetManager {
 public:
  // The owner runs its routines.
  explicit EngineAssetManager(const Ref<ICoroutineFactory>& owner) : owner_(owner) {}

  using IAssetManager::GetResource;
  std::shared_ptr<Asset> GetResource(const Type& type, const std::string& name, bool isCascading) override;

  using IAssetManager::LoadResource;
  // Calls the handler before it returns.
  void LoadResources(const std::vector<std::string>& resourceNames,
                     Callback<const AssetMap&> handler) override;

  // These do nothing.
  RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) override;
  RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) override;
  // Asks no server: the handler gets none in the first step.
  static Routine LoadValue(std::string url, Callback<std::shared_ptr<Asset>> handler);

 protected:
  std::shared_ptr<AssetTask> LoadResource(const Type& type, const std::string& name) override;

 private:
  class ResourceLoader;

  Ref<ICoroutineFactory> owner_;
};

}  // namespace Orvane
