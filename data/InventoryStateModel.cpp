/*
 * Keeps the player's items in the state's list and answers questions about them by item config id.
 * Reads and changes start at FindItem, which gives the stored item itself, so a change written
 * through it is already in the state when Save is called. Increasing or setting the quantity of an
 * item not yet owned goes through AddItem, which needs the item's config.
 */
#include "data/InventoryStateModel.h"

namespace Orvane {

std::string InventoryStateData::ToLogString() const {
  std::string text = "Items:";
  for (const auto& item : items) text += "\n" + (item ? item->ToString() : "");
  return text;
}

std::shared_ptr<ItemData> InventoryStateModel::FindItem(const std::string& itemConfigId) const {
  return FirstWhere(data_->items, [&](const ItemData& item) { return item.itemConfigId == itemConfigId; });
}

std::shared_ptr<ItemData> InventoryStateModel::GetItem(const std::string& itemConfigId) const {
  const auto item = FindItem(itemConfigId);
  // FindItem gives the stored item, so it is cloned before it leaves the model: changing the copy
  // does not touch the inventory.
  return item ? item->Clone() : nullptr;
}

int InventoryStateModel::GetQuantity(const std::string& itemConfigId) const {
  const auto item = FindItem(itemConfigId);
  return item ? item->quantity : 0;
}

bool InventoryStateModel::ItemInUse(const std::string& itemConfigId) const {
  const auto item = FindItem(itemConfigId);
  return item && item->inUse;
}

ListOf<ItemData> InventoryStateModel::GetItemsByCategory(const KeyName& category) const {
  const std::string& name = category;
  return AllWhere(data_->items, [&](const ItemData& item) { return item.category == name; });
}

ListOf<ItemData> InventoryStateModel::GetItemsInUse() const {
  return AllWhere(data_->items, [](const ItemData& item) { return item.inUse; });
}

bool InventoryStateModel::SetInUse(const std::string& itemConfigId, bool inUse) {
  const auto item = FindItem(itemConfigId);
  if (!item) return false;
  item->inUse = inUse;
  return Save();
}

bool InventoryStateModel::SetAllItemsUnUsed() {
  // The loop runs over a separate list that shares its items with the state, so clearing a flag
  // changes the stored item without disturbing the loop.
  for (const auto& item : GetItemsInUse()) item->inUse = false;
  return Save();
}

bool InventoryStateModel::AddItem(const std::string& itemConfigId, int amount) {
  const auto config = itemConfigModel_->GetItem(itemConfigId);
  if (!config) {
    logger_.Error("Attempted to access non existing item config");
    return false;
  }
  auto item = std::make_shared<ItemData>();
  item->itemConfigId = itemConfigId;
  item->quantity = amount;
  // The category is copied from the config, so GetItemsByCategory can filter the inventory without
  // looking up configs.
  item->category = config->category;
  // Nothing here looks for an item with the same id. The callers must have found none first, or
  // the list would hold two and FindItem would see only the first.
  data_->items.push_back(std::move(item));
  return Save();
}

bool InventoryStateModel::IncreaseQuantity(const std::string& itemConfigId, int amount) {
  const auto item = FindItem(itemConfigId);
  if (!item) return AddItem(itemConfigId, amount);
  item->quantity = AddAmounts(item->quantity, amount);
  return Save();
}

bool InventoryStateModel::SetQuantity(const std::string& itemConfigId, int amount) {
  const auto item = FindItem(itemConfigId);
  if (!item) return AddItem(itemConfigId, amount);
  item->quantity = amount;
  return Save();
}

bool InventoryStateModel::DecreaseQuantity(const std::string& itemConfigId, int amount) {
  if (const auto item = FindItem(itemConfigId)) {
    if (item->quantity < amount) {
      logger_.Warning(Format("Tried to decrease {0} by {1} when only {2} are available", itemConfigId, amount,
                             item->quantity));
    } else {
      // The amount is widened before it is negated, because the lowest 32-bit value has no
      // positive counterpart in 32 bits. With a quantity of 5 and an amount of -2147483648, the
      // sum 2147483653 is held at 2147483647.
      item->quantity = AddAmounts(item->quantity, -std::int64_t{amount});
    }
  }
  // The state is saved even if nothing was taken, and the result tells only how the save went.
  return Save();
}

bool InventoryStateModel::VerifyRestriction(const GameElementData& restriction) const {
  // A quantity equal to the value is enough: 3 pieces meet a restriction of 3. An item that is not
  // owned counts as 0.
  return restriction.type == GameElementType::Item && GetQuantity(restriction.key) >= restriction.value;
}

}  // namespace Orvane
