#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "engine/injection/Promise.h"
#include "foundation/Foundation.h"

namespace Orvane {

// How an item is paid for.
enum class CurrencyType { AutoDetect, VirtualCurrency };
BOOST_DESCRIBE_ENUM(CurrencyType, AutoDetect, VirtualCurrency)

enum class BuyItemResultCode { Success = 0, RestrictionsNotMet = 1, InsufficientCurrency = 2, Error = 4 };
BOOST_DESCRIBE_ENUM(BuyItemResultCode, Success, RestrictionsNotMet, InsufficientCurrency, Error)

struct BuyItemResult {
  BuyItemResultCode resultCode = BuyItemResultCode::Success;
};

// Sells items of the config for the game's own money. Promises always resolve, within the call; unless they
// bring Success, the player has neither paid nor got anything.
class IStoreManager {
 public:
  virtual ~IStoreManager() = default;
  virtual Promise<BuyItemResult> BuyItem(const std::string& itemId, CurrencyType currencyType) = 0;
  // A pack as a whole, or the next step of a chain of upgrades, which the player then uses.
  virtual Promise<BuyItemResult> BuyItemGroup(const std::string& itemGroupId) = 0;
  // Whether there is something that the player does not own yet and can pay for now.
  virtual bool AnyItemAvailableToBuy(CurrencyType currencyType) = 0;
};

}  // namespace Orvane
