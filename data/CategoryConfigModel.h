// The categories of items.
#pragma once

#include <string>

#include "data/AssetData.h"
#include "data/ConfigModel.h"
#include "data/GameElementData.h"
#include "data/GenericPropertyData.h"

namespace Orvane {

class CategoryConfigData : public Stored<CategoryConfigData, IConfigData> {
 public:
  std::string id;
  std::string name;
  ListOf<GameElementData> restrictions;
  ListOf<AssetData> assets;
  ListOf<GenericPropertyData> properties;
  int index = 0;  // the order in lists

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "category_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// Rows and elements are the model's own: read them only. An id without a row gives the default of the type.
class CategoryConfigModel : public ConfigModel<CategoryConfigData> {
 public:
  std::string GetName(const std::string& id) const { return ValueOf(id, &CategoryConfigData::name); }
  int GetIndex(const std::string& id) const { return ValueOf(id, &CategoryConfigData::index); }
  ListOf<GameElementData> GetRestrictions(const std::string& id) const {
    return ValueOf(id, &CategoryConfigData::restrictions);
  }
  ListOf<AssetData> GetAssets(const std::string& id) const {
    return ValueOf(id, &CategoryConfigData::assets);
  }
  ListOf<CategoryConfigData> GetAllCategories() const { return SortedBy(&CategoryConfigData::index); }
};

}  // namespace Orvane
