#pragma once

#include <optional>
#include <string>

#include "data/StateModel.h"

namespace Orvane {

class RateUsStateData : public Stored<RateUsStateData, IStateData> {
 public:
  int satisfactionPoints = 0;
  bool neverShow = false;  // the player's choice
  InvariantDate lastDisplayed;
  std::optional<std::string> lastUpdateVersion;  // the program's version when the points were last set back

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "rateUsState"; }
  std::string ToLogString() const override { return "RateUsState: " + ToJson(*this); }
};

// When to ask the player for a rating: once enough points are gathered. Setters save at once.
class RateUsStateModel : public StateModel<RateUsStateData> {
 public:
  int SatisfactionPoints() const { return data_->satisfactionPoints; }
  void SetSatisfactionPoints(int points) { Set(data_->satisfactionPoints, points); }
  void ResetSatisfactionPoints() { SetSatisfactionPoints(0); }
  bool NeverShow() const { return data_->neverShow; }
  void SetNeverShow(bool never) { Set(data_->neverShow, never); }
  DateTime LastDisplayed() const { return data_->lastDisplayed; }
  void SetLastDisplayed(DateTime time) { Set(data_->lastDisplayed, InvariantDate(time)); }
  const std::optional<std::string>& LastUpdateVersion() const { return data_->lastUpdateVersion; }
  void SetLastUpdateVersion(const std::string& version) { Set(data_->lastUpdateVersion, version); }
};

}  // namespace Orvane
