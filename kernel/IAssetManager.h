// Finds assets by name: templates of popups, pictures, items of lists.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "foundation/Containers.h"
#include "kernel/Service.h"

namespace Orvane {

class IResourceLibrary {
 public:
  virtual ~IResourceLibrary() = default;

  // None when there is no T of that name. A cascading search looks in the framework's folders first.
  template <std::derived_from<Asset> T>
  std::shared_ptr<T> GetResource(const std::string& name, bool isCascading = false) {
    return std::dynamic_pointer_cast<T>(GetResource(TypeOf<T>(), name, isCascading));
  }

  virtual std::shared_ptr<Asset> GetResource(const Type& type, const std::string& name, bool isCascading) = 0;
};

class IAssetManager : public IResourceLibrary, public virtual IService {
 public:
  using AssetTask = ITaskOf<std::shared_ptr<Asset>>;
  using AssetMap = DefaultingDictionary<std::string, std::shared_ptr<Asset>>;

  // The result is a T, or none when there is no such asset. Start it: not every manager does so by itself.
  template <std::derived_from<Asset> T>
  std::shared_ptr<AssetTask> LoadResource(const std::string& name) {
    return LoadResource(TypeOf<T>(), name);
  }
  // The handler is called once, with an entry for each name.
  virtual void LoadResources(const std::vector<std::string>& resourceNames,
                             Callback<const AssetMap&> handler) = 0;

  // Bring these bundles, or the bundles that hold these assets, onto the device.
  virtual RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) = 0;
  virtual RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) = 0;

 protected:
  virtual std::shared_ptr<AssetTask> LoadResource(const Type& type, const std::string& name) = 0;
};

}  // namespace Orvane
