#pragma once

#include <string>

#include "data/StateModel.h"

namespace Orvane {

class EnergyStateData : public Stored<EnergyStateData, IStateData> {
 public:
  std::string lastChargeTime = DateTime::Earliest().Text(kRecordTimePattern);

  void Members(MemberList& list) override { list("lastChargeTime", lastChargeTime); }
  std::string GetStateName() const override { return "energyState"; }
  std::string ToLogString() const override { return "lastChargeTime:" + lastChargeTime; }
};

// When energy was last charged. The energy itself is a currency.
class EnergyStateModel : public StateModel<EnergyStateData> {
 public:
  const std::string& LastChargeTime() const { return data_->lastChargeTime; }
  void SetLastChargeTime(const std::string& time) { Set(data_->lastChargeTime, time); }
};

}  // namespace Orvane
