// What the player can own and buy.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "data/AssetData.h"
#include "data/ConfigModel.h"
#include "data/GameElementData.h"
#include "data/GenericPropertyData.h"

namespace Orvane {

// What the player gets with the item. A pack cost is only the price of a pack.
enum class ItemType { Item, Currency, Reward, PackCost };
BOOST_DESCRIBE_ENUM(ItemType, Item, Currency, Reward, PackCost)

class ItemConfigData : public Stored<ItemConfigData, IConfigData> {
 public:
  std::string id;
  std::string name;
  int quantity = 1;  // granted at once
  std::string category;
  int index = 1;  // the order in lists
  std::string currencyKey;
  ItemType itemType = ItemType::Item;
  std::string itemTypeKey;  // the currency that it grants, or the reward in a mystery box
  ListOf<GameElementData> costs;
  ListOf<GameElementData> alternativeCosts;  // paid when there are no costs
  ListOf<GameElementData> restrictions;      // must hold before it can be bought
  ListOf<AssetData> assets;
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "item_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// Ids, names and categories are compared exactly, and the first row that fits counts. Except for GetItem,
// rows and elements are the model's own: read them only.
class ItemConfigModel : public ConfigModel<ItemConfigData> {
 public:
  // A copy, or none.
  std::shared_ptr<ItemConfigData> GetItem(const std::string& itemId) const;
  ListOf<ItemConfigData> GetAllItems() const { return SortedBy(&ItemConfigData::index); }
  ListOf<ItemConfigData> GetItemsByCategory(const KeyName& category) const;

  // An id without a row gives the default of the type.
  std::string GetName(const std::string& itemId) const { return ValueOf(itemId, &ItemConfigData::name); }
  int GetQuantity(const std::string& itemId) const { return ValueOf(itemId, &ItemConfigData::quantity); }
  std::string GetCategory(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::category);
  }
  int GetIndex(const std::string& itemId) const { return ValueOf(itemId, &ItemConfigData::index); }
  std::string GetCurrencyKey(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::currencyKey);
  }
  ItemType GetItemType(const std::string& itemId) const { return ValueOf(itemId, &ItemConfigData::itemType); }
  std::string GetItemTypeKey(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::itemTypeKey);
  }
  ListOf<GameElementData> GetCosts(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::costs);
  }
  ListOf<GameElementData> GetAlternativeCosts(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::alternativeCosts);
  }
  ListOf<GameElementData> GetRestrictions(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::restrictions);
  }
  ListOf<AssetData> GetAssets(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::assets);
  }
  ListOf<AssetData> GetAssets(const std::string& itemId, AssetType assetType) const;
  std::shared_ptr<AssetData> GetAsset(const std::string& itemId, const std::string& assetId) const;
  ListOf<GenericPropertyData> GetProperties(const std::string& itemId) const {
    return ValueOf(itemId, &ItemConfigData::properties);
  }

  static bool HasAnyCosts(const ItemConfigData& item) {
    return !item.costs.empty() || !item.alternativeCosts.empty();
  }
  // What the player gets with the item; a new element.
  static std::shared_ptr<GameElementData> ToGameElement(const ItemConfigData& item);
};

}  // namespace Orvane
