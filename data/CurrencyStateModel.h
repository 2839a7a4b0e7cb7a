// The player's money and energy.
#pragma once

#include <memory>
#include <string>

#include "data/GameElementData.h"
#include "data/StateModel.h"

namespace Orvane {

class CurrencyStateData : public Stored<CurrencyStateData, IStateData> {
 public:
  ListOf<GameElementData> currencies;  // one balance for each currency that the player ever had

  void Members(MemberList& list) override { list("currencies", currencies); }
  std::string GetStateName() const override { return "currencyState"; }
  std::string ToLogString() const override;
};

// The amount that is about to be added or taken.
struct CurrencyIncreasingSignal : Signal<std::shared_ptr<GameElementData>> {};
struct CurrencyDecreasingSignal : Signal<std::shared_ptr<GameElementData>> {};
// These carry the model's own record: the first after a change, the second when a currency was asked for that
// the player has never had.
struct UpdateCurrencySignal : Signal<std::shared_ptr<CurrencyStateData>> {};
struct InsufficientCurrencySignal : Signal<std::shared_ptr<CurrencyStateData>> {};

// What changes a balance saves at once, and answers whether that worked.
class CurrencyStateModel : public StateModel<CurrencyStateData> {
 public:
  using Amount = std::shared_ptr<GameElementData>;

  // -1 for a currency that the player has never had.
  int GetIndex(const std::string& key) const {
    return GameElementListExtensions::GetIndex(data_->currencies, key);
  }
  // A copy, or none.
  Amount GetCurrency(const KeyName& key) const;
  int GetCurrencyAmount(const KeyName& key) const { return Balance(key); }

  bool IncreaseCurrency(const Amount& amount);
  bool IncreaseCurrency(const KeyName& key, int value);
  bool IncreaseCurrency(const ListOf<GameElementData>& amounts);

  // Takes nothing when there is not enough.
  bool DecreaseCurrency(const Amount& amount);
  bool DecreaseCurrency(const KeyName& key, int value);
  bool DecreaseCurrency(const ListOf<GameElementData>& amounts);

  bool SufficientCurrency(const Amount& amount);
  bool SufficientCurrency(const KeyName& key, int value);
  // Each for itself.
  bool SufficientCurrency(const ListOf<GameElementData>& amounts);

  bool VerifyRestriction(const GameElementData& restriction) const {
    return Balance(restriction.key) >= restriction.value;
  }

 private:
  int Balance(const std::string& key) const;

  Inject<CurrencyDecreasingSignal> currencyDecreasingSignal_{this};
  Inject<CurrencyIncreasingSignal> currencyIncreasingSignal_{this};
  Inject<UpdateCurrencySignal> updateCurrencySignal_{this};
  Inject<InsufficientCurrencySignal> insufficientCurrencySignal_{this};
};

}  // namespace Orvane
