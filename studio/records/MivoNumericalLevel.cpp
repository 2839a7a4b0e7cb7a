#include "studio/records/MivoNumericalLevel.h"

#include <algorithm>
#include <limits>

#include "engine/core/Members.h"

namespace Tamsel {
namespace {

int Clamped(std::int64_t value) {
  using Limits = std::numeric_limits<int>;
  return static_cast<int>(std::clamp<std::int64_t>(value, Limits::min(), Limits::max()));
}

// An interval of 0 holds nothing, and nobody gets past it.
std::int64_t Intervals(std::int64_t way, int interval) {
  return interval == 0 ? 0 : way / interval;
}

}  // namespace

// ---- MivoNumericalLevelConfigData

int MivoNumericalLevelConfigData::Ahead(int from, std::int64_t way) const {
  return Clamped(from + (valueIsRising_ ? way : -way));
}

MivoNumericalLevelConfigData::LevelData MivoNumericalLevelConfigData::GetLevelData(int level) const {
  const auto [low, high] = std::minmax(startLevel_, fullLevel_);
  return GetLevelDataByIndex(std::abs(std::clamp(level, low, high) - startLevel_));
}

int MivoNumericalLevelConfigData::GetLevelByValue(int val) const {
  const std::int64_t index = GetLevelIndexByValue(val);
  const auto [low, high] = std::minmax(startLevel_, fullLevel_);
  const std::int64_t level = startLevel_ + (LevelIsAscending() ? index : -index);
  return static_cast<int>(std::clamp<std::int64_t>(level, low, high));
}

float MivoNumericalLevelConfigData::GetLevelProgress(int val, int& level) const {
  level = GetLevelByValue(val);
  const LevelData data = GetLevelData(level);
  if (data.Second == 0) return 0;
  return std::clamp(static_cast<float>(Way(data.First, val)) / static_cast<float>(data.Second), 0.0f, 1.0f);
}

bool MivoNumericalLevelConfigData::LevelIsFull(int val) const {
  const LevelData last = GetLevelData(fullLevel_);
  return Way(last.First, val) >= last.Second;
}

bool MivoNumericalLevelConfigData::LevelIsEmpty(int val) const {
  return Way(GetLevelData(startLevel_).First, val) < 0;
}

// ---- MivoNumericalLevelFixedIntervalConfigData

MivoNumericalLevelConfigData::LevelData MivoNumericalLevelFixedIntervalConfigData::GetLevelDataByIndex(
    int levelIndex) const {
  return {Ahead(startValue_, std::int64_t{levelIndex} * interval_), interval_};
}

int MivoNumericalLevelFixedIntervalConfigData::GetLevelIndexByValue(int val) const {
  return Clamped(Intervals(Way(startValue_, val), interval_));
}

// ---- MivoNumericalLevelNonFixedIntervalConfigData

MivoNumericalLevelNonFixedIntervalConfigData::MivoNumericalLevelNonFixedIntervalConfigData(
    std::vector<int> intervals, int startValue, bool valueRising, int startLevel, int fullLevel)
    : MivoNumericalLevelConfigData(startValue, valueRising, startLevel, fullLevel),
      levelIntervals_(std::move(intervals)) {
  int start = startValue;
  for (const int interval : levelIntervals_) {
    levelStartValues_.push_back(start);
    start = Ahead(start, interval);
  }
}

MivoNumericalLevelConfigData::LevelData MivoNumericalLevelNonFixedIntervalConfigData::GetLevelDataByIndex(
    int levelIndex) const {
  if (levelIntervals_.empty()) return {0, 0};
  const int count = static_cast<int>(levelIntervals_.size());
  const int first = levelIntervals_.front(), last = levelIntervals_.back();
  if (levelIndex < 0) return {Ahead(startValue_, std::int64_t{levelIndex} * first), first};
  if (levelIndex >= count) return {Ahead(End(), (std::int64_t{levelIndex} - count) * last), last};
  const auto place = static_cast<std::size_t>(levelIndex);
  return {levelStartValues_[place], levelIntervals_[place]};
}

int MivoNumericalLevelNonFixedIntervalConfigData::GetLevelIndexByValue(int val) const {
  if (levelIntervals_.empty()) return 0;
  const std::int64_t way = Way(startValue_, val);
  const int first = levelIntervals_.front();
  if (way < 0) return Clamped(Intervals(way + 1 - first, first));
  for (std::size_t i = 0; i < levelIntervals_.size(); ++i) {
    if (Way(levelStartValues_[i], val) < levelIntervals_[i]) return static_cast<int>(i);
  }
  return Clamped(static_cast<std::int64_t>(levelIntervals_.size()) +
                 Intervals(Way(End(), val), levelIntervals_.back()));
}

// ---- MivoNumericalLevelData

void MivoNumericalLevelData::Members(MemberList& list) {
  MivoNumericalData::Members(list);
  list("CurrLevel", CurrLevel);
  list("CurrLevelProgress", CurrLevelProgress);
}

void MivoNumericalLevelData::CloneContent(const MivoNumericalData& source) {
  MivoNumericalData::CloneContent(source);
  const auto* levels = dynamic_cast<const MivoNumericalLevelData*>(&source);
  if (!levels) return UpdateLevel();
  levelConfigData_ = levels->levelConfigData_;
  CurrLevel = levels->CurrLevel;
  CurrLevelProgress = levels->CurrLevelProgress;
}

}  // namespace Tamsel
