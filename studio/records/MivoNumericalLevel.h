// Levels over an amount, such as experience: each covers an interval of values. Levels may count up or down,
// and so may the values from level to level.
#pragma once

#include <cstdint>
#include <vector>

#include "foundation/Containers.h"
#include "studio/records/MivoNumericalData.h"

namespace Tamsel {

class MivoNumericalLevelConfigData {
 public:
  // Where a level starts, and how wide it is.
  using LevelData = Pair<int, int>;

  virtual ~MivoNumericalLevelConfigData() = default;

  bool LevelIsAscending() const { return startLevel_ < fullLevel_; }
  // Levels outside the scale count as its nearest one, here and below.
  LevelData GetLevelData(int level) const;
  int GetLevelByValue(int val) const;
  // How far through its level the value is, from 0 to 1.
  float GetLevelProgress(int val, int& level) const;
  // Past the last level; before the first.
  bool LevelIsFull(int val) const;
  bool LevelIsEmpty(int val) const;

  // The index counts from the first level. Beyond the scale it goes on in steps of the level at that end.
  virtual LevelData GetLevelDataByIndex(int levelIndex) const = 0;
  virtual int GetLevelIndexByValue(int val) const = 0;

 protected:
  MivoNumericalLevelConfigData(int startValue, bool valueRising, int startLevel, int fullLevel)
      : startValue_(startValue),
        valueIsRising_(valueRising),
        startLevel_(startLevel),
        fullLevel_(fullLevel) {}

  // The way from one value to another in the direction in which values go, and its reverse.
  std::int64_t Way(int from, int to) const { return (std::int64_t{to} - from) * (valueIsRising_ ? 1 : -1); }
  int Ahead(int from, std::int64_t way) const;

  int startValue_;
  bool valueIsRising_;
  int startLevel_, fullLevel_;
};

// All levels are equally wide.
class MivoNumericalLevelFixedIntervalConfigData : public MivoNumericalLevelConfigData {
 public:
  MivoNumericalLevelFixedIntervalConfigData(int interval, int startValue, bool valueRising, int startLevel,
                                            int fullLevel)
      : MivoNumericalLevelConfigData(startValue, valueRising, startLevel, fullLevel), interval_(interval) {}

  LevelData GetLevelDataByIndex(int levelIndex) const override;
  int GetLevelIndexByValue(int val) const override;

 private:
  int interval_;
};

// Each level has its own width.
class MivoNumericalLevelNonFixedIntervalConfigData : public MivoNumericalLevelConfigData {
 public:
  MivoNumericalLevelNonFixedIntervalConfigData(std::vector<int> intervals, int startValue, bool valueRising,
                                               int startLevel, int fullLevel);

  const std::vector<int>& LevelIntervals() const { return levelIntervals_; }
  const std::vector<int>& LevelStartValues() const { return levelStartValues_; }

  LevelData GetLevelDataByIndex(int levelIndex) const override;
  int GetLevelIndexByValue(int val) const override;

 private:
  int End() const { return Ahead(levelStartValues_.back(), levelIntervals_.back()); }

  std::vector<int> levelIntervals_, levelStartValues_;
};

// An amount that knows its level. The scale is not stored: who reads the amount back sets it again.
class MivoNumericalLevelData : public MivoNumericalData {
 public:
  using LevelConfig = std::shared_ptr<const MivoNumericalLevelConfigData>;

  MivoNumericalLevelData() = default;
  explicit MivoNumericalLevelData(int amount) : MivoNumericalData(amount) {}
  MivoNumericalLevelData(int amount, LevelConfig levelConfig) : MivoNumericalData(amount) {
    SetLevelConfigData(std::move(levelConfig));
  }

  const LevelConfig& LevelConfigData() const { return levelConfigData_; }
  void SetLevelConfigData(LevelConfig levelConfig) {
    levelConfigData_ = std::move(levelConfig);
    UpdateLevel();
  }
  int CurrLevel = 0;
  float CurrLevelProgress = 0;

  void UpdateLevel() {
    if (levelConfigData_) CurrLevelProgress = levelConfigData_->GetLevelProgress(Value, CurrLevel);
  }

  void Init(int amount, int min, int max) override {
    MivoNumericalData::Init(amount, min, max);
    UpdateLevel();
  }
  std::shared_ptr<MivoNumericalData> Create() const override {
    return std::make_shared<MivoNumericalLevelData>();
  }
  void CloneContent(const MivoNumericalData& source) override;
  void Members(MemberList& list) override;

 protected:
  void OnIncreased(int /*amount*/) override { UpdateLevel(); }
  void OnDecreased(int /*amount*/) override { UpdateLevel(); }

 private:
  LevelConfig levelConfigData_;
};

}  // namespace Tamsel
