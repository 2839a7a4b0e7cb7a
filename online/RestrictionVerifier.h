#pragma once

#include "data/GameElementData.h"
#include "engine/injection/Inject.h"

namespace Orvane {

class CurrencyStateModel;
class InventoryStateModel;
class ProgressStateModel;
struct RestrictionsNotMetSignal;

// Whether the player has what something asks for before it is granted: money, items, progress.
class RestrictionVerifier : public Injectable {
 public:
  // A signal carries those that are not met.
  bool VerifyRestrictions(const ListOf<GameElementData>& restrictions);

 private:
  bool IsMet(const GameElementData& restriction) const;

  Inject<CurrencyStateModel> currencyStateModel_{this};
  Inject<InventoryStateModel> inventoryStateModel_{this};
  Inject<ProgressStateModel> progressStateModel_{this};
  Inject<RestrictionsNotMetSignal> restrictionsNotMetSignal_{this};
};

}  // namespace Orvane
