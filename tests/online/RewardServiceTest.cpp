// What rewards give, and when.
#include "data/CurrencyStateModel.h"
#include "data/RewardStateModel.h"
#include "online/RewardService.h"
#include "online/RewardSignals.h"
#include "tests/startup/ContextsTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class RewardServiceTest : public ContextsTest {
 protected:
  RewardServiceTest() { Start(); }
  void Configure(const std::string& reward, const std::vector<std::string>& items) {
    ContextsTest::Configure("reward_config", "r", R"({"id":"r",)" + reward + "}");
    for (std::size_t i = 0; i < items.size(); ++i) {
      const std::string index = std::to_string(i);
      ContextsTest::Configure(
          "reward_item_config", index,
          R"({"id":"i)" + index + R"(","rewardConfigId":"r","index":)" + index + "," + items[i] + "}");
    }
  }
  RewardService& Rewards() { return Get<RewardService>(); }
  void ItIs(const std::string& time) { Get<ServerTime>().Set(time); }
  int Hard() { return Get<CurrencyStateModel>().GetCurrencyAmount(CurrenciesType::hard); }

  static std::string Gives(int hard) {
    return R"("weight":1,"rewards":[{"type":0,"key":"hard","value":)" + std::to_string(hard) + "}]";
  }
};

struct DelayCase {
  std::string name, unit, tooEarly, due;
};
class RewardDelayTest : public RewardServiceTest, public testing::WithParamInterface<DelayCase> {};

TEST_P(RewardDelayTest, KeepsThePlayerWaiting) {
  Configure(R"("rewardType":2,"delays":[10],"delayType":)" + GetParam().unit, {Gives(3)});
  ItIs("2024-05-01T12:00:00Z");
  const int before = Hard();
  EXPECT_THAT(Rewards().CollectReward("r"), testing::SizeIs(1));
  ItIs(GetParam().tooEarly);
  EXPECT_THAT(Rewards().CollectReward("r"), IsEmpty());
  EXPECT_EQ(Hard(), before + 3);
  ItIs(GetParam().due);
  EXPECT_THAT(Rewards().CollectReward("r"), testing::SizeIs(1));
  EXPECT_EQ(Hard(), before + 6);
}

INSTANTIATE_TEST_SUITE_P(
    Units, RewardDelayTest,
    testing::Values(DelayCase{"Hours", "0", "2024-05-01T21:59:59Z", "2024-05-01T22:00:00Z"},
                    DelayCase{"Days", "1", "2024-05-11T11:59:59Z", "2024-05-11T12:00:00Z"},
                    DelayCase{"Minutes", "2", "2024-05-01T12:09:59Z", "2024-05-01T12:10:00Z"}),
    [](const auto& info) { return info.param.name; });

// The phone's clock was a year ahead for a while.
TEST_F(RewardServiceTest, AWrongClockHoldsNothingBackForLong) {
  Configure(R"("rewardType":2,"delayType":0,"delays":[10])", {Gives(3)});
  ItIs("2025-05-01T12:00:00Z");
  EXPECT_THAT(Rewards().CollectReward("r"), testing::SizeIs(1));
  ItIs("2025-05-01T11:59:00Z");
  EXPECT_THAT(Rewards().CollectReward("r"), IsEmpty()) << "only set right";
  ItIs("2024-05-01T12:00:00Z");
  EXPECT_THAT(Rewards().CollectReward("r"), testing::SizeIs(1));
}

TEST_F(RewardServiceTest, WithoutAServersTimeTheFirstOneIsThereAtOnce) {
  Configure(R"("rewardType":2,"delays":[10])", {Gives(3)});
  EXPECT_THAT(Rewards().CollectReward("r"), testing::SizeIs(1));
  EXPECT_THAT(Rewards().CollectReward("r"), IsEmpty());
}

TEST_F(RewardServiceTest, AMissedDayBeginsTheChainAnew) {
  Configure(R"("rewardType":1,"delayType":0,"delays":[1])", {Gives(1), Gives(10), Gives(100)});
  const auto collectAt = [this](DateTime local) {
    ItIs(Get<ServerTime>().ToServerString(local));
    return Rewards().CollectReward("r").at(0)->value;
  };
  EXPECT_EQ(collectAt({2024, 5, 1, 12}), 1);
  EXPECT_EQ(collectAt({2024, 5, 2, 20}), 10) << "the next day";
  EXPECT_EQ(collectAt({2024, 5, 4, 12}), 1) << "a day was missed";
}

TEST_F(RewardServiceTest, WhatTheConfigLacksIsNoTrap) {
  Configure(R"("rewardType":1)", {Gives(1) + R"(,"allowRVFactor":true)"});
  EXPECT_THAT(Rewards().CollectReward("r"), testing::SizeIs(1))
      << "without delays there is nothing to wait for";
  Rewards().ActivateRVFactor("r");
  EXPECT_EQ(Rewards().CollectReward("r").at(0)->value, 1) << "a factor that is missing takes nothing away";
  EXPECT_THAT(Rewards().CollectReward("nothing"), IsEmpty());
  EXPECT_THAT(Rewards().CollectRandomReward("nothing"), IsEmpty());
  EXPECT_THAT(Rewards().ClaimItemConfigId("nothing"), IsEmpty());
}

TEST_F(RewardServiceTest, UnmetRestrictionsAreTold) {
  Configure(R"("rewardType":2,"restrictions":[{"type":0,"key":"hard","value":1000000},
      {"type":0,"key":"hard","value":0},{"type":1,"key":"crown","value":1}])",
            {Gives(1)});
  const auto unmet = Listen<RestrictionsNotMetSignal, ListOf<GameElementData>>();
  EXPECT_THAT(Rewards().CollectReward("r"), IsEmpty());
  ASSERT_THAT(*unmet, testing::SizeIs(1));
  EXPECT_THAT(Select(unmet->front(), [](const auto& each) { return each->key; }),
              ElementsAre("hard", "crown"));
}

struct FactorCase {
  std::string name, config;
  bool hasVideo, isSocial;
  int value;
};
class RewardFactorTest : public RewardServiceTest, public testing::WithParamInterface<FactorCase> {};

TEST_P(RewardFactorTest, MultipliesTheNextItem) {
  Configure(R"("rewardType":2,"rvFactor":2,"socialFactor":1.5)" + GetParam().config,
            {Gives(10) + R"(,"allowRVFactor":true,"allowSocialFactor":true)"});
  if (GetParam().hasVideo) Rewards().ActivateRVFactor("r");
  if (GetParam().isSocial) Rewards().ActivateSocialFactor("r");
  const int before = Hard();
  EXPECT_EQ(Rewards().CollectReward("r").at(0)->value, GetParam().value);
  EXPECT_EQ(Hard(), before + GetParam().value);
  EXPECT_EQ(Rewards().CollectReward("r").at(0)->value, GetParam().isSocial ? 15 : 10)
      << "a video counts once";
}

INSTANTIATE_TEST_SUITE_P(Factors, RewardFactorTest,
                         testing::Values(FactorCase{"None", "", false, false, 10},
                                         FactorCase{"Video", "", true, false, 20},
                                         FactorCase{"Social", "", false, true, 15},
                                         FactorCase{"OnlyOne", "", true, true, 20},
                                         FactorCase{"Both", R"(,"doubleFactor":true)", true, true, 30}),
                         [](const auto& info) { return info.param.name; });

TEST_F(RewardServiceTest, PrizesComeByTheirWeights) {
  Configure(R"("rewardType":3)", {R"("weight":1)", R"("weight":1)", R"("weight":2)"});
  std::map<std::string, int> picks;
  for (int i = 0; i < 400; ++i)
    ++picks[Rewards().CollectRandomReward("r", {"i0", "i1", "i2"}, true).rewardItemId];
  EXPECT_NEAR(picks["i0"], 100, 40);
  EXPECT_NEAR(picks["i2"], 200, 40);
  EXPECT_EQ(picks.size(), 3u) << "none goes away empty";
  EXPECT_EQ(Rewards().CollectRandomReward("r", {"i1"}, false).rewardItemId, "i1");
  EXPECT_NE(Rewards().CollectRandomReward("r", 9).rewardItemId, "");
}

TEST_F(RewardServiceTest, ABoxCanBeDoubled) {
  Frames(1);
  const int before = Hard();
  const MysteryBoxData box({GameElementData::CreateCurrency(CurrenciesType::hard, 7)}, "i0");
  Get<DoubleUpMysteryBoxSignal>().Dispatch(std::make_shared<MysteryBoxData>(box));
  EXPECT_EQ(Hard(), before + 7);
}

}  // namespace
}  // namespace Orvane
