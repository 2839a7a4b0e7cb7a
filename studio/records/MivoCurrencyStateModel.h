// The player's currencies, with what was earned and spent of each in all.
#pragma once

#include "studio/records/MivoNumericalStateModel.h"

namespace Tamsel {

class MivoCurrencyData : public MivoNumericalData {
 public:
  using MivoNumericalData::MivoNumericalData;

  int TotalSpending = 0;
  int TotalIncome = 0;

  void Members(MemberList& list) override;
  void Init(int amount, int min, int max) override;
  std::shared_ptr<MivoNumericalData> Create() const override { return std::make_shared<MivoCurrencyData>(); }
  void CloneContent(const MivoNumericalData& source) override;

 protected:
  void OnIncreased(int amount) override;
  void OnDecreased(int amount) override;
};

class MivoCurrencyStateData : public MivoNumericalStateData<MivoCurrencyStateData, MivoCurrencyData> {
 public:
  std::string GetStateName() const override { return "mivoCurrencyState"; }
};

class MivoCurrencyStateModel : public MivoNumericalStateModel<MivoCurrencyStateData, MivoCurrencyData> {
 public:
  int GetTotalIncome(const std::string& key) { return GetData(key)->TotalIncome; }
  int GetTotalSpending(const std::string& key) { return GetData(key)->TotalSpending; }
};

}  // namespace Tamsel
