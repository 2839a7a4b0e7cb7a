#include "data/RewardStateModel.h"

#include <algorithm>

#include "foundation/SequenceExtensions.h"

namespace Orvane {

std::string RewardStateData::ToString() const {
  return Format("[RewardStateData: rewards={0}]", ArrayString(rewards));
}

ListOf<RewardItemData> RewardStateModel::GetRewardHistory(const std::string& rewardConfigId) const {
  const auto items = rewardItemConfigModel_->GetRewards(rewardConfigId);
  return Clone(AllWhere(data_->rewards, [&](const RewardItemData& claim) {
    return claim.rewardConfigId == rewardConfigId &&
           std::ranges::count(items, claim.rewardItemConfigId, &RewardItemConfigData::id) > 0;
  }));
}

ListOf<RewardItemConfigData> RewardStateModel::GetRewardItemHistory(const std::string& rewardConfigId) const {
  return Select(GetRewardHistory(rewardConfigId), [this](const auto& claim) {
    return rewardItemConfigModel_->GetItemById(claim->rewardItemConfigId);
  });
}

std::vector<int> RewardStateModel::GetRewardIndexHistory(const std::string& rewardConfigId) const {
  return Select(GetRewardItemHistory(rewardConfigId), [](const auto& item) { return item->index; });
}

int RewardStateModel::GetLastRewardIndex(const std::string& id) const {
  const auto last = GetLastReward(id);
  return last ? last->index : 0;
}

std::shared_ptr<RewardItemConfigData> RewardStateModel::GetLastReward(
    const std::string& rewardConfigId) const {
  const auto history = GetRewardItemHistory(rewardConfigId);
  return history.empty() ? nullptr : history.back();
}

ListOf<RewardItemData> RewardStateModel::GetClaims(const std::string& rewardConfigId) const {
  return AllWhere(data_->rewards,
                  [&](const RewardItemData& claim) { return claim.rewardConfigId == rewardConfigId; });
}

std::string RewardStateModel::GetLastRewardedDate(const std::string& rewardConfigId) const {
  const auto claims = GetClaims(rewardConfigId);
  const bool isKnown = !claims.empty() && DateTime::Parse(claims.back()->rewardDate);
  return isKnown ? claims.back()->rewardDate : "2015-01-01T00:00:00Z";
}

std::shared_ptr<RewardItemConfigData> RewardStateModel::NextReward(const std::string& rewardConfigId) const {
  const auto items = rewardItemConfigModel_->GetRewards(rewardConfigId);
  if (items.empty()) return nullptr;
  const auto last = GetLastReward(rewardConfigId);
  const int place = last ? FirstIndex(items, [&](const auto& item) { return item->id == last->id; }) : -1;
  if (place < 0) return items.front();
  const auto count = static_cast<std::int64_t>(items.size());
  const std::int64_t next = ItemsToMoveOn(rewardConfigId) + place;
  const bool startsAgain =
      rewardConfigModel_->GetRewardType(rewardConfigId) == RewardType::Advent && next >= count;
  return items[startsAgain ? 0 : static_cast<std::size_t>(next % count)];
}

std::optional<int> RewardStateModel::NextDelay(const std::string& rewardConfigId) const {
  const auto delays = rewardConfigModel_->GetDelays(rewardConfigId);
  const auto next = NextReward(rewardConfigId);
  if (delays.empty() || !next) return std::nullopt;
  return delays[static_cast<std::size_t>(std::max(next->index, 0)) % delays.size()];
}

TimeSpan RewardStateModel::NextWait(const std::string& rewardConfigId) const {
  const int delay = NextDelay(rewardConfigId).value_or(0);
  switch (rewardConfigModel_->GetDelayType(rewardConfigId)) {
    case DelayType::Hours:
      return TimeSpan::FromHours(delay);
    case DelayType::Days:
      return TimeSpan::FromDays(delay);
    case DelayType::Minutes:
      return TimeSpan::FromMinutes(delay);
    case DelayType::None:
      break;
  }
  return {};
}

std::int64_t RewardStateModel::ItemsToMoveOn(const std::string& rewardConfigId) const {
  if (rewardConfigModel_->GetRewardType(rewardConfigId) != RewardType::Advent) return 1;
  const auto delays = rewardConfigModel_->GetDelays(rewardConfigId);
  if (delays.size() != 1) {
    logger_.Error(Format(
        "RewardConfigId {0} is Advent but has more than one delay or none at all, set to only have one "
        "delay value",
        rewardConfigId));
    return 0;
  }
  const bool isInDays = rewardConfigModel_->GetDelayType(rewardConfigId) == DelayType::Days;
  const TimeSpan period = isInDays ? TimeSpan::FromDays(delays[0]) : TimeSpan::FromHours(delays[0]);
  if (period <= TimeSpan()) return 1;
  DateTime now = serverTime_->GetLocalTime();
  if (isInDays) now = serverTime_->GetDateStart(now);
  const TimeSpan passed = now - serverTime_->ToLocal(GetLastRewardedDate(rewardConfigId));
  return std::max<std::int64_t>(passed.Ticks() / period.Ticks(), 1);
}

bool RewardStateModel::ClaimReward(const std::string& rewardConfigId, const std::string& rewardItemConfigId) {
  const bool comesAgain =
      FirstWhere(data_->rewards, [&](const RewardItemData& claim) {
        return claim.rewardConfigId == rewardConfigId && claim.rewardItemConfigId == rewardItemConfigId;
      }) != nullptr;
  if (comesAgain) ResetRewards(rewardConfigId);
  auto claim = std::make_shared<RewardItemData>();
  claim->rewardItemConfigId = rewardItemConfigId;
  claim->rewardConfigId = rewardConfigId;
  claim->rewardDate = serverTime_->GetAsServerString();
  data_->rewards.push_back(std::move(claim));
  return Save();
}

void RewardStateModel::ResetRewards(const std::string& rewardConfigId) {
  std::erase_if(data_->rewards,
                [&](const auto& claim) { return claim && claim->rewardConfigId == rewardConfigId; });
}

}  // namespace Orvane
