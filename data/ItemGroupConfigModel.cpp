#include "data/ItemGroupConfigModel.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Orvane {
namespace {

bool IsChain(const ItemGroupConfigData& group) {
  if (group.type == ItemGroupConfigType::Upgrades) return true;
  Log::Error("Attempted to get next item upgrade for an item group of type: " + EnumName(group.type));
  return false;
}

}  // namespace

void ItemGroupConfigData::Members(MemberList& list) {
  list("id", id);
  list("name", name);
  list("category", category);
  list("index", index);
  list("type", type);
  list("items", items);
  list("restrictions", restrictions);
  list("assets", assets);
  list("properties", properties);
}

std::string ItemGroupConfigData::ToLogString() const {
  return Format(
      "ItemGroupConfigData: Id: {0}, Name: {1},  Category: {2}, Index: {3}\n\tType: {4},\n\tRestrictions: "
      "{5},"
      "\n\tItemIds: {6}\n\tAssets: {7},\n\tProperties: {8}",
      id, name, category, index, EnumName(type), ArrayString(restrictions), ArrayString(items),
      ArrayString(assets), ArrayString(properties));
}

std::shared_ptr<ItemGroupConfigData> ItemGroupConfigModel::GetGroup(const std::string& id) const {
  const auto group = Find(id);
  return group ? group->Clone() : nullptr;
}

std::shared_ptr<ItemGroupConfigData> ItemGroupConfigModel::GetGroupByName(const std::string& name) const {
  const auto group = FindWhere([&](const ItemGroupConfigData& group) { return group.name == name; });
  return group ? group->Clone() : nullptr;
}

std::shared_ptr<ItemGroupConfigData> ItemGroupConfigModel::GetGroupByCategory(const KeyName& category) const {
  const std::string& name = category;
  return FindWhere([&](const ItemGroupConfigData& group) { return group.category == name; });
}

std::string ItemGroupConfigModel::GetUsedItemId(const ItemGroupConfigData& itemGroup) const {
  if (!IsChain(itemGroup)) return "";
  for (const auto& item : inventoryStateModel_->GetItemsInUse()) {
    if (std::ranges::count(itemGroup.items, item->itemConfigId) > 0) return item->itemConfigId;
  }
  return "";
}

std::string ItemGroupConfigModel::GetUsedItemId(const std::string& groupId) const {
  const auto group = Find(groupId);
  return group ? GetUsedItemId(*group) : "";
}

std::string ItemGroupConfigModel::GetNextUpgradeItemId(const std::string& itemId,
                                                       const std::string& groupId) const {
  const auto group = Find(groupId);
  if (!group || !IsChain(*group)) return "";
  const auto item = std::ranges::find(group->items, itemId);
  return item == group->items.end() || item + 1 == group->items.end() ? "" : *(item + 1);
}

std::shared_ptr<ItemConfigData> ItemGroupConfigModel::GetPackCost(const std::string& groupId) const {
  const auto group = Find(groupId);
  if (group && group->type != ItemGroupConfigType::Pack) {
    Log::Error("Attempted to get cost for an item group type that is not a pack: " + EnumName(group->type));
    return nullptr;
  }
  for (const std::string& item : GetItemIds(groupId)) {
    if (itemConfigModel_->GetItemType(item) == ItemType::PackCost) return itemConfigModel_->GetItem(item);
  }
  Log::Error("Cannot find a pack cost item for item group with id " + groupId);
  return nullptr;
}

}  // namespace Orvane
