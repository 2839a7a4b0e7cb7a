#include "studio/records/MivoCurrencyStateModel.h"

#include "data/GameElementData.h"

namespace Tamsel {

void MivoCurrencyData::Members(MemberList& list) {
  MivoNumericalData::Members(list);
  list("TotalSpending", TotalSpending);
  list("TotalIncome", TotalIncome);
}

void MivoCurrencyData::Init(int amount, int min, int max) {
  MivoNumericalData::Init(amount, min, max);
  TotalSpending = TotalIncome = 0;
}

void MivoCurrencyData::CloneContent(const MivoNumericalData& source) {
  MivoNumericalData::CloneContent(source);
  if (const auto* currency = dynamic_cast<const MivoCurrencyData*>(&source)) {
    TotalSpending = currency->TotalSpending;
    TotalIncome = currency->TotalIncome;
  }
}

void MivoCurrencyData::OnIncreased(int amount) {
  TotalIncome = AddAmounts(TotalIncome, amount);
}

void MivoCurrencyData::OnDecreased(int amount) {
  TotalSpending = AddAmounts(TotalSpending, amount);
}

}  // namespace Tamsel
