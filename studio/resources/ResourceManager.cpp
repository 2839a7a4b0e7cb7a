#include "studio/resources/ResourceManager.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "studio/resources/AssetBundleHolder.h"
#include "studio/resources/LocationHolder.h"

namespace Tamsel {
namespace {

std::string FileName(const std::string& path) {
  return path.substr(path.rfind('/') + 1);
}

// "path" is the way that led to the bundle, itself included.
void AddDependencies(const ConfigData& config, const AssetBundleData& bundle,
                     std::vector<const AssetBundleData*>& path, std::vector<const AssetBundleData*>& all) {
  path.push_back(&bundle);
  for (const std::string& id : bundle.dependencies) {
    const AssetBundleData* dependency = config.FindAssetBundle(id);
    if (!dependency) {
      ResourceDebug::Log(
          "ResourceManager->GetAssetBundleDependenceDatas: assetBundle data [{0}]: dependency data [{1}] NOT "
          "found.",
          bundle.id, id);
    } else if (std::ranges::find(path, dependency) != path.end()) {
      ResourceDebug::Log(
          "ResourceManager->GetAssetBundleDependenceDatas: assetBundle data [{0}]: dependency data [{1}] "
          "needs it in turn.",
          bundle.id, id);
    } else {
      AddDependencies(config, *dependency, path, all);
      all.push_back(dependency);
    }
  }
  path.pop_back();
}

}  // namespace

struct ResourceManager::State {
  std::string platformDirectory, serverRootUri;
  std::shared_ptr<ConfigData> config;
  LocationUnit locations;
  AssetBundleUnit assetBundles;

  template <class T>
  std::shared_ptr<const T> Shared(const T* record) const {
    return record ? std::shared_ptr<const T>(config, record) : nullptr;
  }

  // Whether what lies in the bundle can be loaded; true for what lies in none.
  bool IsThere(const AssetBundleData* bundle, std::string_view operation) const {
    if (!bundle || assetBundles.GetLoadedHolder(bundle->id)) return true;
    ResourceDebug::Log("ResourceManager->{0}: can NOT load because the asset bundle [{1}] not loaded.",
                       operation, bundle->id);
    return false;
  }

  const AssetBundleData* BundleOf(const std::string& path, const Type& type) const {
    const ResourceData* resource = config ? config->FindResource(path, type) : nullptr;
    return resource ? resource->inAssetBundle : nullptr;
  }
  const AssetBundleData* BundleOfScene(const std::string& name) const {
    const SceneData* scene = config ? config->FindScene(name) : nullptr;
    return scene ? scene->inAssetBundle : nullptr;
  }
};

ResourceManager::State& ResourceManager::Shared() {
  static State state;
  return state;
}

void ResourceManager::Reset() {
  Shared() = State();
}

bool ResourceManager::Init(const std::string& config) {
  const auto parsed = FromJson<ConfigData>(config);
  Shared().config = parsed.record;
  if (!parsed) {
    engine::Log::Error("ResourceManager->Init: " + parsed.error);
    return false;
  }
  parsed.record->InitData();
  return true;
}

// ---- Assets

std::shared_ptr<Asset> ResourceManager::Load(const std::string& path, const Type& type) {
  const AssetBundleData* bundle = Shared().BundleOf(path, type);
  if (!bundle) return Resources::Load(type, path);
  if (!Shared().IsThere(bundle, "Load")) return nullptr;
  return GetLoadedAssetBundleHolder(bundle->id)->Entity()->Load(type, FileName(path));
}

std::shared_ptr<ResourceLoadRequest> ResourceManager::LoadAsync(const std::string& path, const Type& type) {
  const AssetBundleData* bundle = Shared().BundleOf(path, type);
  if (!bundle) return std::make_shared<ResourceDefaultLoadRequest>(path, type);
  if (!Shared().IsThere(bundle, "LoadAsync")) return nullptr;
  return std::make_shared<ResourceInAssetBundleLoadRequest>(
      FileName(path), type, *GetLoadedAssetBundleHolder(bundle->id)->Entity());
}

void ResourceManager::LoadScene(const std::string& name, Scenes::Mode mode) {
  if (Shared().IsThere(Shared().BundleOfScene(name), "LoadScene")) Scenes::LoadAsync(name, mode);
}

std::shared_ptr<Job> ResourceManager::LoadSceneAsync(const std::string& name, Scenes::Mode mode) {
  if (!Shared().IsThere(Shared().BundleOfScene(name), "LoadSceneAsync")) return nullptr;
  return Scenes::LoadAsync(name, mode);
}

// ---- The configuration

std::shared_ptr<const ResourceData> ResourceManager::GetResourceData(const std::string& path,
                                                                     const Type& type) {
  const State& state = Shared();
  return state.config ? state.Shared(state.config->FindResource(path, type)) : nullptr;
}

std::shared_ptr<const SceneData> ResourceManager::GetSceneData(const std::string& name) {
  const State& state = Shared();
  return state.config ? state.Shared(state.config->FindScene(name)) : nullptr;
}

std::shared_ptr<const LocationData> ResourceManager::GetLocationData(const std::string& id) {
  const State& state = Shared();
  return state.config ? state.Shared(state.config->FindLocation(id)) : nullptr;
}

std::shared_ptr<const AssetBundleData> ResourceManager::GetAssetBundleData(const std::string& id) {
  const State& state = Shared();
  return state.config ? state.Shared(state.config->FindAssetBundle(id)) : nullptr;
}

std::vector<std::string> ResourceManager::GetAllLocationIds() {
  std::vector<std::string> ids;
  if (!Shared().config) return ids;
  for (const LocationData& location : Shared().config->locationDatas) ids.push_back(location.id);
  return ids;
}

std::vector<std::string> ResourceManager::GetAllAssetBundleIds() {
  std::vector<std::string> ids;
  if (!Shared().config) return ids;
  for (const LocationData& location : Shared().config->locationDatas) {
    for (const AssetBundleData& bundle : location.assetBundleDatas) ids.push_back(bundle.id);
  }
  return ids;
}

std::vector<const AssetBundleData*> ResourceManager::GetAssetBundleDependenceDatas(
    const AssetBundleData& bundle) {
  std::vector<const AssetBundleData*> path, all;
  if (Shared().config) AddDependencies(*Shared().config, bundle, path, all);
  return all;
}

// ---- Locations and bundles

std::shared_ptr<LocationHolder> ResourceManager::GetLoadedLocationHolder(const std::string& id) {
  return Shared().locations.GetLoadedHolder(id);
}

std::shared_ptr<LocationHolder> ResourceManager::LoadLocation(const std::string& id) {
  if (const auto data = GetLocationData(id)) return Shared().locations.Load(*data);
  ResourceDebug::Log("ResourceManager->LoadLocation: location data [{0}] NOT be configured.", id);
  return nullptr;
}

std::shared_ptr<LoadRequest> ResourceManager::LoadLocationAsync(const std::string& id) {
  if (const auto data = GetLocationData(id)) return Shared().locations.LoadAsync(*data);
  ResourceDebug::Log("ResourceManager->LoadLocation: location data [{0}] NOT be configured.", id);
  return nullptr;
}

std::shared_ptr<AssetBundleHolder> ResourceManager::GetLoadedAssetBundleHolder(const std::string& id) {
  return Shared().assetBundles.GetLoadedHolder(id);
}

std::shared_ptr<AssetBundleHolder> ResourceManager::LoadAssetBundle(const std::string& id) {
  if (const auto data = GetAssetBundleData(id)) return Shared().assetBundles.Load(*data);
  ResourceDebug::Log("ResourceManager->LoadAssetBundle: assetBundle data [{0}] NOT be configured.", id);
  return nullptr;
}

std::shared_ptr<LoadRequest> ResourceManager::LoadAssetBundleAsync(const std::string& id) {
  if (const auto data = GetAssetBundleData(id)) return Shared().assetBundles.LoadAsync(*data);
  ResourceDebug::Log("ResourceManager->LoadAssetBundleAsync: assetBundle data [{0}] NOT be configured.", id);
  return nullptr;
}

void ResourceManager::UnloadAssetBundle(const std::string& id) {
  if (const auto data = GetAssetBundleData(id)) return Shared().assetBundles.Unload(*data);
  ResourceDebug::Log("ResourceManager->UnloadAssetBundle: assetBundle data [{0}] NOT exists.", id);
}

// ---- Settings

const std::string& ResourceManager::PlatformDirectory() {
  if (Shared().platformDirectory.empty())
    ResourceDebug::Log("ResourceManager->PlatformDirectory: platform directory NOT be set !");
  return Shared().platformDirectory;
}

void ResourceManager::SetPlatformDirectory(std::string directory) {
  Shared().platformDirectory = std::move(directory);
}

const std::string& ResourceManager::ServerRootUri() {
  if (Shared().serverRootUri.empty()) ResourceDebug::Log("ResourceWebLocation->RootUri: uri NOT be set !");
  return Shared().serverRootUri;
}

void ResourceManager::SetServerRootUri(std::string uri) {
  Shared().serverRootUri = std::move(uri);
}

Ref<ResourceAsyncHelper> ResourceAsyncHelper::Instance() {
  static Ref<ResourceAsyncHelper> instance;
  if (instance) return instance;
  const Ref<SceneObject> object = SceneObject::Create("_ResourceAsyncHelper");
  Scenes::KeepAlive(object);
  return instance = object->Add<ResourceAsyncHelper>();
}

}  // namespace Tamsel
