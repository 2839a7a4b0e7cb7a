// Which rewards the player has claimed, and which one is next.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/RewardConfigModel.h"
#include "data/ServerTime.h"
#include "data/StateModel.h"

namespace Orvane {

class RewardStateData : public Stored<RewardStateData, IStateData> {
 public:
  ListOf<RewardItemData> rewards;  // all claims, oldest first

  void Members(MemberList& list) override { list("rewards", rewards); }
  std::string GetStateName() const override { return "rewardState"; }
  std::string ToLogString() const override { return ToString(); }
  std::string ToString() const;
};

// Each reward is named by the id of its config. Results are copies.
class RewardStateModel : public StateModel<RewardStateData> {
 public:
  std::shared_ptr<RewardStateData> GetData() const { return GetState(); }

  // Claims of items that still belong to the reward, oldest first: the claims, the items, and their indexes.
  ListOf<RewardItemData> GetRewardHistory(const std::string& rewardConfigId) const;
  ListOf<RewardItemConfigData> GetRewardItemHistory(const std::string& rewardConfigId) const;
  std::vector<int> GetRewardIndexHistory(const std::string& rewardConfigId) const;
  int GetLastRewardIndex(const std::string& id) const;
  // None before the first claim.
  std::shared_ptr<RewardItemConfigData> GetLastReward(const std::string& rewardConfigId) const;
  // Whether the player was ever given anything of it.
  bool HasBeenRewarded(const std::string& rewardConfigId) const { return !GetClaims(rewardConfigId).empty(); }
  // As the server writes it; the start of 2015 before the first claim, or when its date cannot be read.
  std::string GetLastRewardedDate(const std::string& rewardConfigId) const;

  // None for a reward without items.
  std::shared_ptr<RewardItemConfigData> NextReward(const std::string& rewardConfigId) const;
  // The delay before that item, in the reward's own unit; none when there is nothing to wait for.
  std::optional<int> NextDelay(const std::string& rewardConfigId) const;
  // The same as a time; 0 when there is nothing to wait for.
  TimeSpan NextWait(const std::string& rewardConfigId) const;
  // An item that comes again begins a new round: the claims of the round before are forgotten.
  bool ClaimReward(const std::string& rewardConfigId, const std::string& rewardItemConfigId);
  // Written with the next claim.
  void ResetRewards(const std::string& rewardConfigId);

 private:
  // All of them, whether or not their items are still there.
  ListOf<RewardItemData> GetClaims(const std::string& rewardConfigId) const;
  std::int64_t ItemsToMoveOn(const std::string& rewardConfigId) const;

  Inject<RewardConfigModel> rewardConfigModel_{this};
  Inject<RewardItemConfigModel> rewardItemConfigModel_{this};
  Inject<ServerTime> serverTime_{this};
};

}  // namespace Orvane
