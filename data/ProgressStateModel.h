// How far the player has come.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "data/GameElementData.h"
#include "data/RankConfigModel.h"
#include "data/StateModel.h"

namespace Orvane {

// The names of the built-in values. Any other name is that of a counter.
enum class ProgressType { maxLevel, rank, xp, topScore };
BOOST_DESCRIBE_ENUM(ProgressType, maxLevel, rank, xp, topScore)

// Friends have such a record too.
class ProgressStateData : public Stored<ProgressStateData, IStateData> {
 public:
  int maxLevel = 0;  // the highest level won
  int xp = 0;
  int topScore = 0;
  int rankIndex = 0;
  ListOf<GameElementData> progress;  // counters

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "progressState"; }
  std::string ToLogString() const override;
};

// The new rank's index, the new top score.
struct RankUpSignal : Signal<int> {};
struct TopScoreSignal : Signal<int> {};

// What changes a value saves at once. Unless it says otherwise, it answers whether that worked.
class ProgressStateModel : public StateModel<ProgressStateData> {
 public:
  int GetMaxLevel() const { return data_->maxLevel; }
  // False unless the level is a new highest one.
  bool ReportLevel(int level);
  bool ResetMaxLevel() { return Set(data_->maxLevel, 0); }

  int GetRank() const { return data_->rankIndex; }
  bool ResetRank();

  int GetXp() const { return data_->xp; }
  // The rank may rise with it, but never falls.
  bool IncreaseXp(int deltaXp);
  bool ResetXp() { return Set(data_->xp, 0); }

  int GetTopScore() const { return data_->topScore; }
  // Whether the score is a new top score.
  bool ReportScore(int score, bool notifyOnTopScore);
  bool ResetTopScore() { return Set(data_->topScore, 0); }

  // A copy, or none.
  std::shared_ptr<GameElementData> GetProgress(const std::string& key) const;
  int GetProgressValue(const std::string& key) const;
  bool IncreaseProgress(const GameElementData& progress);
  bool IncreaseProgress(const std::string& key, int value);
  // An entry that is there keeps its type.
  void SetProgress(const std::string& key, int value, GameElementType type);
  // An entry that is there takes the type, too.
  void SetProgress(const GameElementData& data);
  // False when there is no such entry.
  bool ResetProgress(const std::string& key, int value);

  // Only restrictions on states can hold here.
  bool VerifyRestriction(const GameElementData& restriction) const;

 private:
  void PerformAfterSync() override { socialProgressUpdatedSignal_->Dispatch(); }
  void UpdateRank();

  Inject<RankConfigModel> rankConfigModel_{this};
  Inject<RankUpSignal> rankUpSignal_{this};
  Inject<TopScoreSignal> topScoreSignal_{this};
  Inject<FirstWinInLevelSignal> firstWinInLevelSignal_{this};
  Inject<SocialProgressUpdatedSignal> socialProgressUpdatedSignal_{this};
};

}  // namespace Orvane
