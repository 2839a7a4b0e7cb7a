#include "data/RewardConfigModel.h"

#include <algorithm>

namespace Orvane {

void RewardConfigData::Members(MemberList& list) {
  list("id", id);
  list("rewardType", rewardType);
  list("delayType", delayType);
  list("delays", delays);
  list("socialFactor", socialFactor);
  list("rvFactor", rvFactor);
  list("doubleFactor", doubleFactor);
  list("permanentSocialFactor", permanentSocialFactor);
  list("restrictions", restrictions);
}

std::string RewardConfigData::ToString() const {
  return Format(
      "[RewardConfigData: id={0}, rewardType={1}, delayType={2}, delays={3}, socialFactor={4}, rvFactor={5}, "
      "doubleFactor={6}, permanentSocialFactor={7}, restrictions={8}]",
      id, EnumName(rewardType), EnumName(delayType), ArrayString(delays), socialFactor, rvFactor,
      doubleFactor, permanentSocialFactor, ArrayString(restrictions));
}

void RewardItemConfigData::Members(MemberList& list) {
  list("id", id);
  list("weight", weight);
  list("rangeMultiplayer", rangeMultiplayer);
  list("rewards", rewards);
  list("restrictions", restrictions);
  list("allowSocialFactor", allowSocialFactor);
  list("allowRVFactor", allowRVFactor);
  list("rewardConfigId", rewardConfigId);
  list("index", index);
}

void RewardItemData::Members(MemberList& list) {
  list("rewardItemConfigId", rewardItemConfigId);
  list("rewardConfigId", rewardConfigId);
  list("rewardDate", rewardDate);
}

std::string RewardItemData::ToString() const {
  return ToJson(*this);
}

std::shared_ptr<RewardConfigData> RewardConfigModel::GetById(const std::string& id) const {
  const auto reward = Find(id);
  return reward ? reward->Clone() : nullptr;
}

std::shared_ptr<RewardItemConfigData> RewardItemConfigModel::GetItemById(
    const std::string& rewardItemConfigId) const {
  const auto item = Find(rewardItemConfigId);
  return item ? item->Clone() : nullptr;
}

ListOf<RewardItemConfigData> RewardItemConfigModel::GetRewards(const std::string& rewardConfigId) const {
  return Clone(AllWhere(SortedBy(&RewardItemConfigData::index), [&](const RewardItemConfigData& item) {
    return item.rewardConfigId == rewardConfigId;
  }));
}

int RewardItemConfigModel::GetRewardsLength(const std::string& rewardConfigId) const {
  return static_cast<int>(
      std::ranges::count(configs_, rewardConfigId, &RewardItemConfigData::rewardConfigId));
}

}  // namespace Orvane
