// What the player earns, and mystery boxes.
#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "data/ItemConfigModel.h"
#include "data/ProgressStateModel.h"
#include "data/RewardConfigModel.h"
#include "online/RewardService.h"
#include "online/RewardSignals.h"
#include "tests/startup/ContextsTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Prizes : public RewardService {
 public:
  RewardData CollectRandomReward(const std::string& rewardConfigId, const std::vector<std::string>& subset,
                                 bool checkIfEligible) override {
    asked.push_back(rewardConfigId + (checkIfEligible ? " if eligible" : ""));
    asked.insert(asked.end(), subset.begin(), subset.end());
    return prize;
  }
  std::vector<std::string> asked;
  RewardData prize;
};

class RewardsTest : public ContextsTest {
 protected:
  RewardsTest() {
    Start();
    Configure("item_config", "1", R"({"id":"hat"})");
    Configure("item_config", "2", R"({"id":"coins","itemType":1,"itemTypeKey":"hard","quantity":50})");
    Configure("item_config", "3", R"({"id":"box","itemType":2,"itemTypeKey":"luck"})");
    Configure("item_config", "4", R"({"id":"lost","itemType":2,"itemTypeKey":"nothing"})");
    Configure("item_config", "5", R"({"id":"daily","itemType":2,"itemTypeKey":"day"})");
    Configure("reward_config", "luck", R"({"id":"luck","rewardType":4})");
    Configure("reward_config", "day", R"({"id":"day","rewardType":0})");
    Configure("reward_item_config", "1", R"({"id":"big","rewardConfigId":"luck","index":2})");
    Configure("reward_item_config", "2", R"({"id":"small","rewardConfigId":"luck","index":1})");
    prizes = Provide<RewardService, Prizes>();
    Frames(1);
  }
  void Collect(const ListOf<GameElementData>& elements) {
    Get<CollectGameElementsSignal>().Dispatch(elements);
  }
  int Amount(const std::string& currency) {
    const auto amount = Get<CurrencyStateModel>().GetState()->currencies;
    const auto found = GameElementListExtensions::Find(amount, currency);
    return found ? found->value : 0;
  }
  std::shared_ptr<Prizes> prizes;
};

TEST_F(RewardsTest, CreditEachElementToItsState) {
  const int soft = Amount("soft"), hard = Amount("hard");
  Collect({std::make_shared<GameElementData>(GameElementType::Currency, "soft", 5), nullptr,
           GameElementData::CreateItem("nobody's", 1), GameElementData::CreateItem("hat", 2),
           GameElementData::CreateItem("coins", 7), GameElementData::CreateState("wins", 1)});
  EXPECT_EQ(Amount("soft"), soft + 5);
  EXPECT_EQ(Logged("Cannot find item with id : nobody's"), 1);
  EXPECT_EQ(Get<InventoryStateModel>().GetQuantity("hat"), 2) << "lost behind an unknown item";
  EXPECT_EQ(Amount("hard"), hard + 50) << "a pack is worth what its row says";
  EXPECT_EQ(Get<InventoryStateModel>().GetQuantity("coins"), 0);
  EXPECT_EQ(Get<ProgressStateModel>().GetProgressValue("wins"), 1);
}

TEST_F(RewardsTest, ABoxIsUsedUpWhenSomethingWasInIt) {
  Collect({GameElementData::CreateItem("box", 2)});
  const auto opened = Listen<MysteryBoxOpenedSignal, std::shared_ptr<MysteryBoxData>>();
  const auto box = Get<ItemConfigModel>().GetItem("box");

  Get<OpenMysteryBoxSignal>().Dispatch(box);
  EXPECT_THAT(prizes->asked, ElementsAre("luck if eligible", "small", "big"));
  EXPECT_EQ(Get<InventoryStateModel>().GetQuantity("box"), 2);
  EXPECT_THAT(*opened, IsEmpty());

  prizes->prize = {{GameElementData::CreateItem("hat", 1)}, "big"};
  Get<OpenMysteryBoxSignal>().Dispatch(box);
  EXPECT_EQ(Get<InventoryStateModel>().GetQuantity("box"), 1);
  ASSERT_THAT(*opened, testing::SizeIs(1));
  EXPECT_EQ(opened->front()->rewardItemId, "big");
  EXPECT_EQ(opened->front()->rewards.front()->key, "hat");
}

TEST_F(RewardsTest, OnlyMysteryBoxesAreOpened) {
  const std::vector<std::pair<std::string, std::string>> cases = {
      {"hat", "CollectMysteryBox - input item is not of reward type : hat"},
      {"lost", "Cannot find reward with id : nothing"},
      {"daily", "Attempted to collect mystery box using a reward of a different type. Reward Id: day"}};
  for (const auto& [item, fault] : cases) {
    Get<OpenMysteryBoxSignal>().Dispatch(Get<ItemConfigModel>().GetItem(item));
    EXPECT_EQ(Logged(fault), 1);
  }
  EXPECT_THAT(prizes->asked, IsEmpty());
}

}  // namespace
}  // namespace Orvane
