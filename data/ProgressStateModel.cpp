#include "data/ProgressStateModel.h"

#include "foundation/SequenceExtensions.h"

namespace Orvane {

void ProgressStateData::Members(MemberList& list) {
  list("maxLevel", maxLevel);
  list("xp", xp);
  list("topScore", topScore);
  list("rankIndex", rankIndex);
  list("progress", progress);
}

std::string ProgressStateData::ToLogString() const {
  return Format("MaxLevel: {0}, Xp: {1}, TopScore: {2}, RankIndex: {3}, Progress: {4}", maxLevel, xp,
                topScore, rankIndex, ArrayString(progress));
}

bool ProgressStateModel::ReportLevel(int level) {
  if (level <= data_->maxLevel) return false;
  data_->maxLevel = level;
  firstWinInLevelSignal_->Dispatch(level);
  return Save();
}

bool ProgressStateModel::ResetRank() {
  if (const auto rank = rankConfigModel_->GetRankForXp(0)) data_->rankIndex = rank->index;
  return Save();
}

bool ProgressStateModel::IncreaseXp(int deltaXp) {
  data_->xp = AddAmounts(data_->xp, deltaXp);
  UpdateRank();
  return Save();
}

void ProgressStateModel::UpdateRank() {
  const auto rank = rankConfigModel_->GetRankForXp(data_->xp);
  if (!rank || rank->index <= data_->rankIndex) return;
  data_->rankIndex = rank->index;
  rankUpSignal_->Dispatch(rank->index);
  Save();
}

bool ProgressStateModel::ReportScore(int score, bool notifyOnTopScore) {
  if (score <= data_->topScore) return false;
  Set(data_->topScore, score);
  if (notifyOnTopScore) topScoreSignal_->Dispatch(score);
  return true;
}

std::shared_ptr<GameElementData> ProgressStateModel::GetProgress(const std::string& key) const {
  const auto entry = GameElementListExtensions::Find(data_->progress, key);
  return entry ? entry->Clone() : nullptr;
}

int ProgressStateModel::GetProgressValue(const std::string& key) const {
  const auto entry = GameElementListExtensions::Find(data_->progress, key);
  return entry ? entry->value : 0;
}

bool ProgressStateModel::IncreaseProgress(const GameElementData& progress) {
  GameElementListExtensions::Increase(data_->progress, progress.Clone());
  return Save();
}

bool ProgressStateModel::IncreaseProgress(const std::string& key, int value) {
  return IncreaseProgress(GameElementData(GameElementType::State, key, value));
}

void ProgressStateModel::SetProgress(const std::string& key, int value, GameElementType type) {
  if (const auto entry = GameElementListExtensions::Find(data_->progress, key)) {
    entry->value = value;
  } else {
    data_->progress.push_back(std::make_shared<GameElementData>(type, key, value));
  }
  Save();
}

void ProgressStateModel::SetProgress(const GameElementData& data) {
  if (const auto entry = GameElementListExtensions::Find(data_->progress, data.key)) {
    *entry = data;
  } else {
    data_->progress.push_back(data.Clone());
  }
  Save();
}

bool ProgressStateModel::ResetProgress(const std::string& key, int value) {
  const auto entry = GameElementListExtensions::Find(data_->progress, key);
  if (!entry) return false;
  *entry = GameElementData(GameElementType::State, key, value);
  return Save();
}

bool ProgressStateModel::VerifyRestriction(const GameElementData& restriction) const {
  if (restriction.type != GameElementType::State) return false;
  const std::string& key = restriction.key;
  if (key == "maxLevel") return data_->maxLevel >= restriction.value;
  if (key == "rank") return data_->rankIndex >= restriction.value;
  if (key == "xp") return data_->xp >= restriction.value;
  if (key == "topScore") return data_->topScore >= restriction.value;
  const auto entry = GameElementListExtensions::Find(data_->progress, key);
  return entry && entry->value >= restriction.value;
}

}  // namespace Orvane
