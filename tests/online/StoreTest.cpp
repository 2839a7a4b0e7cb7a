// Buying with the game's own money.
#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "online/IStoreManager.h"
#include "tests/startup/ContextsTest.h"
#include "tests/support/SuddenEnd.h"

namespace Orvane {
namespace {

using Code = BuyItemResultCode;

class StoreTest : public ContextsTest {
 protected:
  StoreTest() {
    Start();
    Item("hat", R"("costs":[{"key":"gold","value":100}],"alternativeCosts":[{"key":"gems","value":5}])");
    Item("scarf", R"("alternativeCosts":[{"key":"gems","value":5}])");
    Item("crown", R"("costs":[{"key":"gold","value":1}],"restrictions":[{"type":1,"key":"hat","value":1}])");
    Item("stone", R"("costs":[])");
    Item("purse", R"("itemType":1,"itemTypeKey":"gold","quantity":30,"costs":[{"key":"gems","value":1}])");
    Item("price", R"("itemType":3,"costs":[{"key":"gold","value":30}])");
    Item("boots", R"("costs":[{"key":"gold","value":30},{"key":"gold","value":30}])");
    Item("gloves", R"("costs":[{"key":"gold","value":30},{"type":1,"key":"gold","value":10},)"
                   R"({"key":"gold","value":-20}])");
    for (const char* step : {"s1", "s2", "s3"}) Item(step, R"("costs":[{"key":"gold","value":10}])");
    Group("pack", 0, R"("scarf","price","stone")");
    Group("single", 0, R"("purse")");
    Group("priceless", 0, R"("scarf","stone")");
    Group("empty", 0, "");
    Group("steps", 1, R"("s1","s2","s3")");
    Frames(1);
  }
  void Item(const std::string& id, const std::string& members) {
    Configure("item_config", id, R"({"id":")" + id + R"(",)" + members + "}");
  }
  void Group(const std::string& id, int type, const std::string& items) {
    Configure("item_group_config", id,
              R"({"id":")" + id + R"(","type":)" + std::to_string(type) + R"(,"items":[)" + items + "]}");
  }
  void Have(int gold, int gems) {
    for (const auto& [key, amount] : {std::pair("gold", gold), std::pair("gems", gems)}) {
      auto element = std::make_shared<GameElementData>(GameElementType::Currency, key, amount);
      Get<CurrencyStateModel>().IncreaseCurrency(element);
    }
  }
  std::string Purse() {
    std::string text;
    for (const char* key : {"gold", "gems"}) {
      const auto currencies = Get<CurrencyStateModel>().GetState()->currencies;
      const auto amount = GameElementListExtensions::Find(currencies, key);
      text += std::to_string(amount ? amount->value : 0) + " " + key + " ";
    }
    return text;
  }
  int Owned(const std::string& item) { return Get<InventoryStateModel>().GetQuantity(item); }

  static Code ResultOf(const Promise<BuyItemResult>& promise) {
    std::optional<Code> code;
    promise.Then([&](BuyItemResult result) { code = result.resultCode; });
    EXPECT_TRUE(code) << "the answer comes at once";
    return code.value_or(Code::Error);
  }
  Code Buy(const std::string& item, CurrencyType type = CurrencyType::AutoDetect) {
    return ResultOf(Get<IStoreManager>().BuyItem(item, type));
  }
  Code BuyGroup(const std::string& group) { return ResultOf(Get<IStoreManager>().BuyItemGroup(group)); }
};

struct BuyCase {
  std::string item;
  Code result;
  std::string purseThen;
};
class BuyItemTest : public StoreTest, public testing::WithParamInterface<BuyCase> {};

TEST_P(BuyItemTest, TakesMoneyOnlyForWhatItGives) {
  Have(50, 10);
  EXPECT_EQ(Buy(GetParam().item), GetParam().result);
  EXPECT_EQ(Purse(), GetParam().purseThen);
  const bool isKept = GetParam().result == Code::Success && GetParam().item != "purse";
  EXPECT_EQ(Owned(GetParam().item), isKept ? 1 : 0);
}

INSTANTIATE_TEST_SUITE_P(Items, BuyItemTest,
                         testing::Values(BuyCase{"hat", Code::InsufficientCurrency, "50 gold 10 gems "},
                                         BuyCase{"scarf", Code::Success, "50 gold 5 gems "},
                                         BuyCase{"crown", Code::RestrictionsNotMet, "50 gold 10 gems "},
                                         BuyCase{"stone", Code::Error, "50 gold 10 gems "},
                                         BuyCase{"boots", Code::InsufficientCurrency, "50 gold 10 gems "},
                                         BuyCase{"gloves", Code::Success, "10 gold 10 gems "},
                                         BuyCase{"nothing", Code::Error, "50 gold 10 gems "},
                                         BuyCase{"purse", Code::Success, "80 gold 9 gems "}),
                         [](const auto& info) { return info.param.item; });

TEST_F(StoreTest, APackHasOnePrice) {
  Have(40, 0);
  EXPECT_EQ(BuyGroup("pack"), Code::Success);
  EXPECT_EQ(Purse(), "10 gold 0 gems ");
  EXPECT_EQ(Owned("scarf"), 1);
  EXPECT_EQ(Owned("stone"), 1);
  EXPECT_EQ(BuyGroup("pack"), Code::InsufficientCurrency);
  EXPECT_EQ(Owned("scarf"), 1);
}

TEST_F(StoreTest, APackOfOneGivesItOnce) {
  Have(0, 5);
  EXPECT_EQ(BuyGroup("single"), Code::Success);
  EXPECT_EQ(Purse(), "30 gold 4 gems ");
}

TEST_F(StoreTest, WrongGroupsCannotBeBought) {
  Have(100, 100);
  for (const char* group : {"priceless", "empty", "nothing"})
    EXPECT_EQ(BuyGroup(group), Code::Error) << group;
  EXPECT_EQ(Purse(), "100 gold 100 gems ");
}

TEST_F(StoreTest, UpgradesFollowEachOther) {
  Have(35, 0);
  for (const char* step : {"s1", "s2", "s3"}) {
    EXPECT_EQ(BuyGroup("steps"), Code::Success);
    const auto used = Get<InventoryStateModel>().GetItemsInUse();
    ASSERT_EQ(used.size(), 1u);
    EXPECT_EQ(used.front()->itemConfigId, step);
  }
  EXPECT_EQ(BuyGroup("steps"), Code::Error) << "there is no further one";
  EXPECT_EQ(Purse(), "5 gold 0 gems ");
}

// The phone may end the game at any moment.
TEST_F(StoreTest, NobodyPaysForNothing) {
  Have(35, 0);
  const auto file = Files::PersistentFolder() / "DB/game.db";
  const std::string kept = Files::ReadText(file).value();
  const auto stored = [this] {
    const auto currencies = Get<IGameDB>().LoadState<CurrencyStateData>()->currencies;
    const auto items = Get<IGameDB>().LoadState<InventoryStateData>()->items;
    const bool isUsed = items.size() == 1 && items.front()->inUse;
    return std::to_string(GameElementListExtensions::Find(currencies, "gold")->value) + " gold, " +
           std::to_string(items.size()) + (isUsed ? " in use" : " items");
  };
  std::set<std::string> found;
  int calls = 0;
  for (bool isThrough = false; !isThrough && !HasFailure(); ++calls) {
    ASSERT_TRUE(Files::Write(file, kept));
    isThrough = SurvivesCalls(calls, [this] { BuyGroup("steps"); });
    found.insert(stored());
  }
  EXPECT_GT(calls, 2);
  EXPECT_THAT(found, testing::ElementsAre("25 gold, 1 in use", "35 gold, 0 items"));
}

TEST_F(StoreTest, KnowsWhetherAnythingCanBeBought) {
  const auto isAny = [this] { return Get<IStoreManager>().AnyItemAvailableToBuy(CurrencyType::AutoDetect); };
  const auto complaints = Listen<InsufficientCurrencySignal, std::shared_ptr<CurrencyStateData>>();
  EXPECT_FALSE(isAny());
  EXPECT_THAT(*complaints, testing::IsEmpty()) << "asking is not buying";
  Have(0, 5);
  EXPECT_TRUE(isAny());
  for (const char* item : {"scarf", "hat", "purse"}) Get<InventoryStateModel>().IncreaseQuantity(item, 1);
  EXPECT_FALSE(isAny()) << "the player has all of it";
}

}  // namespace
}  // namespace Orvane
