#include "studio/records/MivoLockableStateData.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"

namespace Tamsel {

void MivoLockableStateData::Members(MemberList& list) {
  IStateData::Members(list);
  list("purchasedItemIds", purchasedItemIds_);
}

void MivoLockableStateData::Init() {
  purchased_ = {purchasedItemIds_.begin(), purchasedItemIds_.end()};
}

void MivoLockableStateData::CloneContent(const MivoLockableStateData& source) {
  tempUnlocked_ = source.tempUnlocked_;
  purchasedItemIds_ = source.purchasedItemIds_;
  purchased_ = source.purchased_;
}

void MivoLockableStateData::AddPurchaseItem(const std::string& itemId) {
  purchased_.insert(itemId);
  purchasedItemIds_.push_back(itemId);
}

void MivoLockableStateData::RemovePurchaseItem(const std::string& itemId) {
  if (purchased_.erase(itemId) == 0) return;
  const auto place = std::ranges::find(purchasedItemIds_, itemId);
  if (place != purchasedItemIds_.end()) purchasedItemIds_.erase(place);
}

std::string MivoLockableStateData::ToLogString() const {
  return Format("{0}: m_TempUnlockedItemIdSet [{1}], purchasedItemIds [{2}]", GetStateName(),
                static_cast<int>(tempUnlocked_.size()), static_cast<int>(purchasedItemIds_.size()));
}

}  // namespace Tamsel
