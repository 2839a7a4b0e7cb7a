#include "online/RestrictionVerifier.h"

#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "data/ProgressStateModel.h"
#include "kernel/ModelSignals.h"

namespace Orvane {

bool RestrictionVerifier::VerifyRestrictions(const ListOf<GameElementData>& restrictions) {
  const auto unmet = AllWhere(restrictions, [this](const GameElementData& each) { return !IsMet(each); });
  if (unmet.empty()) return true;
  restrictionsNotMetSignal_->Dispatch(unmet);
  return false;
}

bool RestrictionVerifier::IsMet(const GameElementData& restriction) const {
  switch (restriction.type) {
    case GameElementType::Currency:
      return currencyStateModel_->VerifyRestriction(restriction);
    case GameElementType::Item:
      return inventoryStateModel_->VerifyRestriction(restriction);
    case GameElementType::State:
      return progressStateModel_->VerifyRestriction(restriction);
  }
  return true;
}

}  // namespace Orvane
