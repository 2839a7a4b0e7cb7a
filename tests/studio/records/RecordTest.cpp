#include "studio/records/MivoCurrencyStateModel.h"
#include "studio/records/MivoGlobalRecordModel.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

constexpr int kMost = std::numeric_limits<int>::max(), kLeast = std::numeric_limits<int>::min();

TEST(MivoCurrencyDataTest, MovesAsMuchAsItsBoundsPermit) {
  struct Case {
    int value, min, max, change;
    bool hasMoved;
    int result, moved;
  };
  for (const Case& amount : std::vector<Case>{
           {8, 0, 10, 5, true, 10, 2},
           {3, 0, 10, -5, true, 0, 3},
           {3, 0, 10, 0, false, 3, 0},
           {10, 0, 10, 1, false, 10, 0},
           {0, 0, 10, -1, false, 0, 0},
           {kMost, 0, kMost, 5, true, kMost, 5},
           {kMost, 0, kMost, -5, true, kMost, 5},
           {kLeast, kLeast, kMost - 1, kMost, true, -1, kMost},
           {kMost - 1, kLeast, kMost, -kMost, true, -1, kMost},
       }) {
    MivoCurrencyData data;
    data.Init(amount.value, amount.min, amount.max);
    const bool hasMoved = amount.change < 0 ? data.Decrease(-amount.change) : data.Increase(amount.change);
    SCOPED_TRACE(testing::Message() << amount.value << " and " << amount.change);
    EXPECT_EQ(hasMoved, amount.hasMoved);
    EXPECT_EQ(data.Value, amount.result);
    EXPECT_EQ(data.TotalIncome + data.TotalSpending, amount.moved);
  }
}

class RecordTest : public StudioTest {
 protected:
  RecordTest() { GameContext().Binder().Bind<MivoCurrencyStateModel>().Singleton(); }
  // As the next start of the game finds it.
  template <class T>
  std::shared_ptr<T> Stored() {
    return db->LoadState<T>();
  }
};

TEST_F(RecordTest, KeepsCurrenciesByName) {
  auto& model = Get<MivoCurrencyStateModel>();
  model.Increase("stars", 5);
  EXPECT_EQ(model.GetValue("stars"), 0) << "it has no bounds yet";
  model.Init("stars", 3, 0, 100);
  model.Increase("stars", 5);
  model.Decrease("stars", 1);
  const auto stored = Stored<MivoCurrencyStateData>();
  ASSERT_TRUE(stored->dataDic.Find("stars"));
  EXPECT_EQ((*stored->dataDic.Find("stars"))->Value, 7);
  EXPECT_EQ(model.GetTotalIncome("stars"), 5);
  EXPECT_EQ(model.GetTotalSpending("stars"), 1);
}

TEST_F(RecordTest, KeepsTheStudiosFiguresAndAFreeStore) {
  auto& model = Get<MivoGlobalRecordModel>();
  EXPECT_FALSE(model.HasKey("age"));
  EXPECT_EQ(model.GetInt("age"), 0);
  EXPECT_EQ(model.GetString("name"), "");
  model.SetCurGPType(GPType::Test_B);
  model.SetData("age", 13);
  model.SetData("name", "A \"star\"");
  model.SetData("size", 0.5f);
  model.SetData("seen", true);

  const auto stored = Stored<MivoGlobalRecordData>();
  EXPECT_EQ(stored->curGpType, GPType::Test_B);
  EXPECT_EQ(stored->SaveStr, R"({"age": 13, "name": "A \"star\"", "size": 0.5, "seen": true})");
  EXPECT_EQ(model.GetInt("age"), 13);
  EXPECT_EQ(model.GetString("name"), "A \"star\"");
  EXPECT_EQ(model.GetFloat("size"), 0.5f);
  EXPECT_TRUE(model.GetBool("seen"));
}

TEST_F(RecordTest, WhatTheServerSendsReplacesTheFreeStore) {
  auto& model = Get<MivoGlobalRecordModel>();
  model.SetData("age", 13);
  db->SyncState("MivoRecordState", R"({"mSessionNumber":7,"SaveStr":"{\"age\":9}"})");
  Get<SyncStatesSignal>().Dispatch({"MivoRecordState"});
  model.SetData("seen", true);
  EXPECT_EQ(Stored<MivoGlobalRecordData>()->SaveStr, R"({"age": 9, "seen": true})");
  EXPECT_EQ(model.SessionNumber(), 7);
}

TEST_F(RecordTest, ADamagedStoreIsAnEmptyOne) {
  auto& model = Get<MivoGlobalRecordModel>();
  for (const char* damaged : {R"({"SaveStr":"{broken"})", R"({"SaveStr":"[]"})"}) {
    db->SyncState("MivoRecordState", damaged);
    Get<SyncStatesSignal>().Dispatch({"MivoRecordState"});
    EXPECT_FALSE(model.HasKey("age"));
    model.SetData("age", 13);
    EXPECT_EQ(model.GetInt("age"), 13);
  }
}

}  // namespace
}  // namespace Tamsel
