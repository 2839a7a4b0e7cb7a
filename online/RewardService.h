#pragma once

#include <string>
#include <vector>

#include "data/GameElementData.h"
#include "engine/injection/Inject.h"

namespace Orvane {

// What a random pick gave; empty when the player may not have anything now.
struct RewardData {
  ListOf<GameElementData> rewards;
  std::string rewardItemId;
};

// Gives the player what the reward configs promise.
class RewardService : public Injectable {
 public:
  // One of these items of the reward, by their weights. It is credited and noted in the reward state.
  virtual RewardData CollectRandomReward(const std::string& rewardConfigId,
                                         const std::vector<std::string>& subset, bool checkIfEligible) = 0;
};

// Gives nothing.
class NullRewardService : public RewardService {
 public:
  RewardData CollectRandomReward(const std::string&, const std::vector<std::string>&, bool) override {
    return {};
  }
};

}  // namespace Orvane
