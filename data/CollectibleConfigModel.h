// Things to collect, with their pictures.
#pragma once

#include <string>

#include "data/AssetData.h"
#include "data/ConfigModel.h"
#include "data/GenericPropertyData.h"

namespace Orvane {

class CollectibleConfigData : public Stored<CollectibleConfigData, IConfigData> {
 public:
  std::string id;
  std::string name;
  ListOf<AssetData> assets;
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "collectible_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// Rows and elements are the model's own: read them only. An id without a row gives the default of the type.
class CollectibleConfigModel : public ConfigModel<CollectibleConfigData> {
 public:
  std::string GetName(const std::string& id) const { return ValueOf(id, &CollectibleConfigData::name); }
  ListOf<AssetData> GetAssets(const std::string& id) const {
    return ValueOf(id, &CollectibleConfigData::assets);
  }
  ListOf<GenericPropertyData> GetProperies(const std::string& id) const {
    return ValueOf(id, &CollectibleConfigData::properties);
  }
  // By id, as texts: "c10" comes before "c2".
  ListOf<CollectibleConfigData> GetAllCollectible() const { return SortedBy(&CollectibleConfigData::id); }
};

}  // namespace Orvane
