// Countdowns and stopwatches.
#include "data/RewardStateModel.h"
#include "online/TickerService.h"
#include "tests/startup/ContextsTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

class TickerTest : public ContextsTest {
 protected:
  TickerTest() { Start(); }
  TickerService& Tickers() { return Get<TickerService>(); }
  std::vector<std::string> Texts(const std::string& id, int seconds) {
    std::vector<std::string> texts;
    for (int i = 0; i < seconds; ++i) {
      texts.push_back(Tickers().TimerCounter(id));
      RunFor(1);
    }
    return texts;
  }
};

TEST_F(TickerTest, CountsDownOnce) {
  const auto ends = Listen<TimerLoopCompleteSignal, std::string>();
  Tickers().StartTimer(3, "dance", false);
  EXPECT_TRUE(Tickers().IsTimerRunning("any"));
  EXPECT_THAT(Texts("dance", 5), ElementsAre("0:03", "0:02", "0:01", "0:00", "00:00"));
  EXPECT_THAT(*ends, ElementsAre("dance"));
  EXPECT_FALSE(Tickers().IsTimerRunning("any"));
}

TEST_F(TickerTest, BeginsAgainWhenItLoops) {
  const auto ends = Listen<TimerLoopCompleteSignal, std::string>();
  Tickers().StartTimer(2, "dance", true);
  EXPECT_THAT(Texts("dance", 5), ElementsAre("0:02", "0:01", "0:02", "0:01", "0:02"));
  Tickers().StopTimer("dance");
  RunFor(5);
  EXPECT_THAT(*ends, ElementsAre("dance", "dance"));
}

// Whoever hears of the end may start the same countdown anew.
TEST_F(TickerTest, OneThatStartsAnewStays) {
  int starts = 0;
  Get<TimerLoopCompleteSignal>().AddListener([&](const std::string& id) {
    if (++starts == 1) Tickers().StartTimer(10, id, false);
  });
  Tickers().StartTimer(1, "dance", false);
  RunFor(4.5);
  EXPECT_EQ(Tickers().TimerCounter("dance"), "0:07");
  Tickers().StopTimer("dance");
  Tickers().StartTimer(90, "dance", false);
  RunFor(2.5);
  EXPECT_EQ(Tickers().TimerCounter("dance"), "1:28");
  EXPECT_EQ(Tickers().TimerCounterInSeconds("dance"), "88");
}

TEST_F(TickerTest, LongOnesAreShownInDays) {
  for (const auto& [from, text] :
       {std::pair(119.5f, "2:00"), std::pair(5400.0f, "90:00"), std::pair(90000.0f, "1D left"),
        std::pair(200000.0f, "2D left"), std::pair(250e9f, "2893518D left")}) {
    Tickers().StartTimer(from, "event", false);
    EXPECT_EQ(Tickers().TimeInDays("event"), text);
  }
  EXPECT_EQ(Tickers().TimeInDays(TickerService::RewardTimerID), " ");
}

TEST_F(TickerTest, AFarOffEndComesNearerToo) {
  Tickers().StartTimer(20'000'000, "event", false);
  const std::string first = Tickers().TimerCounterInSeconds("event");
  RunFor(10);
  EXPECT_EQ(first, "20000000");
  EXPECT_EQ(Tickers().TimerCounterInSeconds("event"), "19999990");
}

TEST_F(TickerTest, KnowsWhenTheNextGiftComes) {
  Configure("reward_config", "gifts", R"({"id":"gifts","rewardType":2,"delayType":0,"delays":[2]})");
  Get<ServerTime>().Set("2024-05-01T12:00:00Z");
  EXPECT_FALSE(Tickers().IsTimerRunning(TickerService::RewardTimerID)) << "the first gift is there at once";
  Get<RewardStateModel>().ClaimReward("gifts", "gift_soft");
  EXPECT_FALSE(Tickers().RewardTimerExpired()) << "not in the second in which one was claimed either";
  Get<ServerTime>().Set("2024-05-01T12:30:00Z");
  Tickers().StartRewardTimer();
  EXPECT_EQ(Tickers().TimerCounter(TickerService::RewardTimerID), "90:00");
  Get<ServerTime>().Set("2024-05-01T14:00:00Z");
  EXPECT_TRUE(Tickers().RewardTimerExpired());
}

TEST_F(TickerTest, StartsWithoutAnyGifts) {
  Configure("reward_config", "gifts", R"({"id":"gifts","rewardType":1})");
  EXPECT_TRUE(Tickers().RewardTimerExpired());
}

TEST_F(TickerTest, StopwatchesShowTenths) {
  EXPECT_EQ(Tickers().StopwatchCounter("dance"), "-");
  Tickers().StartStopwatch("dance");
  EXPECT_EQ(Tickers().StopwatchCounter("dance"), "0.0");
  RunFor(1.5);
  EXPECT_EQ(Tickers().StopwatchCounter("dance"), "1.5");
  Tickers().StopStopwatch("dance");
  EXPECT_FALSE(Tickers().IsStopwatchRunning("any"));
}

}  // namespace
}  // namespace Orvane
