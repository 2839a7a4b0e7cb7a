// What the player owns and has reached.
#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "data/ItemGroupConfigModel.h"
#include "data/ProgressStateModel.h"
#include "data/RateUsStateModel.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

using Amount = std::shared_ptr<GameElementData>;

class PlayerStatesTest : public DataTest {
 protected:
  // An item of each kind that matters here.
  void ConfigureItems() {
    Configure("item_config",
              {R"({"id":"hat","category":"hard","index":2})", R"({"id":"cap","index":1})",
               R"({"id":"price","itemType":3,"quantity":5})",
               R"({"id":"coins","itemType":1,"itemTypeKey":"hard","quantity":50,"category":"hard"})"});
  }
};

TEST_F(PlayerStatesTest, AmountsNeverWrapOrMix) {
  GameElementData soft(GameElementType::Currency, "soft", 5);
  soft -= GameElementData(GameElementType::Currency, "soft", 6);
  EXPECT_TRUE(HasLogged("Not enough soft of type Currency"));
  soft -= GameElementData(GameElementType::Item, "soft", 1);
  soft += GameElementData(GameElementType::Item, "soft", 1);
  soft += GameElementData(GameElementType::Currency, "soft", -1);
  EXPECT_EQ(soft.value, 5);
  soft += GameElementData(GameElementType::Currency, "soft", 2147483647);
  EXPECT_EQ(soft.value, 2147483647);
  soft -= soft;
  EXPECT_EQ(soft.value, 0);
  EXPECT_EQ(soft, GameElementData(GameElementType::Currency, "soft", 9));
  EXPECT_NE(soft, GameElementData(GameElementType::Item, "soft", 0));

  // What is added to a list stays the caller's.
  ListOf<GameElementData> list;
  const Amount item = GameElementData::CreateItem("a", 1);
  GameElementListExtensions::Increase(list, item);
  item->value = 7;
  GameElementListExtensions::Increase(list, GameElementData::CreateItem("a", 1));
  GameElementListExtensions::Increase(list, GameElementData::CreateState("a", 1));
  EXPECT_EQ(list[0]->value, 8);
  EXPECT_THAT(list, SizeIs(2));
}

TEST_F(PlayerStatesTest, PropertiesAreMadeWhenTheyAreRead) {
  using Extensions = GenericPropertyListExtensions;
  ListOf<GenericPropertyData> properties;
  EXPECT_FALSE(Extensions::GetBoolProperty(properties, "flag"));
  EXPECT_EQ(ToJson(*properties.at(0)), R"({"id":"flag","type":0,"value":"False"})");
  Extensions::SetProperty(properties, "text", PropertyType::String, "0.5");
  EXPECT_EQ(Extensions::GetFloatProperty(properties, "text"), 0.5f);
  Extensions::SetProperty(properties, "text", true);
  EXPECT_TRUE(Extensions::GetBoolProperty(properties, "text"));
  EXPECT_EQ(properties[1]->type, PropertyType::String);
  EXPECT_THROW(Extensions::GetIntProperty(properties, "text"), std::invalid_argument);
}

TEST_F(PlayerStatesTest, CurrenciesComeAndGoWithTheirSignals) {
  auto& currencies = Get<CurrencyStateModel>();
  const auto increasing = Listen<CurrencyIncreasingSignal, Amount>();
  const auto decreasing = Listen<CurrencyDecreasingSignal, Amount>();
  const auto updates = Listen<UpdateCurrencySignal, std::shared_ptr<CurrencyStateData>>();
  const auto missing = Listen<InsufficientCurrencySignal, std::shared_ptr<CurrencyStateData>>();
  const auto expectSignals = [&](std::size_t up, std::size_t down, std::size_t update, std::size_t none) {
    EXPECT_THAT(std::vector({increasing->size(), decreasing->size(), updates->size(), missing->size()}),
                ElementsAre(up, down, update, none));
  };

  EXPECT_FALSE(currencies.SufficientCurrency(CurrenciesType::soft, 0)) << "never had any";
  expectSignals(0, 0, 0, 1);
  const Amount gift = GameElementData::CreateCurrency(CurrenciesType::soft, 10);
  EXPECT_TRUE(currencies.IncreaseCurrency(gift));
  expectSignals(1, 0, 1, 1);
  gift->value = 1000;
  EXPECT_EQ(currencies.GetCurrencyAmount(CurrenciesType::soft), 10);

  EXPECT_FALSE(currencies.SufficientCurrency(CurrenciesType::soft, 11));
  EXPECT_TRUE(currencies.DecreaseCurrency(CurrenciesType::soft, 11)) << "saved, but not taken";
  expectSignals(1, 0, 1, 1);
  EXPECT_TRUE(currencies.DecreaseCurrency(CurrenciesType::soft, 10));
  expectSignals(1, 1, 2, 1);
  EXPECT_EQ(currencies.GetCurrencyAmount(CurrenciesType::soft), 0);
  EXPECT_EQ(currencies.GetIndex("soft"), 0) << "an empty balance stays";

  // Lists from a server may have gaps.
  const ListOf<GameElementData> prices = {GameElementData::CreateCurrency(CurrenciesType::hard, 2), nullptr,
                                          GameElementData::CreateCurrency(CurrenciesType::energy, 3)};
  EXPECT_TRUE(currencies.IncreaseCurrency(prices));
  EXPECT_TRUE(currencies.SufficientCurrency(prices));
  EXPECT_TRUE(currencies.SufficientCurrency(ListOf<GameElementData>()));
  EXPECT_TRUE(currencies.VerifyRestriction(GameElementData(GameElementType::State, "hard", 2)));
  EXPECT_EQ(Stored("currencyState"),
            R"({"currencies":[{"type":0,"key":"soft","value":0},)"
            R"({"type":0,"key":"hard","value":2},{"type":0,"key":"energy","value":3}]})");
  EXPECT_TRUE(currencies.DecreaseCurrency(prices));
  EXPECT_FALSE(currencies.SufficientCurrency(prices));
}

TEST_F(PlayerStatesTest, ItemsAreOwnedUsedAndUsedUp) {
  ConfigureItems();
  auto& inventory = Get<InventoryStateModel>();
  EXPECT_FALSE(inventory.IncreaseQuantity("nosuch", 1));
  EXPECT_TRUE(HasLogged("Attempted to access non existing item config"));
  EXPECT_TRUE(inventory.IncreaseQuantity("hat", 2));
  EXPECT_TRUE(inventory.DecreaseQuantity("hat", 3));
  EXPECT_TRUE(HasLogged("Tried to decrease hat by 3 when only 2 are available"));
  EXPECT_TRUE(inventory.DecreaseQuantity("hat", 2));
  EXPECT_TRUE(inventory.HasItem("hat"));
  EXPECT_EQ(inventory.GetQuantity("hat"), 0);
  EXPECT_TRUE(inventory.SetQuantity("hat", 4));

  EXPECT_FALSE(inventory.SetItemInUse("cap")) << "not owned";
  EXPECT_TRUE(inventory.SetItemInUse("hat"));
  EXPECT_THAT(inventory.GetItemsByCategory(CurrenciesType::hard), SizeIs(1));
  inventory.GetItemsInUse().at(0)->quantity = 5;
  EXPECT_EQ(inventory.GetQuantity("hat"), 5) << "the item itself was handed out";
  inventory.GetItem("hat")->quantity = 6;
  EXPECT_EQ(inventory.GetQuantity("hat"), 5);
  EXPECT_TRUE(inventory.VerifyRestriction(GameElementData(GameElementType::Item, "hat", 5)));
  EXPECT_FALSE(inventory.VerifyRestriction(GameElementData(GameElementType::Currency, "hat", 1)));
  EXPECT_TRUE(inventory.SetAllItemsUnUsed());
  EXPECT_THAT(inventory.GetItemsInUse(), IsEmpty());
}

TEST_F(PlayerStatesTest, ItemGroupsArePacksOrChains) {
  ConfigureItems();
  Configure("item_group_config", {R"({"id":"chain","type":1,"items":["hat","cap","coins"],"index":2})",
                                  R"({"id":"pack","name":"Pack","items":["hat","price"],"category":"soft"})",
                                  R"({"id":"free","items":["hat"]})"});
  auto& groups = Get<ItemGroupConfigModel>();
  EXPECT_EQ(groups.GetNextUpgradeItemId("hat", "chain"), "cap");
  EXPECT_EQ(groups.GetNextUpgradeItemId("coins", "chain"), "");
  EXPECT_EQ(groups.GetNextUpgradeItemId("nosuch", "chain"), "");
  EXPECT_EQ(groups.GetUsedItemId("chain"), "");
  for (const char* id : {"cap", "hat"}) {
    Get<InventoryStateModel>().IncreaseQuantity(id, 1);
    Get<InventoryStateModel>().SetItemInUse(id);
  }
  EXPECT_EQ(groups.GetUsedItemId("chain"), "cap") << "the first in the inventory";

  EXPECT_EQ(groups.GetPackCost("pack")->id, "price");
  EXPECT_EQ(groups.GetPackCost("free"), nullptr);
  EXPECT_TRUE(HasLogged("Cannot find a pack cost item for item group with id free"));
  EXPECT_EQ(groups.GetPackCost("chain"), nullptr);
  EXPECT_EQ(groups.GetUsedItemId("pack"), "");
  EXPECT_TRUE(HasLogged("Attempted to get next item upgrade for an item group of type: Pack"));
  EXPECT_EQ(groups.GetUsedItemId("nosuch") + groups.GetNextUpgradeItemId("hat", "nosuch"), "");
  EXPECT_EQ(groups.GetGroupByCategory(CurrenciesType::soft), groups.GetAllGroups()[0]);
  EXPECT_EQ(groups.GetGroupByName("Pack")->id, "pack");
}

TEST_F(PlayerStatesTest, ItemsKnowWhatTheyGrant) {
  ConfigureItems();
  const auto& items = Get<ItemConfigModel>();
  const auto granted = [&](const char* id) {
    return ToJson(*ItemConfigModel::ToGameElement(*items.GetItem(id)));
  };
  EXPECT_EQ(granted("hat"), R"({"type":1,"key":"hat","value":1})");
  EXPECT_EQ(granted("coins"), R"({"type":0,"key":"hard","value":50})");
  EXPECT_EQ(granted("price"), R"({"type":0,"key":"soft","value":0})");
  std::vector<std::string> order;
  for (const auto& item : items.GetAllItems()) order.push_back(item->id);
  EXPECT_THAT(order, ElementsAre("cap", "price", "coins", "hat"));
  EXPECT_EQ(items.GetItemsByCategory(CurrenciesType::hard)[0]->id, "coins");
  EXPECT_EQ(items.GetQuantity("nosuch"), 0);
  EXPECT_THAT(items.GetCosts("nosuch"), IsEmpty());
}

TEST_F(PlayerStatesTest, ProgressRisesThroughRanks) {
  Configure("rank_config", {R"({"id":"a","index":1,"xp":0})", R"({"id":"b","index":2,"xp":100})",
                            R"({"id":"c","index":3,"xp":100})", R"({"id":"d","index":4,"xp":250})"});
  const auto& ranks = Get<RankConfigModel>();
  EXPECT_EQ(ranks.GetRankForXp(0), nullptr);
  EXPECT_EQ(ranks.GetRankForXp(100)->id, "a") << "a rank needs more than its xp";
  EXPECT_EQ(ranks.GetRankForXp(101)->id, "c") << "of equal ones the last";

  auto& progress = Get<ProgressStateModel>();
  const auto rankUps = Listen<RankUpSignal, int>();
  const auto wins = Listen<FirstWinInLevelSignal, int>();
  const auto topScores = Listen<TopScoreSignal, int>();
  EXPECT_TRUE(progress.IncreaseXp(300));
  EXPECT_TRUE(progress.IncreaseXp(-250));
  EXPECT_EQ(progress.GetRank(), 4);
  EXPECT_TRUE(progress.IncreaseXp(2147483647));
  EXPECT_EQ(progress.GetXp(), 2147483647);
  EXPECT_THAT(*rankUps, ElementsAre(4));

  EXPECT_TRUE(progress.ReportLevel(3));
  EXPECT_FALSE(progress.ReportLevel(3));
  EXPECT_THAT(*wins, ElementsAre(3));
  EXPECT_TRUE(progress.ReportScore(500, false));
  EXPECT_FALSE(progress.ReportScore(500, true));
  EXPECT_TRUE(progress.ReportScore(501, true));
  EXPECT_THAT(*topScores, ElementsAre(501));
}

TEST_F(PlayerStatesTest, ProgressKeepsCountersAndChecksRestrictions) {
  auto& progress = Get<ProgressStateModel>();
  progress.IncreaseProgress("stars", 2);
  progress.IncreaseProgress(GameElementData(GameElementType::Item, "stars", 4));
  EXPECT_EQ(progress.GetProgressValue("stars"), 2) << "one entry for each type, and the first counts";
  progress.SetProgress("stars", 5, GameElementType::Item);
  EXPECT_EQ(progress.GetProgress("stars")->type, GameElementType::State);
  progress.SetProgress(GameElementData(GameElementType::Item, "stars", 6));
  EXPECT_EQ(progress.GetProgress("stars")->type, GameElementType::Item);
  EXPECT_FALSE(progress.ResetProgress("nosuch", 1));
  EXPECT_TRUE(progress.ResetProgress("stars", 1));

  progress.ReportScore(500, false);
  struct Case {
    GameElementType type;
    const char* key;
    int value;
    bool holds;
  };
  const Case cases[] = {
      {GameElementType::State, "topScore", 500, true}, {GameElementType::State, "topScore", 501, false},
      {GameElementType::State, "maxLevel", 1, false},  {GameElementType::State, "stars", 1, true},
      {GameElementType::State, "nosuch", 0, false},    {GameElementType::Item, "topScore", 1, false}};
  for (const Case& tried : cases) {
    EXPECT_EQ(progress.VerifyRestriction(GameElementData(tried.type, tried.key, tried.value)), tried.holds)
        << tried.key;
  }
}

TEST_F(PlayerStatesTest, RemembersWhenItAskedForARating) {
  auto& rating = Get<RateUsStateModel>();
  rating.SetLastDisplayed(DateTime(2024, 1, 31, 14, 5, 9));
  rating.SetSatisfactionPoints(3);
  EXPECT_EQ(Stored("rateUsState"),
            R"({"satisfactionPoints":3,"neverShow":false,"lastDisplayed":"01/31/2024 14:05:09",)"
            R"("lastUpdateVersion":null})");
  Restart();
  EXPECT_EQ(Get<RateUsStateModel>().LastDisplayed(), DateTime(2024, 1, 31, 14, 5, 9));
}

}  // namespace
}  // namespace Orvane
