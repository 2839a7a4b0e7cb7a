// Items that belong together: packs sold at one price, and chains of upgrades.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <vector>

#include "data/InventoryStateModel.h"
#include "data/ItemConfigModel.h"

namespace Orvane {

enum class ItemGroupConfigType { Pack, Upgrades };
BOOST_DESCRIBE_ENUM(ItemGroupConfigType, Pack, Upgrades)

class ItemGroupConfigData : public Stored<ItemGroupConfigData, IConfigData> {
 public:
  std::string id;
  std::string name;
  std::string category;
  int index = 1;  // the order in lists
  ItemGroupConfigType type = ItemGroupConfigType::Pack;
  // Item ids. In a chain each is the upgrade of the one before; a pack also lists the item that is its price.
  std::vector<std::string> items;
  ListOf<GameElementData> restrictions;
  ListOf<AssetData> assets;
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "item_group_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// A group that is missing counts as an empty one. A group of the wrong type is an error line and an empty
// result.
class ItemGroupConfigModel : public ConfigModel<ItemGroupConfigData> {
 public:
  // Copies, or none.
  std::shared_ptr<ItemGroupConfigData> GetGroup(const std::string& id) const;
  std::shared_ptr<ItemGroupConfigData> GetGroupByName(const std::string& name) const;
  // The stored rows.
  std::shared_ptr<ItemGroupConfigData> GetGroupByCategory(const KeyName& category) const;
  ListOf<ItemGroupConfigData> GetAllGroups() const { return SortedBy(&ItemGroupConfigData::index); }

  int GetIndex(const std::string& id) const { return ValueOf(id, &ItemGroupConfigData::index); }
  ItemGroupConfigType GetItemGroupType(const std::string& id) const {
    return ValueOf(id, &ItemGroupConfigData::type);
  }
  std::vector<std::string> GetItemIds(const std::string& id) const {
    return ValueOf(id, &ItemGroupConfigData::items);
  }
  ListOf<GameElementData> GetRestrictions(const std::string& id) const {
    return ValueOf(id, &ItemGroupConfigData::restrictions);
  }
  ListOf<AssetData> GetAssets(const std::string& id) const {
    return ValueOf(id, &ItemGroupConfigData::assets);
  }

  // The item of a chain that the player uses now.
  std::string GetUsedItemId(const ItemGroupConfigData& itemGroup) const;
  std::string GetUsedItemId(const std::string& groupId) const;
  // The one that follows in the chain; empty after the last.
  std::string GetNextUpgradeItemId(const std::string& itemId, const std::string& groupId) const;
  // A copy of the item that is the pack's price.
  std::shared_ptr<ItemConfigData> GetPackCost(const std::string& groupId) const;

 private:
  Inject<ItemConfigModel> itemConfigModel_{this};
  Inject<InventoryStateModel> inventoryStateModel_{this};
};

}  // namespace Orvane
