#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "data/PlayerInfoService.h"
#include "data/StateModel.h"
#include "studio/records/MivoLockableItem.h"
#include "studio/records/MivoLockableStateData.h"

namespace Tamsel {

// Keeps the items that the player has opened, in a row of its own.
template <std::derived_from<MivoLockableStateData> T>
class MivoLockableStateModel : public StateModel<T>, public IMivoLockStateModel {
 public:
  // These save nothing.
  void TempUnlockItem(const std::string& itemId) override { this->data_->AddTempUnlockItem(itemId); }
  bool IsTempUnlocked(const std::string& itemId) const override {
    return this->data_->IsItemTempUnlocked(itemId);
  }
  void RemoveTempUnlockedItem(const std::string& itemId) { this->data_->RemoveTempUnlockItem(itemId); }
  void ClearTempUnlockFlags() override { this->data_->ResetTempUnlockSet(); }

  void PurchaseItem(const std::string& itemId) override { PurchaseItem(itemId, true); }
  void PurchaseItem(const std::string& itemId, bool save) {
    if (IsItemPurchased(itemId)) return;
    this->data_->AddPurchaseItem(itemId);
    if (save) this->Save();
  }
  // One save for all of them.
  void PurchaseItems(const std::vector<std::string>& itemIds, bool save) {
    for (const std::string& itemId : itemIds) PurchaseItem(itemId, false);
    if (save) this->Save();
  }
  bool IsItemPurchased(const std::string& itemId) const override {
    return this->data_->IsItemPurchased(itemId);
  }
  // Only in memory; the next save writes it.
  void RemovePurchaseItem(const std::string& itemId) { this->data_->RemovePurchaseItem(itemId); }

 protected:
  bool ValidateInit() override {
    this->data_->Init();
    player_ = playerInfo_->PlayerId();
    return StateModel<T>::ValidateInit();
  }
  // The server knows nothing of what a video has opened: that stays open, but only for who has watched it.
  void OnStateSync(const std::vector<std::string>& affectedStateIds) override {
    const std::shared_ptr<T> before = this->data_;
    StateModel<T>::OnStateSync(affectedStateIds);
    const std::string former = std::exchange(player_, playerInfo_->PlayerId());
    const bool isFirstLogin = former == "0";
    if (!isFirstLogin && former != player_) before->ResetTempUnlockSet();
    this->data_->KeepTempUnlockSet(*before);
  }
  // Otherwise bought items would lock again, and be sold twice.
  void PerformAfterSync() override {
    StateModel<T>::PerformAfterSync();
    this->data_->Init();
  }

 private:
  Inject<PlayerInfoService> playerInfo_{this};
  std::string player_;
};

}  // namespace Tamsel
