#include "online/RewardService.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/IGameDB.h"
#include "data/RewardStateModel.h"
#include "data/ServerTime.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "foundation/SequenceExtensions.h"
#include "online/RestrictionVerifier.h"
#include "online/RewardSignals.h"

namespace Orvane {
namespace {

// A half goes to the even number. A factor that the config leaves out takes nothing away.
int Times(int value, float factor) {
  if (factor <= 0) return value;
  using Limits = std::numeric_limits<int>;
  const double product = std::nearbyint(static_cast<double>(value) * factor);
  return static_cast<int>(std::clamp<double>(product, Limits::min(), Limits::max()));
}

}  // namespace

// ---- Whether it is time

bool RewardService::EligbleForReward(const std::string& rewardConfigId) {
  return VerifyDelayPassed(rewardConfigId) && VerifyRestrictions(rewardConfigId);
}

bool RewardService::VerifyDelayPassed(const std::string& rewardConfigId) const {
  // The game's clock may still stand at its very beginning, before any date.
  if (!rewardStateModel_->HasBeenRewarded(rewardConfigId)) return true;
  const TimeSpan wait = rewardStateModel_->NextWait(rewardConfigId);
  const DateTime last = serverTime_->ToLocal(rewardStateModel_->GetLastRewardedDate(rewardConfigId));
  const TimeSpan passed = serverTime_->GetLocalTime() - last;
  // A clock that was far ahead when the last one was claimed must not hold back the next for a year.
  return passed >= wait || -passed >= wait;
}

bool RewardService::VerifyRestrictions(const std::string& rewardConfigId) {
  return restrictionVerifier_->VerifyRestrictions(rewardConfigModel_->GetRestrictions(rewardConfigId));
}

bool RewardService::TimeForConsecutiveRewardPassed(const std::string& rewardConfigId) const {
  const auto config = rewardConfigModel_->GetById(rewardConfigId);
  const auto delay = rewardStateModel_->NextDelay(rewardConfigId);
  if (!config || config->rewardType != RewardType::Consecutive || !delay) return false;
  const DateTime last = serverTime_->ToLocal(rewardStateModel_->GetLastRewardedDate(rewardConfigId));
  const DateTime today = serverTime_->GetDateStart(serverTime_->GetLocalTime());
  return today - serverTime_->GetDateStart(last) > TimeSpan::FromDays(*delay);
}

// ---- The next item

void RewardService::UpdateConsecutiveStatus(const std::string& rewardConfigId) {
  if (TimeForConsecutiveRewardPassed(rewardConfigId)) ResetState(rewardConfigId);
}

void RewardService::ResetState(const std::string& rewardConfigId) {
  rewardStateModel_->ResetRewards(rewardConfigId);
}

ListOf<GameElementData> RewardService::CollectReward(const std::string& rewardConfigId) {
  if (!EligbleForReward(rewardConfigId)) return {};
  UpdateConsecutiveStatus(rewardConfigId);
  const auto next = rewardStateModel_->NextReward(rewardConfigId);
  return next ? Claim(rewardConfigId, next->id) : ListOf<GameElementData>();
}

// What is given and the note of it are stored together: nobody gets it twice.
ListOf<GameElementData> RewardService::Claim(const std::string& rewardConfigId,
                                             const std::string& rewardItemConfigId) {
  ListOf<GameElementData> rewards;
  gameDB_->Batch([&] {
    rewards = ClaimItemConfigId(rewardItemConfigId);
    rewardStateModel_->ClaimReward(rewardConfigId, rewardItemConfigId);
  });
  return rewards;
}

ListOf<GameElementData> RewardService::ClaimItemConfigId(const std::string& rewardItemConfigId) {
  const auto item = rewardItemConfigModel_->GetItemById(rewardItemConfigId);
  if (!item) return {};
  const auto found = rewardConfigModel_->GetById(item->rewardConfigId);
  const RewardConfigData config = found ? *found : RewardConfigData();
  const bool isAfterVideo = rvFactors_.erase(item->rewardConfigId) > 0 && item->allowRVFactor;
  const auto rewards = AllWhere(item->rewards, [](const GameElementData&) { return true; });
  for (const auto& reward : rewards) reward->value = Multiplied(reward->value, config, *item, isAfterVideo);
  collectGameElementsSignal_->Dispatch(rewards);
  return rewards;
}

int RewardService::Multiplied(int value, const RewardConfigData& config, const RewardItemConfigData& item,
                              bool isAfterVideo) const {
  if (isAfterVideo) value = Times(value, config.rvFactor);
  if (item.allowSocialFactor && socialFactor_ && (!isAfterVideo || config.doubleFactor))
    value = Times(value, config.socialFactor);
  if (item.rangeMultiplayer > 1) {
    const float factor = Random::Float(1, item.rangeMultiplayer);
    Log::Info(Format("RewardService - Applying random range multiplier : {0}", factor));
    value = Times(value, factor);
  }
  return value;
}

void RewardService::ActivateSocialFactor(const std::string& /*rewardConfigId*/) {
  socialFactor_ = true;
}

void RewardService::ActivateRVFactor(const std::string& rewardConfigId) {
  rvFactors_.insert(rewardConfigId);
}

// ---- By chance

RewardData RewardService::CollectRandomReward(const std::string& rewardConfigId,
                                              const std::vector<std::string>& subset, bool checkIfEligible) {
  if (checkIfEligible && !EligbleForReward(rewardConfigId)) return {};
  ListOf<RewardItemConfigData> candidates;
  for (const auto& item : RewardsList(rewardConfigId))
    candidates.insert(candidates.end(), static_cast<std::size_t>(std::ranges::count(subset, item->id)), item);
  if (candidates.empty()) return {};
  const float factor = WeightNormalizingFactor(candidates);
  const float draw = Random::Float(0, 1);
  float sum = 0;
  const auto picked = std::ranges::find_if(
      candidates, [&](const auto& item) { return draw <= (sum += factor * item->weight); });
  // The shares may add up to a little less than 1.
  const std::string id = (picked == candidates.end() ? candidates.back() : *picked)->id;
  return {Claim(rewardConfigId, id), id};
}

ListOf<GameElementData> RewardService::CollectRandomReward(const std::string& rewardConfigId) {
  return CollectRandomReward(rewardConfigId, ItemIds(rewardConfigId), true).rewards;
}

ListOf<GameElementData> RewardService::CollectImmediateRandomReward(const std::string& rewardConfigId) {
  return CollectRandomReward(rewardConfigId, ItemIds(rewardConfigId), false).rewards;
}

RewardData RewardService::CollectRandomReward(const std::string& rewardConfigId, int subsetSize) {
  auto subset = Shuffle(ItemIds(rewardConfigId));
  subset.resize(std::min(subset.size(), static_cast<std::size_t>(std::max(subsetSize, 0))));
  return CollectRandomReward(rewardConfigId, subset, true);
}

float RewardService::WeightNormalizingFactor(const ListOf<RewardItemConfigData>& items) {
  return 1 / Aggregate(items, 0.0f, [](float sum, const auto& item) { return sum + item->weight; });
}

ListOf<RewardItemConfigData> RewardService::RewardsList(const std::string& rewardConfigId) const {
  return rewardItemConfigModel_->GetRewards(rewardConfigId);
}

std::vector<std::string> RewardService::ItemIds(const std::string& rewardConfigId) const {
  return Select(RewardsList(rewardConfigId), [](const auto& item) { return item->id; });
}

}  // namespace Orvane
