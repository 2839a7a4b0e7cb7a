// Rewards that the player collects over time, and the items that each consists of.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <vector>

#include "data/ConfigModel.h"
#include "data/GameElementData.h"

namespace Orvane {

// How the items of a reward follow each other. An advent reward moves on with the days that pass, the others
// by one item for each claim. A mystery box is opened at once.
enum class RewardType { Advent, Consecutive, NonConsecutive, Random, MysteryBox };
BOOST_DESCRIBE_ENUM(RewardType, Advent, Consecutive, NonConsecutive, Random, MysteryBox)

enum class DelayType { Hours, Days, Minutes, None };
BOOST_DESCRIBE_ENUM(DelayType, Hours, Days, Minutes, None)

class RewardConfigData : public Stored<RewardConfigData, IConfigData> {
 public:
  std::string id;
  RewardType rewardType = RewardType::Advent;
  DelayType delayType = DelayType::Hours;
  // The waiting time before an item is the one at its index, counted round and round. None means no waiting.
  std::vector<int> delays;
  // These multiply the values of items that allow it.
  float socialFactor = 0;
  float rvFactor = 0;         // after a rewarded video
  bool doubleFactor = false;  // both at once
  bool permanentSocialFactor = false;
  ListOf<GameElementData> restrictions;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "reward_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override { return ToString(); }
  std::string ToString() const;
};

class RewardItemConfigData : public Stored<RewardItemConfigData, IConfigData> {
 public:
  std::string id;
  float weight = 0;            // its chance among the items of the reward
  float rangeMultiplayer = 1;  // the highest random factor for its values
  ListOf<GameElementData> rewards;
  ListOf<GameElementData> restrictions;
  bool allowSocialFactor = false;
  bool allowRVFactor = false;
  std::string rewardConfigId;
  int index = 0;  // its place in the reward

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "reward_item_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override { return FullClassName(*this); }
};

// One claim in the player's history.
struct RewardItemData {
  std::string rewardItemConfigId;
  std::string rewardConfigId;
  std::string rewardDate;  // as the server writes it

  void Members(MemberList& list);
  std::shared_ptr<RewardItemData> Clone() const { return std::make_shared<RewardItemData>(*this); }
  std::string ToString() const;
};

// What was in a mystery box.
class MysteryBoxData {
 public:
  MysteryBoxData() = default;
  MysteryBoxData(const ListOf<GameElementData>& rewards, const std::string& rewardItemId)
      : rewards(rewards), rewardItemId(rewardItemId) {}

  ListOf<GameElementData> rewards;
  std::string rewardItemId;
};

// All results are copies. An id without a row gives none or the default of the type.
class RewardConfigModel : public ConfigModel<RewardConfigData> {
 public:
  std::shared_ptr<RewardConfigData> GetById(const std::string& id) const;
  RewardType GetRewardType(const std::string& id) const { return ValueOf(id, &RewardConfigData::rewardType); }
  ListOf<GameElementData> GetRestrictions(const std::string& id) const {
    return Clone(ValueOf(id, &RewardConfigData::restrictions));
  }
  std::vector<int> GetDelays(const std::string& id) const { return ValueOf(id, &RewardConfigData::delays); }
  DelayType GetDelayType(const std::string& id) const { return ValueOf(id, &RewardConfigData::delayType); }
};

class RewardItemConfigModel : public ConfigModel<RewardItemConfigData> {
 public:
  std::shared_ptr<RewardItemConfigData> GetItemById(const std::string& rewardItemConfigId) const;
  // What the item grants.
  ListOf<GameElementData> GetRewardsForItem(const std::string& rewardItemConfigId) const {
    return Clone(ValueOf(rewardItemConfigId, &RewardItemConfigData::rewards));
  }
  // The items of a reward, by their index.
  ListOf<RewardItemConfigData> GetRewards(const std::string& rewardConfigId) const;
  int GetRewardsLength(const std::string& rewardConfigId) const;
};

}  // namespace Orvane
