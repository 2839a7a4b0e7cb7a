#include "data/TeamStateModel.h"

#include "engine/core/Number.h"
#include "foundation/SequenceExtensions.h"

namespace Orvane {

void TeamStateData::Members(MemberList& list) {
  list("teamInfo", teamInfo);
  list("id", id);
  list("score", score);
  list("fansCount", fansCount);
  list("playerName", playerName);
  list("playerImage", playerImage);
}

void TeamStateModel::SetScore(int score) {
  if (score > data_->score) Set(data_->score, score);
}

void TeamStateModel::SetState(const std::shared_ptr<TeamStateData>& teamStateData) {
  data_ = teamStateData;
  Save();
  teamStateUpdatedSignal_->Dispatch();
}

void TeamData::Members(MemberList& list) {
  list("id", id);
  list("teamInfo", teamInfo);
  list("fansCount", fansCount);
  list("score", score);
  list("rankChange", rankChange);
  list("properties", properties);
}

std::shared_ptr<TeamData> TeamData::Clone() const {
  auto copy = std::make_shared<TeamData>(*this);
  copy->properties = Orvane::Clone(properties);
  return copy;
}

std::shared_ptr<GenericPropertyData> TeamData::GetProperty(const std::string& id) const {
  const auto property =
      FirstWhere(properties, [&](const GenericPropertyData& property) { return property.id == id; });
  return property ? property : std::make_shared<GenericPropertyData>();
}

int TeamData::GetMedals(TeamMedalType medalType) const {
  return ParseInt32(GetProperty(EnumName(medalType))->value).value_or(0);
}

}  // namespace Orvane
