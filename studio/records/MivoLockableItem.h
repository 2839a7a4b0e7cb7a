// Items of lists that can be locked: what an item's lock is, and who knows which items the player has opened.
#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "studio/Studio.h"

namespace engine {
class MemberList;
}

namespace Tamsel {

// What opens an item: nothing, a video, real money, coins, a level of the player.
enum class MivoLockType { Non, RV, IAP, Gold, Level };
BOOST_DESCRIBE_ENUM(MivoLockType, Non, RV, IAP, Gold, Level)

struct MivoLockableItemData {
  std::string itemId;
  int price = 0;  // in coins
  int level = 0;
  MivoLockType lockType = MivoLockType::Non;
  // A video opens the item even when it has a price.
  bool tempUnlockAsPurchased = true;
  std::string flurryKey = {};  // names the item in statistics

  void Members(MemberList& list);
};

// Bought items stay open. Those that were opened by a video close again.
class IMivoLockStateModel {
 public:
  virtual ~IMivoLockStateModel() = default;
  virtual void TempUnlockItem(const std::string& itemId) = 0;
  virtual bool IsTempUnlocked(const std::string& itemId) const = 0;
  virtual void ClearTempUnlockFlags() = 0;
  virtual void PurchaseItem(const std::string& itemId) = 0;
  virtual bool IsItemPurchased(const std::string& itemId) const = 0;
};

}  // namespace Tamsel
