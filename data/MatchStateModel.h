// One match: a level that is played from its start to its end.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "data/LevelStateModel.h"
#include "data/ProgressStateModel.h"
#include "data/SocialStateModel.h"
#include "data/StateModel.h"
#include "engine/core/Random.h"
#include "kernel/ISyncService.h"
#include "kernel/ITovoAnalyticsProvider.h"

namespace Orvane {

enum class PlayerType { Local, Remote };
BOOST_DESCRIBE_ENUM(PlayerType, Local, Remote)

class LevelMatchData {
 public:
  std::optional<std::string> levelConfigId;  // none for a match without a level
  int seed = 0;                              // of the match's random numbers

  void Members(MemberList& list);
  std::shared_ptr<LevelMatchData> Clone() const { return std::make_shared<LevelMatchData>(*this); }
  std::string ToString() const;
};

class PlayerMatchData {
 public:
  std::shared_ptr<SocialStateData> playerProfile;
  PlayerType playerType = PlayerType::Local;
  ListOf<GameElementData> currenciesEarned;
  int xpGained = 0;
  int score = 0;
  ListOf<GameElementData> progress;
  ListOf<ItemData> itemsInUse;  // at the start of the match
  MatchStatus matchStatus = MatchStatus::Lost;
  ListOf<GameElementData> properties;
  int index = 0;
  std::vector<std::string> actions;  // always empty

  void Members(MemberList& list);
  std::shared_ptr<PlayerMatchData> Clone() const { return Copy(*this); }
};

class MatchStateData : public Stored<MatchStateData, IStateData> {
 public:
  ListOf<PlayerMatchData> playersMatchData;
  std::shared_ptr<LevelMatchData> levelMatchData;  // none until the first match

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "matchState"; }
  std::string ToLogString() const override { return ToJson(*this); }
};

// Only the end of a match is saved: one that was cut short leaves the match before it.
class MatchStateModel : public StateModel<MatchStateData> {
 public:
  // Whether the end of a match asks for an upload.
  bool SyncDataOnMatchEnd() const { return syncDataOnMatchEnd_; }
  void SetSyncDataOnMatchEnd(bool sync) { syncDataOnMatchEnd_ = sync; }

  // The entry of this device's player, itself. A match without players gets one; none in a match of others.
  std::shared_ptr<PlayerMatchData> Player();
  Orvane::MatchStatus MatchStatus();

  // The counter that decides whether a result is better than the level's stored one. Without it the score
  // does.
  virtual void SetLeadingProgressType(const KeyName& progressType) { leadingProgressType_ = progressType; }

  // Without a seed, each match has other random numbers.
  virtual void StartMatch() { StartMatchWithSeed(kAnySeed); }
  virtual void StartMatchInLevel(int levelConfigId) { StartMatchInLevel(std::to_string(levelConfigId)); }
  virtual void StartMatchInLevel(const std::string& levelConfigId) {
    StartMatchInLevelWithSeed(kAnySeed, levelConfigId);
  }
  virtual void StartMatchWithSeed(int seed) { StartMatchInLevelWithSeed(seed, kNoLevel); }
  // Writes the result to the player's progress and to the level's record, if it is a better one.
  virtual void EndMatch(Orvane::MatchStatus matchStatus);

  // A copy; a new one of 0 when there is none.
  std::shared_ptr<GameElementData> GetProgress(const KeyName& key);
  // False when only a higher value was wanted.
  bool SetProgress(const KeyName& key, int value, bool setOnlyIfHigher);
  bool IncreaseProgress(const KeyName& key, int value);

  std::optional<std::string> GetLevel() const;
  // A copy.
  std::shared_ptr<LevelMatchData> GetLevelData() const;

  // Copies.
  std::shared_ptr<PlayerMatchData> GetPlayer(const std::string& profileId) const;
  ListOf<PlayerMatchData> GetPlayers() const { return Clone(data_->playersMatchData); }
  // Replaces the entry that has the very same profile object. False when there is none.
  bool SetPlayer(const std::shared_ptr<PlayerMatchData>& player);

  bool IncreaseScore(int score);
  bool SetScore(int score);
  // Of this device's player when no id is given.
  int GetScore(const std::string& profileId);
  bool IncreaseXp(int deltaXp);
  // The player has it at once, whatever becomes of the match.
  bool IncreaseCurrencyEarned(const KeyName& key, int value);

  int MatchSeed() const { return data_->levelMatchData ? data_->levelMatchData->seed : 0; }
  bool SetMatchSeed(int seed);
  // From 0 up to but without 1, and from min up to but without max.
  float GetRandValue() { return static_cast<float>(random_.Next()); }
  int GetRandValue(int min, int max);
  float GetRandValue(float min, float max);

 protected:
  static constexpr int kAnySeed = -1;
  static constexpr char kNoLevel[] = "-1";

  virtual void StartMatchInLevelWithSeed(int seed, const std::string& levelConfigId);

 private:
  void StoreLevelResult(const PlayerMatchData& player);
  bool IsBetter(const PlayerMatchData& player, const LevelStateData& stored);

  Inject<MatchStartSignal> matchStartSignal_{this};
  Inject<MatchEndSignal> matchEndSignal_{this};
  Inject<MatchScoreUpdatedSignal> matchScoreUpdateSignal_{this};
  Inject<ProgressStateModel> progressStateModel_{this};
  Inject<LevelStateModel> levelStateModel_{this};
  Inject<CurrencyStateModel> currencyStateModel_{this};
  Inject<InventoryStateModel> inventoryStateModel_{this};
  Inject<SocialStateModel> socialStateModel_{this};
  Inject<ITovoAnalyticsProvider> analyticsService_{this};
  Inject<ISyncService> syncService_{this};

  Random::Generator random_{0};
  std::optional<KeyName> leadingProgressType_;
  bool syncDataOnMatchEnd_ = true;
};

}  // namespace Orvane
