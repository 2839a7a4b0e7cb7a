/*
 * Declares the buying of items and item groups. The public buying calls return promises of a
 * BuyItemResult, while the private steps return a plain BuyItemResultCode, so the steps need not
 * deal with promises. Configuration, player state, restrictions, the database and the signals come
 * in through injected members.
 */
#pragma once

#include <string>

#include "data/ItemConfigModel.h"
#include "engine/injection/Inject.h"
#include "online/IStoreManager.h"

namespace Orvane {

// The names alone are enough for the Inject members and reference parameters below; a source file
// that calls into these types needs their full headers.
class CurrencyStateModel;
class IGameDB;
class InventoryStateModel;
class ItemGroupConfigData;
class ItemGroupConfigModel;
class RestrictionVerifier;
struct CollectGameElementsSignal;
struct RewardItemBoughtSignal;

class StoreManager : public Injectable, public IStoreManager {
 public:
  Promise<BuyItemResult> BuyItem(const std::string& itemId, CurrencyType currencyType) override;
  Promise<BuyItemResult> BuyItemGroup(const std::string& itemGroupId) override;
  bool AnyItemAvailableToBuy(CurrencyType currencyType) override;

  // One amount for each currency, even where the config names one more than once. Alternative costs are for
  // items that have no others.
  static ListOf<GameElementData> Price(const ItemConfigData& item);

 private:
  using Code = BuyItemResultCode;

  Code Buy(const std::string& itemId, CurrencyType currencyType);
  Code BuyItemWithVC(const ItemConfigData& item);
  // Takes the price beside the item, so which costs apply is settled before this step.
  Code BuyItemByCostArray(const ItemConfigData& item, const ListOf<GameElementData>& price);
  Code BuyGroup(const std::string& itemGroupId);
  Code BuyItemPack(const ItemGroupConfigData& group);
  Code BuyUpgrade(const ItemGroupConfigData& group);
  // Has no code to return, so a refusal has to be settled before this is called.
  void Credit(const ItemConfigData& item);
  bool HasSufficientCurrencyForItem(const ItemConfigData& item) const;

  Inject<IGameDB> gameDB_{this};
  Inject<ItemConfigModel> itemConfigModel_{this};
  Inject<ItemGroupConfigModel> itemGroupConfigModel_{this};
  Inject<InventoryStateModel> inventoryStateModel_{this};
  Inject<CurrencyStateModel> currencyStateModel_{this};
  Inject<RestrictionVerifier> restrictionVerifier_{this};
  Inject<CollectGameElementsSignal> collectGameElementsSignal_{this};
  Inject<RewardItemBoughtSignal> rewardItemBoughtSignal_{this};
};

}  // namespace Orvane
