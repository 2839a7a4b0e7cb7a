// Gives the player what the reward configs promise: gifts that come back after a while, chains of them day by
// day, prizes by chance.
//
// A reward is named by the id of its config. One without a config has no delays and no items.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "data/RewardConfigModel.h"
#include "engine/injection/Inject.h"

namespace Orvane {

class IGameDB;
class RestrictionVerifier;
class RewardStateModel;
class ServerTime;
struct CollectGameElementsSignal;

// What a random pick gave; empty when the player may not have anything now.
struct RewardData {
  ListOf<GameElementData> rewards;
  std::string rewardItemId;
};

// Whatever is collected is credited, and noted in the reward state.
class RewardService : public Injectable {
 public:
  // Whether the player may have the next item now. A signal tells which restrictions are not met.
  bool EligbleForReward(const std::string& rewardConfigId);
  bool VerifyDelayPassed(const std::string& rewardConfigId) const;
  bool VerifyRestrictions(const std::string& rewardConfigId);

  // The next item; empty when it is too early. A chain whose day was missed begins anew.
  ListOf<GameElementData> CollectReward(const std::string& rewardConfigId);
  bool TimeForConsecutiveRewardPassed(const std::string& rewardConfigId) const;
  void UpdateConsecutiveStatus(const std::string& rewardConfigId);
  // Credits an item, whatever the delays, without noting it.
  ListOf<GameElementData> ClaimItemConfigId(const std::string& rewardItemConfigId);

  // One of these items of the reward, by their weights.
  virtual RewardData CollectRandomReward(const std::string& rewardConfigId,
                                         const std::vector<std::string>& subset, bool checkIfEligible);
  // One of all its items.
  ListOf<GameElementData> CollectRandomReward(const std::string& rewardConfigId);
  ListOf<GameElementData> CollectImmediateRandomReward(const std::string& rewardConfigId);
  // One of so many of its items, which are drawn first.
  RewardData CollectRandomReward(const std::string& rewardConfigId, int subsetSize);
  static float WeightNormalizingFactor(const ListOf<RewardItemConfigData>& items);

  ListOf<RewardItemConfigData> RewardsList(const std::string& rewardConfigId) const;
  void ResetState(const std::string& rewardConfigId);

  // For all rewards, until the program ends.
  void ActivateSocialFactor(const std::string& rewardConfigId);
  // For the next item of this reward.
  void ActivateRVFactor(const std::string& rewardConfigId);

 private:
  ListOf<GameElementData> Claim(const std::string& rewardConfigId, const std::string& rewardItemConfigId);
  std::vector<std::string> ItemIds(const std::string& rewardConfigId) const;
  int Multiplied(int value, const RewardConfigData& config, const RewardItemConfigData& item,
                 bool isAfterVideo) const;

  Inject<IGameDB> gameDB_{this};
  Inject<RewardStateModel> rewardStateModel_{this};
  Inject<RewardConfigModel> rewardConfigModel_{this};
  Inject<RewardItemConfigModel> rewardItemConfigModel_{this};
  Inject<RestrictionVerifier> restrictionVerifier_{this};
  Inject<ServerTime> serverTime_{this};
  Inject<CollectGameElementsSignal> collectGameElementsSignal_{this};

  std::set<std::string> rvFactors_;  // a video was watched for the next item of these
  bool socialFactor_ = false;
};

}  // namespace Orvane
