// What "resource_config.json" says: the places where bundles lie, the bundles of each, and what is in them.
// Everything that it does not name comes with the program.
#pragma once

#include <boost/describe/enum.hpp>
#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Members.h"
#include "studio/Studio.h"

namespace Tamsel {

struct AssetBundleData;
struct LocationData;

// In the package; on a server; fetched by the phone's store when it is needed.
enum class LocationType { Streaming, Server, ODR };
BOOST_DESCRIBE_ENUM(LocationType, Streaming, Server, ODR)

struct ResourceData {
  std::string path;
  // The full name of the asset's type. One path may lead to several types.
  std::string type;
  const AssetBundleData* inAssetBundle = nullptr;

  void Members(MemberList& list);
};

struct SceneData {
  std::string sceneName;
  const AssetBundleData* inAssetBundle = nullptr;

  void Members(MemberList& list);
};

struct HolderData {
  std::string id;

  void Members(MemberList& list);
};

// Its id is also the name of its file.
struct AssetBundleData : HolderData {
  std::vector<ResourceData> resourceDatas;
  std::vector<SceneData> sceneDatas;
  std::vector<std::string> dependencies;  // to be loaded before it
  const LocationData* inLocation = nullptr;
  std::vector<const AssetBundleData*> dependencyDatas;  // those that are known, in the same order

  void Members(MemberList& list);
};

struct LocationData : HolderData {
  LocationType location = LocationType::Streaming;
  std::vector<AssetBundleData> assetBundleDatas;

  void Members(MemberList& list);
};

// Its records point at each other, so it stays where it is.
class ConfigData {
 public:
  ConfigData() = default;
  ConfigData(const ConfigData&) = delete;
  ConfigData& operator=(const ConfigData&) = delete;

  std::vector<LocationData> locationDatas;

  void Members(MemberList& list);
  // Links the records and makes them findable. Of several with one name only the first counts.
  void InitData();

  // None when it is not named.
  const LocationData* FindLocation(const std::string& id) const { return Find(locations_, id); }
  const AssetBundleData* FindAssetBundle(const std::string& id) const { return Find(assetBundles_, id); }
  const ResourceData* FindResource(std::string_view path, const Type& type) const;
  const SceneData* FindScene(const std::string& name) const { return Find(scenes_, name); }

 private:
  template <class T>
  using Index = std::unordered_map<std::string, T*>;
  template <class T>
  static const T* Find(const Index<T>& index, const std::string& key) {
    const auto found = index.find(key);
    return found == index.end() ? nullptr : found->second;
  }
  void Add(AssetBundleData& bundle, const LocationData& location);

  Index<LocationData> locations_;
  Index<AssetBundleData> assetBundles_;
  Index<ResourceData> resources_;  // by type and path
  Index<SceneData> scenes_;
};

struct ResourceSettings {
  static constexpr char kRootFolder[] = "_resources";
  static constexpr char kConfigFolder[] = "config";
  static constexpr char kAssetBundleFolder[] = "assetbundle";
  static constexpr char kConfigFile[] = "resource_config.json";
  static constexpr char kPlatformFolder[] = "google";
  static constexpr char kPlatformFolderIOS[] = "ios";
  // The usual names of locations.
  static constexpr char kStreamingLocation[] = "streaming";
  static constexpr char kServerLocation[] = "server";

  // With one separator between each two parts.
  static std::string CombinePath(std::string root, std::initializer_list<std::string_view> parts);

  // In the package: the configuration, and the folder where the bundles lie.
  static std::string ConfigPath(std::string_view platform);
  static std::string StreamingRoot(std::string_view platform);
};

}  // namespace Tamsel
