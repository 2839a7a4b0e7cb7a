// Assets by path and type, wherever they are: in a bundle when the configuration says so, otherwise with the
// program. Bundles are not loaded on demand: what lies in one that is not loaded yet is none.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "studio/resources/LoadRequest.h"
#include "studio/resources/ResourceConfig.h"

namespace Tamsel {

class AssetBundleHolder;
class LocationHolder;

// Runs routines for code that has no component. It outlives all scenes.
class ResourceAsyncHelper final : public Component {
 public:
  static Ref<ResourceAsyncHelper> Instance();
};

class ResourceManager {
 public:
  // Takes the text in place of the former configuration. False when it is none; there is then no
  // configuration.
  static bool Init(const std::string& config);

  // None when there is no such asset, and when its bundle is not loaded.
  template <class T>
  static std::shared_ptr<T> Load(const std::string& path) {
    return std::dynamic_pointer_cast<T>(Load(path, TypeOf<T>()));
  }
  static std::shared_ptr<Asset> Load(const std::string& path, const Type& type);
  // None when its bundle is not loaded.
  template <class T>
  static std::shared_ptr<ResourceLoadRequest> LoadAsync(const std::string& path) {
    return LoadAsync(path, TypeOf<T>());
  }
  static std::shared_ptr<ResourceLoadRequest> LoadAsync(const std::string& path, const Type& type);

  // These do nothing while the scene's bundle is not loaded.
  static void LoadScene(const std::string& name, Scenes::Mode mode = Scenes::Mode::Single);
  static std::shared_ptr<Job> LoadSceneAsync(const std::string& name,
                                             Scenes::Mode mode = Scenes::Mode::Single);

  // What the configuration says; none when it does not. A record keeps its whole configuration.
  static std::shared_ptr<const ResourceData> GetResourceData(const std::string& path, const Type& type);
  static std::shared_ptr<const SceneData> GetSceneData(const std::string& name);
  static std::shared_ptr<const LocationData> GetLocationData(const std::string& id);
  static std::shared_ptr<const AssetBundleData> GetAssetBundleData(const std::string& id);
  // In the order of the file, with repeated ones.
  static std::vector<std::string> GetAllLocationIds();
  static std::vector<std::string> GetAllAssetBundleIds();
  // All that it needs, the deepest first. One that several need comes several times.
  static std::vector<const AssetBundleData*> GetAssetBundleDependenceDatas(const AssetBundleData& bundle);

  // Locations and bundles live on once they were asked for. The first two of each kind give none when there
  // is no such thing; a request is none when there is nothing left to load.
  static std::shared_ptr<LocationHolder> GetLoadedLocationHolder(const std::string& id);
  static std::shared_ptr<LocationHolder> LoadLocation(const std::string& id);
  static std::shared_ptr<LoadRequest> LoadLocationAsync(const std::string& id);
  static std::shared_ptr<AssetBundleHolder> GetLoadedAssetBundleHolder(const std::string& id);
  static std::shared_ptr<AssetBundleHolder> LoadAssetBundle(const std::string& id);
  static std::shared_ptr<LoadRequest> LoadAssetBundleAsync(const std::string& id);
  static void UnloadAssetBundle(const std::string& id);

  // The folder of this kind of phone, below the places where bundles lie.
  static const std::string& PlatformDirectory();
  static void SetPlatformDirectory(std::string directory);
  // Of locations on a server. They take the address of the moment in which they are first used.
  static const std::string& ServerRootUri();
  static void SetServerRootUri(std::string uri);

  static Ref<ResourceAsyncHelper> AsyncHelper() { return ResourceAsyncHelper::Instance(); }

  // For tests: as it was at the program's start.
  static void Reset();

 private:
  struct State;
  static State& Shared();
};

}  // namespace Tamsel
