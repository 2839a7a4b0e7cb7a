#include "studio/resources/ResourceConfig.h"

#include "engine/core/Files.h"
#include "studio/resources/ResourceDebug.h"

namespace Tamsel {
namespace {

std::string ResourceKey(std::string_view type, std::string_view path) {
  return std::string(type) + "|" + std::string(path);
}

}  // namespace

void ResourceData::Members(MemberList& list) {
  list("Path", path);
  list("Type", type);
}

void SceneData::Members(MemberList& list) {
  list("SceneName", sceneName);
}

void HolderData::Members(MemberList& list) {
  list("Id", id);
}

void AssetBundleData::Members(MemberList& list) {
  HolderData::Members(list);
  list("ResourceDatas", resourceDatas);
  list("SceneDatas", sceneDatas);
  list("Dependencies", dependencies);
}

void LocationData::Members(MemberList& list) {
  HolderData::Members(list);
  list("Location", location);
  list("AssetBundleDatas", assetBundleDatas);
}

void ConfigData::Members(MemberList& list) {
  list("LocationDatas", locationDatas);
}

void ConfigData::InitData() {
  locations_.clear();
  assetBundles_.clear();
  resources_.clear();
  scenes_.clear();
  for (LocationData& location : locationDatas) {
    if (!locations_.emplace(location.id, &location).second) {
      ResourceDebug::Log("{0}->InitData: location [{1}] duplicated !", "ConfigData", location.id);
      continue;
    }
    for (AssetBundleData& bundle : location.assetBundleDatas) Add(bundle, location);
  }
  for (auto& [id, bundle] : assetBundles_) {
    bundle->dependencyDatas.clear();
    for (const std::string& dependency : bundle->dependencies) {
      if (const AssetBundleData* found = FindAssetBundle(dependency)) {
        bundle->dependencyDatas.push_back(found);
      } else {
        ResourceDebug::Log(
            "{0}->GetDependencyDatas: can NOT found dependency data [{1}] for asset bundle [{2}]!",
            "ConfigData", dependency, id);
      }
    }
  }
}

void ConfigData::Add(AssetBundleData& bundle, const LocationData& location) {
  if (!assetBundles_.emplace(bundle.id, &bundle).second) {
    ResourceDebug::Log("{0}->InitData: asset bundle [{1}] duplicated !", "ConfigData", bundle.id);
    return;
  }
  bundle.inLocation = &location;
  for (ResourceData& resource : bundle.resourceDatas) {
    const std::string key = ResourceKey(resource.type, resource.path);
    if (resources_.emplace(key, &resource).second) {
      resource.inAssetBundle = &bundle;
    } else {
      ResourceDebug::Log("{0}->InitData: resource [{1}({2})] duplicated !", "ConfigData", key, bundle.id);
    }
  }
  for (SceneData& scene : bundle.sceneDatas) {
    if (scenes_.emplace(scene.sceneName, &scene).second) {
      scene.inAssetBundle = &bundle;
    } else {
      ResourceDebug::Log("{0}->InitData: scene [{1}({2})] duplicated !", "ConfigData", scene.sceneName,
                         bundle.id);
    }
  }
}

const ResourceData* ConfigData::FindResource(std::string_view path, const Type& type) const {
  return Find(resources_, ResourceKey(type.FullName(), path));
}

std::string ResourceSettings::CombinePath(std::string root, std::initializer_list<std::string_view> parts) {
  for (const std::string_view part : parts) root.append("/").append(part);
  return root;
}

std::string ResourceSettings::ConfigPath(std::string_view platform) {
  return CombinePath((Files::PackagedFolder() / kRootFolder).string(),
                     {platform, kConfigFolder, kConfigFile});
}

std::string ResourceSettings::StreamingRoot(std::string_view platform) {
  return CombinePath((Files::PackagedFolder() / kRootFolder).string(), {platform, kAssetBundleFolder});
}

}  // namespace Tamsel
