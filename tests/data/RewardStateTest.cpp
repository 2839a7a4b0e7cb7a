#include "data/RewardStateModel.h"

#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

class RewardStateTest : public DataTest {
 protected:
  RewardStateTest() {
    ::setenv("TZ", "UTC", 1);
    ::tzset();
  }
  ~RewardStateTest() override {
    ::unsetenv("TZ");
    ::tzset();
  }

  // One reward with items "0", "1" and so on.
  void ConfigureReward(const std::string& settings, int items) {
    Restart();
    Configure("reward_config", {R"({"id":"r",)" + settings + "}"});
    std::vector<std::string> rows;
    for (int i = items; i-- > 0;) {
      rows.push_back(Format(
          R"({{"id":"{0}","index":{0},"rewardConfigId":"r","rewards":[{{"key":"soft","value":5}}]}})", i));
    }
    Configure("reward_item_config", rows);
  }
};

TEST_F(RewardStateTest, KnowsTheNextItem) {
  struct Case {
    const char* settings;
    int items;
    const char* last;
    const char *claimed, *now;
    const char* next;
  };
  constexpr char kConsecutive[] = R"("rewardType":1,"delays":[24])";
  constexpr char kAdvent[] = R"("rewardType":0,"delayType":0,"delays":[24])";
  constexpr char kAdventDays[] = R"("rewardType":0,"delayType":1,"delays":[1])";
  const Case cases[] = {
      {kConsecutive, 3, "0", "2024-01-01T12:00:00Z", "2024-01-09T12:00:00Z", "1"},
      {kConsecutive, 3, "2", "2024-01-01T12:00:00Z", "2024-01-01T12:00:00Z", "0"},
      {kAdvent, 5, "1", "2024-01-01T12:00:00Z", "2024-01-03T13:00:00Z", "3"},
      {kAdvent, 5, "3", "2024-01-01T12:00:00Z", "2024-01-03T12:00:00Z", "0"},
      {kAdvent, 5, "1", "2024-01-01T12:00:00Z", "2024-01-01T13:00:00Z", "2"},
      {kAdventDays, 5, "1", "2024-01-01T23:00:00Z", "2024-01-02T07:00:00Z", "2"},
      {kAdventDays, 5, "1", "2024-01-01T05:00:00Z", "2024-01-03T23:00:00Z", "3"},
      {R"("rewardType":0,"delays":[1,2])", 5, "1", "2024-01-01T05:00:00Z", "2024-01-03T23:00:00Z", "1"},
      {R"("rewardType":0,"delays":[0])", 5, "1", "2024-01-01T05:00:00Z", "2024-01-03T23:00:00Z", "2"},
      {R"("rewardType":0,"delayType":1,"delays":[2147483647])", 5, "1", "2024-01-01T05:00:00Z",
       "2024-01-03T23:00:00Z", "2"},
      {kConsecutive, 3, "gone", "2024-01-01T12:00:00Z", "2024-01-01T12:00:00Z", "0"},
  };
  for (const Case& tried : cases) {
    ConfigureReward(tried.settings, tried.items);
    EXPECT_EQ(Get<RewardStateModel>().NextReward("r")->id, "0");
    Get<ServerTime>().Set(tried.claimed);
    EXPECT_TRUE(Get<RewardStateModel>().ClaimReward("r", tried.last));
    Get<ServerTime>().Set(tried.now);
    EXPECT_EQ(Get<RewardStateModel>().NextReward("r")->id, tried.next)
        << tried.settings << " after " << tried.last << " at " << tried.now;
    Get<RewardStateModel>().ResetRewards("r");
    Get<RewardStateModel>().ClaimReward("other", "x");
  }
  EXPECT_EQ(Get<RewardStateModel>().NextReward("nosuch"), nullptr);
}

TEST_F(RewardStateTest, OtherGiftsFromTheServerDoNotShortenTheWait) {
  ConfigureReward(R"("rewardType":2,"delays":[24])", 1);
  Get<ServerTime>().Set("2024-01-01T12:00:00Z");
  Get<RewardStateModel>().ClaimReward("r", "0");
  Configure("reward_item_config", {R"({"id":"new","rewardConfigId":"r"})"});
  Get<SyncConfigsSignal>().Dispatch({"reward_item_config"});
  EXPECT_EQ(Get<RewardStateModel>().GetLastRewardedDate("r"), "2024-01-01T12:00:00Z");
  EXPECT_EQ(Get<RewardStateModel>().NextReward("r")->id, "new");
}

TEST_F(RewardStateTest, AnItemThatComesAgainBeginsANewRound) {
  ConfigureReward(R"("rewardType":2)", 3);
  auto& rewards = Get<RewardStateModel>();
  EXPECT_EQ(rewards.GetLastRewardedDate("r"), "2015-01-01T00:00:00Z");
  EXPECT_EQ(rewards.GetLastRewardIndex("r"), 0);
  Get<ServerTime>().Set("2024-01-01T12:00:00Z");
  RunFor(5.5);
  for (const char* item : {"0", "1", "2"}) rewards.ClaimReward("r", item);
  rewards.ClaimReward("other", "0");
  EXPECT_THAT(rewards.GetRewardIndexHistory("r"), ElementsAre(0, 1, 2));
  EXPECT_EQ(rewards.GetLastRewardedDate("r"), "2024-01-01T12:00:05Z") << "the time of the claim itself";
  rewards.ClaimReward("r", "0");
  EXPECT_THAT(rewards.GetRewardIndexHistory("r"), ElementsAre(0));
  EXPECT_THAT(rewards.GetData()->rewards, SizeIs(2));
}

TEST_F(RewardStateTest, AClaimWithoutAReadableTimeBlocksNoGift) {
  ConfigureReward(R"("rewardType":0,"delays":[24])", 3);
  ASSERT_TRUE(db->SyncState("rewardState", R"({"rewards":[
      {"rewardItemConfigId":"1","rewardConfigId":"r","rewardDate":"some day"}]})"));
  Get<ServerTime>().Set("2024-01-01T12:00:00Z");
  EXPECT_EQ(Get<RewardStateModel>().GetLastRewardedDate("r"), "2015-01-01T00:00:00Z");
  EXPECT_EQ(Get<RewardStateModel>().NextReward("r")->id, "0") << "as if it had never been claimed";
}

TEST_F(RewardStateTest, TheShippedGiftIsThere) {
  const auto gift = Get<RewardStateModel>().NextReward("gifts");
  ASSERT_NE(gift, nullptr);
  EXPECT_GT(gift->rewards.at(0)->value, 0);
  EXPECT_THAT(Get<RewardConfigModel>().GetDelays("gifts"), ElementsAre(24));
  // What is handed out may be scaled.
  Get<RewardItemConfigModel>().GetRewardsForItem(gift->id)[0]->value = 0;
  EXPECT_GT(Get<RewardItemConfigModel>().GetRewardsForItem(gift->id)[0]->value, 0);
  EXPECT_EQ(Get<RewardItemConfigModel>().GetRewardsLength("gifts"), 1);
}

}  // namespace
}  // namespace Orvane
