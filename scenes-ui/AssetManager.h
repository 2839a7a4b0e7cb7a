// The asset manager of an application whose assets come from a server in part. The server's catalogue says
// which bundle holds which asset. Whatever is not in it, and whatever cannot be fetched, comes from the
// package.
//
// It is in use when the application's object carries it.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "kernel/IAssetManager.h"
#include "scenes-ui/BundleManager.h"

namespace Orvane {

class AssetManager : public BundleManager, public IAssetManager {
 public:
  ServerAddress assetServerAddress{"localhost", 8000};

  // Asks for the catalogue. It is there afterwards, if only an empty one.
  std::shared_ptr<ITask> GetInitializer(const Ref<IServiceResolver>& resolver) override;
  bool CatalogReady() const { return catalog_.has_value(); }
  Routine CatalogWaiter();
  // Where the catalogue has the asset: its bundle, and its name in there. Empty when it is not in it.
  std::string GetBundleName(const std::string& assetPath) const { return Entry(assetPath).bundle; }
  std::string GetAssetName(const std::string& assetPath) const { return Entry(assetPath).name; }

  // At once, so only from bundles that are in memory, else from the package.
  using IAssetManager::GetResource;
  std::shared_ptr<Asset> GetResource(const Type& type, const std::string& path, bool isCascading) override;
  // Fetches the bundle.
  using IAssetManager::LoadResource;
  void LoadResources(const std::vector<std::string>& resourceNames,
                     Callback<const AssetMap&> handler) override;

  // One bundle after another.
  RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) override;
  RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) override;

  void Members(MemberList& list) override;

 protected:
  std::shared_ptr<AssetTask> LoadResource(const Type& type, const std::string& path) override;

 private:
  class LoadFromBundleTask;
  struct CatalogEntry {
    std::string name, bundle;
  };
  using AssetCatalog = TextMap<CatalogEntry>;  // by asset path

  static AssetCatalog ReadCatalog(const std::string& text);
  Routine RequestCatalog();
  CatalogEntry Entry(const std::string& assetPath) const;

  std::optional<AssetCatalog> catalog_;
};

}  // namespace Orvane
