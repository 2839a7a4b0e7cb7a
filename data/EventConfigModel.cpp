#include "data/EventConfigModel.h"

#include <algorithm>
#include <functional>

namespace Orvane {
namespace {

// Prizes that are missing count as 0.
int ValueOfPrize(const std::shared_ptr<EventPrizeData>& prize) {
  return prize ? prize->value : 0;
}

}  // namespace

void EventPrizeData::Members(MemberList& list) {
  list("prize", prize);
  list("value", value);
}

std::string EventPrizeData::ToString() const {
  return Format("[EventPrizeData: ItemId={0}, Value={1}]", prize ? prize->ToString() : "", value);
}

void EventConfigData::Members(MemberList& list) {
  list("id", id);
  list("name", name);
  list("description", description);
  list("objectiveId", objectiveId);
  list("startTime", startTime);
  list("endTime", endTime);
  list("levels", levels);
  list("affinityItems", affinityItems);
  list("rankPrizes", rankPrizes);
  list("progressionPrizes", progressionPrizes);
  list("assets", assets);
  list("properties", properties);
  list("restrictions", restrictions);
}

std::string EventConfigData::ToLogString() const {
  return Format(
      "EventConfigData: Id: {0}, Name: {1}, Description: {2}, ObjectiveId: {3}, StartTime: {4}, EndTime: "
      "{5}, "
      "\n\t\t\tLevels: {6}, AffinityItems: {7}, Rank Prizes: {8}, Progression Prizes: {9}, Assets: {10}, "
      "Properties:{11}",
      id, name, description, objectiveId, startTime.Text(), endTime.Text(), ArrayString(levels),
      ArrayString(affinityItems), ArrayString(rankPrizes), ArrayString(progressionPrizes),
      ArrayString(assets), ArrayString(properties));
}

ListOf<EventPrizeData> EventConfigModel::GetProgressionPrizes(const std::string& eventId) {
  const auto event = Find(eventId);
  if (!event) return {};
  std::ranges::stable_sort(event->progressionPrizes, std::greater(), ValueOfPrize);
  return event->progressionPrizes;
}

ListOf<EventPrizeData> EventConfigModel::GetRankPrizes(const std::string& eventId) {
  const auto event = Find(eventId);
  if (!event) return {};
  std::ranges::stable_sort(event->rankPrizes, std::less(), ValueOfPrize);
  return event->rankPrizes;
}

}  // namespace Orvane
