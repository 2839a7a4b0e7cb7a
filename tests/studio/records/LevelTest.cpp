#include "studio/records/MivoNumericalLevel.h"
#include "studio/records/MivoTimerData.h"
#include "tests/support/GameTest.h"

namespace Tamsel {
namespace {

using Fixed = MivoNumericalLevelFixedIntervalConfigData;
using Listed = MivoNumericalLevelNonFixedIntervalConfigData;

struct Case {
  const char* what;
  std::shared_ptr<const MivoNumericalLevelConfigData> scale;
  int value, level;
  float progress;
  bool isEmpty, isFull;
};

TEST(LevelTest, EachValueHasItsLevel) {
  const auto rising = std::make_shared<Fixed>(10, 0, true, 1, 5);
  const auto falling = std::make_shared<Fixed>(10, 0, false, 10, 1);
  const auto list = std::make_shared<Listed>(std::vector{10, 20, 30}, 100, true, 1, 3);
  const auto fallingList = std::make_shared<Listed>(std::vector{10, 20, 30}, 100, false, 1, 3);
  const Case cases[] = {
      {"start", rising, 0, 1, 0, false, false},
      {"middle", rising, 25, 3, 0.5f, false, false},
      {"last value", rising, 49, 5, 0.9f, false, false},
      {"past the end", rising, 75, 5, 1, false, true},
      {"before the start", rising, -1, 1, 0, true, false},
      {"levels count down", falling, -31, 7, 0.1f, false, false},
      {"list", list, 129, 2, 0.95f, false, false},
      {"list, past the end", list, 160, 3, 1, false, true},
      {"list, before the start", list, 80, 1, 0, true, false},
      {"values fall", fallingList, 95, 1, 0.5f, false, false},
      {"values fall to the end", fallingList, 40, 3, 1, false, true},
      {"nothing", std::make_shared<Listed>(std::vector<int>(), 5, true, 1, 3), 7, 1, 0, false, true}};
  for (const Case& test : cases) {
    int level = 0;
    EXPECT_NEAR(test.scale->GetLevelProgress(test.value, level), test.progress, 1e-5f) << test.what;
    EXPECT_EQ(level, test.level) << test.what;
    EXPECT_EQ(test.scale->LevelIsEmpty(test.value), test.isEmpty) << test.what;
    EXPECT_EQ(test.scale->LevelIsFull(test.value), test.isFull) << test.what;
  }
  EXPECT_EQ(list->GetLevelIndexByValue(160), 3);
  EXPECT_EQ(list->GetLevelDataByIndex(3).First, 160);
  EXPECT_EQ(fallingList->GetLevelDataByIndex(3).First, 40);
}

TEST(LevelTest, AnAmountKnowsItsLevelAndKeepsIt) {
  MivoNumericalLevelData fans(5, std::make_shared<Fixed>(10, 0, true, 1, 5));
  fans.Increase(20);
  EXPECT_EQ(fans.CurrLevel, 3);
  const auto read = FromJson<MivoNumericalLevelData>(ToJson(fans));
  ASSERT_TRUE(read) << read.error;
  EXPECT_EQ(read.record->CurrLevel, 3);
  EXPECT_FLOAT_EQ(read.record->CurrLevelProgress, 0.5f);
  const auto copy = std::dynamic_pointer_cast<MivoNumericalLevelData>(fans.Clone());
  copy->Decrease(20);
  EXPECT_EQ(copy->CurrLevel, 1);
  EXPECT_EQ(fans.CurrLevel, 3);
}

class TimerTest : public GameTest {};

TEST_F(TimerTest, RunsRepeatAndOutliveTheProgram) {
  MivoTimerData timer(TimeSpan(1, 0, 0), "Your energy is back!");
  EXPECT_TRUE(timer.IsTargetReached());
  timer.StartTimer();
  DateTime::SkipClock(3500);
  EXPECT_FALSE(timer.IsTargetReached());

  const auto stored = FromJson<MivoTimerData>(ToJson(timer));
  ASSERT_TRUE(stored) << stored.error;
  MivoTimerData& read = *stored.record;
  EXPECT_EQ(read.IntervalTime(), TimeSpan(1, 0, 0));
  EXPECT_EQ(read.NotificationText(), "Your energy is back!");
  EXPECT_FALSE(read.IsTargetReached());
  DateTime::SkipClock(102);
  EXPECT_TRUE(read.IsTargetReached());
  EXPECT_TRUE(read.IsTiming());
  read.FinishTimer();
  read.StartTimer();
  EXPECT_FALSE(read.IsTargetReached());
  EXPECT_EQ(read.FinishCount(), 1);

  const DateTime end = read.TargetTime();
  read.ChangeInterval(TimeSpan(2, 0, 0), false);
  EXPECT_EQ(read.TargetTime(), end);
  read.ChangeInterval(TimeSpan(3, 0, 0), true);
  EXPECT_EQ(read.TargetTime() - end, TimeSpan(1, 0, 0));
  read.SetIntervalString("soon");
  read.SetIntervalString("1.02:03:04");
  EXPECT_EQ(read.IntervalTime(), TimeSpan(1, 2, 3, 4));
}

}  // namespace
}  // namespace Tamsel
