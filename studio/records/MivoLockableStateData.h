#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "data/StoredData.h"
#include "studio/Studio.h"

namespace Tamsel {

// The items that the player has opened. For a record class of them, derive from StoredLockableState.
class MivoLockableStateData : public IStateData {
 public:
  void AddTempUnlockItem(const std::string& itemId) { tempUnlocked_.insert(itemId); }
  void RemoveTempUnlockItem(const std::string& itemId) { tempUnlocked_.erase(itemId); }
  bool IsItemTempUnlocked(const std::string& itemId) const { return tempUnlocked_.contains(itemId); }
  void ResetTempUnlockSet() { tempUnlocked_.clear(); }
  void KeepTempUnlockSet(const MivoLockableStateData& before) { tempUnlocked_ = before.tempUnlocked_; }

  // Callers ask first whether it is there already.
  void AddPurchaseItem(const std::string& itemId);
  void RemovePurchaseItem(const std::string& itemId);
  bool IsItemPurchased(const std::string& itemId) const { return purchased_.contains(itemId); }

  std::string ToLogString() const override;
  // After the list was read: for look-ups.
  virtual void Init();
  // Takes over what is not stored, too.
  virtual void CloneContent(const MivoLockableStateData& source);

  void Members(MemberList& list) override;

 private:
  std::vector<std::string> purchasedItemIds_;  // in the order of buying
  // Neither is stored.
  std::set<std::string> tempUnlocked_, purchased_;
};

// Its subclass names the row:
//
//   class RoleStateData : public StoredLockableState<RoleStateData> {
//    public:
//     std::string GetStateName() const override { return "role_state"; }
template <class Self>
class StoredLockableState : public Stored<Self, MivoLockableStateData> {
 public:
  std::shared_ptr<Self> Clone() const {
    std::shared_ptr<Self> clone = Stored<Self, MivoLockableStateData>::Clone();
    clone->CloneContent(*this);
    return clone;
  }
};

}  // namespace Tamsel
