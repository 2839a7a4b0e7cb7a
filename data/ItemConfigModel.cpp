/*
 * Answers queries about item configs and their assets, and turns an item config into the amount
 * that it stands for. Lookups by id start at Find, while those by category or asset type filter a
 * whole list. ToGameElement needs no model state: it picks the type and key of the amount from the
 * item's type.
 */
#include "data/ItemConfigModel.h"

namespace Orvane {

void ItemConfigData::Members(MemberList& list) {
  list("id", id);
  list("name", name);
  list("quantity", quantity);
  list("category", category);
  list("index", index);
  list("currencyKey", currencyKey);
  list("itemType", itemType);
  list("itemTypeKey", itemTypeKey);
  list("costs", costs);
  list("alternativeCosts", alternativeCosts);
  list("restrictions", restrictions);
  list("assets", assets);
  list("properties", properties);
}

std::string ItemConfigData::ToLogString() const {
  // The placeholders are numbered by the order of the arguments, so a field added in the middle
  // shifts the numbers after it.
  return Format(
      "ItemConfigData: Id: {0}, Name: {1}, Quantity: {2}, Category: {3}, Index: {4}, CurrencyKey: "
      "{5}\n\tType: {6}, "
      "TypeKey: {7},\n\tCosts: {8},\n\tAlternativeCosts: {9},\n\tRestrictions: {10},\n\tAssets: {11},"
      "\n\tProperties: {12}",
      id, name, quantity, category, index, currencyKey, EnumName(itemType), itemTypeKey, ArrayString(costs),
      ArrayString(alternativeCosts), ArrayString(restrictions), ArrayString(assets), ArrayString(properties));
}

std::shared_ptr<ItemConfigData> ItemConfigModel::GetItem(const std::string& itemId) const {
  const auto item = Find(itemId);
  // A copy is returned, so a caller that changes it leaves the model's config as it was.
  return item ? item->Clone() : nullptr;
}

ListOf<ItemConfigData> ItemConfigModel::GetItemsByCategory(const KeyName& category) const {
  // The conversion gives a reference to the text inside the KeyName, which outlives the search, so
  // nothing is copied.
  const std::string& name = category;
  return AllWhere(GetAllItems(), [&](const ItemConfigData& item) { return item.category == name; });
}

ListOf<AssetData> ItemConfigModel::GetAssets(const std::string& itemId, AssetType assetType) const {
  return AllWhere(GetAssets(itemId), [&](const AssetData& asset) { return asset.assetType == assetType; });
}

std::shared_ptr<AssetData> ItemConfigModel::GetAsset(const std::string& itemId,
                                                     const std::string& assetId) const {
  // Ids are compared only among the assets of this one item, and the first match is taken.
  return FirstWhere(GetAssets(itemId), [&](const AssetData& asset) { return asset.id == assetId; });
}

std::shared_ptr<GameElementData> ItemConfigModel::ToGameElement(const ItemConfigData& item) {
  switch (item.itemType) {
    case ItemType::PackCost:
      // The item's own quantity and key are left out: the result is the soft currency with an
      // amount of 0, whatever the item holds.
      return GameElementData::CreateCurrency(CurrenciesType::soft, 0);
    case ItemType::Currency:
      // The key is already a text here, while CreateCurrency takes an enumeration value through
      // KeyName, so the element is built directly. An item with itemTypeKey "hard" and quantity 50
      // becomes 50 of the currency "hard".
      return std::make_shared<GameElementData>(GameElementType::Currency, item.itemTypeKey, item.quantity);
    default:
      // Other types stand for the item itself, so the key is the item's id and not its
      // itemTypeKey.
      return GameElementData::CreateItem(item.id, item.quantity);
  }
}

}  // namespace Orvane
