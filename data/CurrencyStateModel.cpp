#include "data/CurrencyStateModel.h"

#include <algorithm>

#include "foundation/SequenceExtensions.h"

namespace Orvane {

std::string CurrencyStateData::ToLogString() const {
  return "Currencies: " + ArrayString(currencies);
}

int CurrencyStateModel::Balance(const std::string& key) const {
  const auto currency = GameElementListExtensions::Find(data_->currencies, key);
  return currency ? currency->value : 0;
}

CurrencyStateModel::Amount CurrencyStateModel::GetCurrency(const KeyName& key) const {
  const auto currency = GameElementListExtensions::Find(data_->currencies, key);
  return currency ? currency->Clone() : nullptr;
}

bool CurrencyStateModel::IncreaseCurrency(const Amount& amount) {
  currencyIncreasingSignal_->Dispatch(amount);
  // A new balance must not be the caller's own object.
  GameElementListExtensions::Increase(data_->currencies, amount->Clone());
  updateCurrencySignal_->Dispatch(data_);
  return Save();
}

bool CurrencyStateModel::IncreaseCurrency(const KeyName& key, int value) {
  return IncreaseCurrency(GameElementData::CreateCurrency(key, value));
}

bool CurrencyStateModel::IncreaseCurrency(const ListOf<GameElementData>& amounts) {
  for (const auto& amount : amounts) {
    if (amount) IncreaseCurrency(amount);
  }
  return Save();
}

bool CurrencyStateModel::DecreaseCurrency(const Amount& amount) {
  if (SufficientCurrency(amount)) {
    const auto currency = GameElementListExtensions::Find(data_->currencies, amount->key);
    currencyDecreasingSignal_->Dispatch(amount);
    *currency -= *amount;
    updateCurrencySignal_->Dispatch(data_);
  }
  return Save();
}

bool CurrencyStateModel::DecreaseCurrency(const KeyName& key, int value) {
  return DecreaseCurrency(GameElementData::CreateCurrency(key, value));
}

bool CurrencyStateModel::DecreaseCurrency(const ListOf<GameElementData>& amounts) {
  for (const auto& amount : amounts) {
    if (amount) DecreaseCurrency(amount);
  }
  return Save();
}

bool CurrencyStateModel::SufficientCurrency(const Amount& amount) {
  if (GetIndex(amount->key) < 0) {
    insufficientCurrencySignal_->Dispatch(data_);
    return false;
  }
  return Balance(amount->key) >= amount->value;
}

bool CurrencyStateModel::SufficientCurrency(const KeyName& key, int value) {
  return SufficientCurrency(GameElementData::CreateCurrency(key, value));
}

bool CurrencyStateModel::SufficientCurrency(const ListOf<GameElementData>& amounts) {
  return std::ranges::all_of(amounts,
                             [this](const Amount& amount) { return !amount || SufficientCurrency(amount); });
}

}  // namespace Orvane
