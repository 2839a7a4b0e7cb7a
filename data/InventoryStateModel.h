// The items that the player owns.
#pragma once

#include <memory>
#include <string>

#include "data/GameElementData.h"
#include "data/ItemConfigModel.h"
#include "data/ItemData.h"
#include "data/StateModel.h"

namespace Orvane {

class InventoryStateData : public Stored<InventoryStateData, IStateData> {
 public:
  ListOf<ItemData> items;  // in the order in which the player first got them

  void Members(MemberList& list) override { list("items", items); }
  std::string GetStateName() const override { return "inventoryState"; }
  std::string ToLogString() const override;
};

// An item whose last piece is gone stays, with a quantity of 0. What changes an item saves at once, and
// answers whether that worked.
class InventoryStateModel : public StateModel<InventoryStateData> {
 public:
  int ItemsCount() const { return static_cast<int>(data_->items.size()); }
  // A copy, or none.
  std::shared_ptr<ItemData> GetItem(const std::string& itemConfigId) const;
  bool HasItem(const std::string& itemConfigId) const { return FindItem(itemConfigId) != nullptr; }
  int GetQuantity(const std::string& itemConfigId) const;
  bool ItemInUse(const std::string& itemConfigId) const;

  // The stored items themselves. A change of them is saved with the next one of the model.
  ListOf<ItemData> GetItemsByCategory(const KeyName& category) const;
  ListOf<ItemData> GetItemsInUse() const;

  // False for an item that the player does not have.
  bool SetItemInUse(const std::string& itemConfigId) { return SetInUse(itemConfigId, true); }
  bool SetItemUnUsed(const std::string& itemConfigId) { return SetInUse(itemConfigId, false); }
  bool SetAllItemsUnUsed();

  // A new item must have a config.
  bool IncreaseQuantity(const std::string& itemConfigId, int amount);
  bool IncreaseQuantity(const GameElementData& element) {
    return IncreaseQuantity(element.key, element.value);
  }
  bool SetQuantity(const std::string& itemConfigId, int amount);
  // Takes nothing when there is not enough.
  bool DecreaseQuantity(const std::string& itemConfigId, int amount);

  // Only restrictions on items can hold here.
  bool VerifyRestriction(const GameElementData& restriction) const;

 private:
  std::shared_ptr<ItemData> FindItem(const std::string& itemConfigId) const;
  bool SetInUse(const std::string& itemConfigId, bool inUse);
  bool AddItem(const std::string& itemConfigId, int amount);

  Inject<ItemConfigModel> itemConfigModel_{this};
};

}  // namespace Orvane
