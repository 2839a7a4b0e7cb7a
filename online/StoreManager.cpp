#include "online/StoreManager.h"

#include <algorithm>

#include "data/CurrencyStateModel.h"
#include "data/IGameDB.h"
#include "data/InventoryStateModel.h"
#include "data/ItemGroupConfigModel.h"
#include "engine/core/Log.h"
#include "online/RestrictionVerifier.h"
#include "online/RewardSignals.h"

namespace Orvane {
namespace {

constexpr char kStoreTag[] = "StoreManager";

Promise<BuyItemResult> Resolved(BuyItemResultCode code) {
  const Promise<BuyItemResult> result;
  result.Resolve({code});
  return result;
}

// For each currency. No part of a price is a discount on the others.
ListOf<GameElementData> Total(const ListOf<GameElementData>& costs) {
  ListOf<GameElementData> total;
  for (const auto& cost : costs) {
    if (!cost) continue;
    GameElementListExtensions::Increase(
        total,
        std::make_shared<GameElementData>(GameElementType::Currency, cost->key, std::max(cost->value, 0)));
  }
  return total;
}

}  // namespace

// ---- Single items

Promise<BuyItemResult> StoreManager::BuyItem(const std::string& itemId, CurrencyType currencyType) {
  return Resolved(Buy(itemId, currencyType));
}

StoreManager::Code StoreManager::Buy(const std::string& itemId, CurrencyType currencyType) {
  const auto item = itemConfigModel_->GetItem(itemId);
  if (!item) return Code::Error;
  if (currencyType == CurrencyType::AutoDetect && !ItemConfigModel::HasAnyCosts(*item)) {
    Log::Error("Attempted to purchase an item with no defined costs");
    return Code::Error;
  }
  return BuyItemWithVC(*item);
}

StoreManager::Code StoreManager::BuyItemWithVC(const ItemConfigData& item) {
  const auto price = Price(item);
  return price.empty() ? Code::Error : BuyItemByCostArray(item, price);
}

ListOf<GameElementData> StoreManager::Price(const ItemConfigData& item) {
  return Total(item.costs.empty() ? item.alternativeCosts : item.costs);
}

StoreManager::Code StoreManager::BuyItemByCostArray(const ItemConfigData& item,
                                                    const ListOf<GameElementData>& price) {
  const auto refuse = [&](const char* reason, Code code) {
    Log::Info(Format("StoreManager.BuyItemByCostArray - {0} for item - {1}", reason, item.id));
    return code;
  };
  if (!restrictionVerifier_->VerifyRestrictions(item.restrictions))
    return refuse("Restrictions not met", Code::RestrictionsNotMet);
  if (!currencyStateModel_->SufficientCurrency(price))
    return refuse("Insufficient currency", Code::InsufficientCurrency);
  // Nobody pays without getting the item, even when the program ends here.
  gameDB_->Batch([&] {
    currencyStateModel_->DecreaseCurrency(price);
    Credit(item);
  });
  if (item.itemType == ItemType::Reward) rewardItemBoughtSignal_->Dispatch(item.Clone());
  return Code::Success;
}

void StoreManager::Credit(const ItemConfigData& item) {
  collectGameElementsSignal_->Dispatch({ItemConfigModel::ToGameElement(item)});
}

// ---- Groups

Promise<BuyItemResult> StoreManager::BuyItemGroup(const std::string& itemGroupId) {
  Code code = Code::Error;
  gameDB_->Batch([&] { code = BuyGroup(itemGroupId); });
  return Resolved(code);
}

StoreManager::Code StoreManager::BuyGroup(const std::string& itemGroupId) {
  const auto group = itemGroupConfigModel_->GetGroup(itemGroupId);
  if (group) return group->type == ItemGroupConfigType::Pack ? BuyItemPack(*group) : BuyUpgrade(*group);
  Log::Error(kStoreTag, "Attempted to buy a non existing group with id " + itemGroupId);
  return Code::Error;
}

StoreManager::Code StoreManager::BuyItemPack(const ItemGroupConfigData& group) {
  if (group.items.empty()) {
    Log::Error(kStoreTag, "BuyItemPack - Group contains no items");
    return Code::Error;
  }
  const bool isSingle = group.items.size() == 1;
  const auto price = isSingle ? nullptr : itemGroupConfigModel_->GetPackCost(group.id);
  if (!isSingle && !price) {
    Log::Error(kStoreTag,
               "Cannot find Pack cost - item groups with more than one item require a pack cost item");
    return Code::Error;
  }
  const Code code = Buy(isSingle ? group.items.front() : price->id, CurrencyType::AutoDetect);
  if (code != Code::Success) {
    Log::Info(kStoreTag,
              "BuyItemPack - Will not collect game elements since buy attempt failed. Result code: " +
                  EnumName(code));
    return code;
  }
  // A single item has been credited with its payment.
  if (isSingle) return code;
  for (const std::string& id : group.items) {
    const auto item = itemConfigModel_->GetItem(id);
    if (item && item->itemType != ItemType::PackCost) Credit(*item);
  }
  return code;
}

StoreManager::Code StoreManager::BuyUpgrade(const ItemGroupConfigData& group) {
  if (group.items.empty()) return Code::Error;
  const std::string used = itemGroupConfigModel_->GetUsedItemId(group);
  const std::string next =
      used.empty() ? group.items.front() : itemGroupConfigModel_->GetNextUpgradeItemId(used, group.id);
  if (next.empty()) {
    Log::Error(kStoreTag, "Cannot upgrade item since - no upgrade available for item in group " + group.id);
    return Code::Error;
  }
  const Code code = Buy(next, CurrencyType::AutoDetect);
  if (code != Code::Success) {
    Log::Info(kStoreTag,
              "BuyUpgrade - Will not collect item since buy attempt failed. Result code: " + EnumName(code));
    return code;
  }
  if (!used.empty()) inventoryStateModel_->SetItemUnUsed(used);
  inventoryStateModel_->SetItemInUse(next);
  return code;
}

// ---- What can be bought

bool StoreManager::AnyItemAvailableToBuy(CurrencyType currencyType) {
  const std::string currency = EnumName(currencyType);
  const auto isPaidWithIt = [&](const ListOf<GameElementData>& costs) {
    return currencyType == CurrencyType::AutoDetect ||
           std::ranges::all_of(costs, [&](const auto& cost) { return !cost || cost->key == currency; });
  };
  return std::ranges::any_of(itemConfigModel_->GetAllItems(), [&](const auto& item) {
    return !inventoryStateModel_->HasItem(item->id) && isPaidWithIt(item->costs) &&
           isPaidWithIt(item->alternativeCosts) && HasSufficientCurrencyForItem(*item);
  });
}

bool StoreManager::HasSufficientCurrencyForItem(const ItemConfigData& item) const {
  // Asking tells nobody that there is too little.
  const auto isEnough = [this](const ListOf<GameElementData>& costs) {
    const auto total = Total(costs);
    return !total.empty() && std::ranges::all_of(total, [this](const auto& cost) {
      return currencyStateModel_->VerifyRestriction(*cost);
    });
  };
  return isEnough(item.costs) || isEnough(item.alternativeCosts);
}

}  // namespace Orvane
