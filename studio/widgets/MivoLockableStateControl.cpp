/*
 * Works out which single badge an item shows and acts on taps and purchases by that result.
 * InitState stores the item and its model, fills in the numbers and calls UpdateState, which asks
 * GetLabelState, switches the labels and tells SetState. Purchase and OnRvReleased change the
 * model first and then update again, so the badge follows the model. The signal for video status
 * leads to the same update.
 */
#include "studio/widgets/MivoLockableStateControl.h"

#include "engine/core/Members.h"
#include "engine/ui/Label.h"
#include "studio/screens/MivoMainController.h"

namespace Tamsel {
namespace {

// Null while there is no main controller, so callers must test the result.
Ref<MivoAdsControl> Ads() {
  return MivoMainController::Instance() ? MivoMainController::AdsControl() : nullptr;
}

void Write(const Ref<SceneObject>& label, int number) {
  if (const auto text = label->Find<Label>(Scope::All)) text->SetText(std::to_string(number));
}

}  // namespace

void MivoLockableItemData::Members(MemberList& list) {
  list("itemId", itemId);
  list("price", price);
  list("level", level);
  list("lockType", lockType);
  list("tempUnlockAsPurchased", tempUnlockAsPurchased);
  list("flurryKey", flurryKey);
}

void MivoLockableStateControl::Members(MemberList& list) {
  GameView::Members(list);
  list("getFreeLabel", getFreeLabel_);
  list("lockLabel", lockLabel_);
  list("priceLabel", priceLabel_);
  list("levelLabel", levelLabel_);
}

// Whether a video is ready can change while the badge is in view, and GetFree and Lock depend on
// it.
void MivoLockableStateControl::AddListeners() {
  GameView::AddListeners();
  Listen(refreshRvSignal_, &MivoLockableStateControl::UpdateState);
}

// ---- What the badge shows

void MivoLockableStateControl::InitState(const MivoLockableItemData& itemData,
                                         const Ref<IMivoLockStateModel>& model) {
  stateData_ = itemData;
  stateModel_ = model;
  isInited_ = true;
  InitPriceLabel();
  InitLevelLabel();
  UpdateState();
}

void MivoLockableStateControl::InitPriceLabel() {
  // Without a price above zero the label keeps the text it has.
  if (priceLabel_ && stateData_.price > 0) Write(priceLabel_, stateData_.price);
}

void MivoLockableStateControl::InitLevelLabel() {
  if (stateData_.lockType != MivoLockType::Level) return;
  if (levelLabel_ && stateData_.level > 0) Write(levelLabel_, stateData_.level);
}

// The order of the tests decides. A video item with a price of 100 shows GetFree while a video is
// ready and Lock otherwise. Once unlocked for a time it shows Price, or None if
// tempUnlockAsPurchased is set; once purchased, None.
MivoLockableStateControl::LabelState MivoLockableStateControl::GetLabelState() const {
  const std::string& id = stateData_.itemId;
  if (stateModel_ && stateModel_->IsItemPurchased(id)) return LabelState::None;

  const bool isFree = stateData_.price <= 0;
  switch (stateData_.lockType) {
    case MivoLockType::Non:
    case MivoLockType::IAP:
    case MivoLockType::Gold:
      return isFree ? LabelState::None : LabelState::Price;
    default:
      break;
  }
  // Must come before the tests for video and level, or an item already opened for a time would
  // still show as locked.
  if (stateModel_ && stateModel_->IsTempUnlocked(id)) {
    return isFree || stateData_.tempUnlockAsPurchased ? LabelState::None : LabelState::Price;
  }
  if (stateData_.lockType == MivoLockType::RV) {
    const Ref<MivoAdsControl> ads = Ads();
    return ads && ads->RVReady() ? LabelState::GetFree : LabelState::Lock;
  }
  if (stateData_.lockType == MivoLockType::Level) {
    // Reaching the level is enough: at the default game level of 1, an item of level 1 is open and
    // one of level 2 is not.
    return GetGameLevel() < stateData_.level ? LabelState::Level : LabelState::None;
  }
  return LabelState::Lock;
}

void MivoLockableStateControl::UpdateState() {
  // The signal may arrive before InitState, when there is no item to judge.
  if (!isInited_) return;
  labelState_ = GetLabelState();
  switch (labelState_) {
    case LabelState::None:
      ShowOnly(nullptr);
      break;
    case LabelState::GetFree:
      ShowOnly(getFreeLabel_);
      break;
    case LabelState::Lock:
      ShowOnly(lockLabel_);
      break;
    case LabelState::Price:
      ShowOnly(priceLabel_);
      break;
    case LabelState::Level:
      SetLevelState();
      break;
  }
  SetState(labelState_);
}

void MivoLockableStateControl::SetLevelState() {
  ShowOnly(levelLabel_);
}

void MivoLockableStateControl::ShowOnly(const Ref<SceneObject>& label) {
  for (const auto& badge : {getFreeLabel_, lockLabel_, priceLabel_, levelLabel_}) {
    // With null as the label no badge matches, so all are hidden.
    if (badge) badge->SetActive(badge == label);
  }
}

// An item without a badge counts as free. The state starts as None, so ask only after InitState.
bool MivoLockableStateControl::IsFree(const SceneObject& item) {
  const auto lock = item.Find<MivoLockableStateControl>(Scope::All);
  return !lock || lock->IsPurchased();
}

bool MivoLockableStateControl::IsLocked() const {
  return labelState_ == LabelState::GetFree || labelState_ == LabelState::Lock ||
         labelState_ == LabelState::Level;
}

std::string MivoLockableStateControl::FlurryKey() const {
  return stateData_.flurryKey.empty() ? stateData_.itemId : stateData_.flurryKey;
}

// ---- Opening the item

bool MivoLockableStateControl::Purchase() {
  // Only an item that shows its price can be bought; in any other state the model is left alone.
  if (!stateModel_ || labelState_ != LabelState::Price) return false;
  stateModel_->PurchaseItem(stateData_.itemId);
  UpdateState();
  return true;
}

void MivoLockableStateControl::TryUnlock() {
  const Ref<MivoAdsControl> ads = Ads();
  if (!ads || ads->IsRVRequesting()) return;
  Log::Info("TryUnlock m_LabelState is : " + EnumName(labelState_));
  // Other states only leave the log line. The badge hands itself over as the one the video is for.
  if (labelState_ == LabelState::GetFree) ads->RequesetRV(this);
}

// The unlock is recorded before the update, and the event comes last, so its listeners already see
// the new state.
void MivoLockableStateControl::OnRvReleased() {
  if (!stateModel_) return;
  stateModel_->TempUnlockItem(stateData_.itemId);
  UpdateState();
  onTempUnlocked.Raise();
}

}  // namespace Tamsel
