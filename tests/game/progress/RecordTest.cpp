#include <limits>
#include <set>

#include "characters/MivoDressStateModel.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleEntity.h"
#include "engine/assets/Resources.h"
#include "engine/core/Preferences.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/GameRecordStateModel.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/GameServer.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

TEST(GameRecordData, ReadsWhatOtherVersionsWrote) {
  const auto empty = FromJson<GameRecordData>("{}");
  ASSERT_TRUE(empty);
  EXPECT_EQ(empty.record->m_ftueSceneID, MivoSceneID::Map);
  EXPECT_EQ(empty.record->maxStar, 3);
  EXPECT_EQ(empty.record->characterLastIndex, 50);

  const auto newer = FromJson<GameRecordData>(R"({"m_missionID":4,"ofTheFuture":{"a":[1]},"girlFans":12})");
  ASSERT_TRUE(newer);
  EXPECT_EQ(newer.record->m_missionID, 4);
  const std::string text = ToJson(*newer.record);
  EXPECT_EQ(ToJson(*FromJson<GameRecordData>(text).record), text);
}

class RecordTest : public ProgramTest {
 protected:
  RecordTest() { Open("Empty"); }
  // What the next start of the program reads.
  static std::shared_ptr<GameRecordData> Stored() {
    return MivoRoot::GetInstance<IGameDB>()->LoadState<GameRecordData>();
  }
};

TEST_F(RecordTest, StarsAndTheirMostKeepEachOther) {
  Record().SetCurrentStar(7);
  EXPECT_EQ(Record().currentStar(), 3);
  Record().SetCurrentStar(-1);
  EXPECT_EQ(Record().currentStar(), 0);
  Record().SetCurrentStar(3);
  Record().SetMaxStar(2);
  EXPECT_EQ(Record().currentStar(), 2);
  GameRecordData damaged;
  damaged.currentStar = 7;
  MivoRoot::GetInstance<IGameDB>()->UpdateState(damaged.GetStateName(), ToJson(damaged));
  Record().Init();
  EXPECT_EQ(Record().currentStar(), damaged.maxStar);
}

TEST_F(RecordTest, EveryChangeIsOnTheDiskButOne) {
  Record().SetMissionID(5);
  EXPECT_EQ(Stored()->m_missionID, 5);
  Record().SetNeedPlayBattle4FTUE(true);
  EXPECT_FALSE(Stored()->m_needPlayBattle4FTUE);
  Record().SetHintMap(true);
  EXPECT_TRUE(Stored()->m_needPlayBattle4FTUE);
}

// The game adds to them, and draws opponents after them.
TEST_F(RecordTest, LeavesRoomAboveStoredNumbers) {
  GameRecordData stored;
  constexpr int kMost = std::numeric_limits<int>::max();
  stored.contestWinCount = stored.contestLoseCount = stored.girlFans = stored.boyFans = stored.countryScore =
      kMost;
  stored.m_gymLevel = std::numeric_limits<float>::max();
  stored.showCompleteTimes = std::numeric_limits<int>::min();
  MivoRoot::GetInstance<IGameDB>()->UpdateState(stored.GetStateName(), ToJson(stored));
  Record().Init();
  EXPECT_GT(Record().contestWinCount(), 100'000);
  EXPECT_LT(Record().contestWinCount(), kMost / 1000);
  EXPECT_LT(Record().GirlFans(), kMost / 2);
  EXPECT_LT(Record().CountryScore(), kMost / 2);
  EXPECT_LT(Record().GYMLevel(), 10'000);
  EXPECT_EQ(Record().ShowCompleteTimes(), 0);
  ChallengeData().CalculateValue(0);  // the sanitizers watch its sums
}

TEST_F(RecordTest, ThePlayerStandsOnceInTheRanking) {
  for (const int fans : {0, 5000, 1'000'000}) {
    SCOPED_TRACE(fans);
    Record().SetCharacterFans(fans);
    Record().SetLastCharacterFans(fans);
    const auto rows = Record().RankItemDataList();
    EXPECT_EQ(rows.size(), static_cast<std::size_t>(GameRecordStateModel::kPlaces));
    int places = 0;
    for (std::size_t i = 0; i < rows.size(); ++i) {
      if (!rows[i].isMy) continue;
      ++places;
      if (fans == 0) EXPECT_EQ(i, rows.size() - 1);
      if (fans == 1'000'000) EXPECT_EQ(i, 0u);
    }
    EXPECT_EQ(places, 1);
  }
}

TEST_F(RecordTest, AnotherCharacterTakesOverTheFansOfItsSide) {
  const auto global = MivoRoot::GetInstance<GameGlobalData>();
  global->SetCurGameRoleId(GameRoleID::Mivo);
  Record().SetGirlFans(10);
  Record().SetBoyFans(30);
  Record().SetLastContesGirltWin(true);
  Record().SetBounsItemList({"hat"});
  Record().SetBounsCount(2);
  for (int i = 0; i < 2; ++i) {
    global->SetCurGameRoleId(GameRoleID::Vade);
    EXPECT_EQ(Record().GirlFans(), 30);
    EXPECT_EQ(Record().BoyFans(), 10);
    EXPECT_FALSE(Record().LastContesGirltWin());
  }
  EXPECT_EQ(Stored()->bounsCount, 0);
  EXPECT_TRUE(Stored()->bounsItemList.empty());
}

TEST_F(RecordTest, TheRankingFindsTheFansOfOlderRecords) {
  Record().SetGirlFans(10);
  Record().SetBoyFans(30);
  Record().SetCharacterFans(0);
  MivoRoot::GetInstance<GameRoleStateModel>()->SetCurGameRoleId(GameRoleID::Vade);
  FrameLoop::Shutdown();
  Resources::Reset();
  Open("Empty");
  EXPECT_EQ(Record().CharacterFans(), 30);
}

// Opponents and new characters begin with it; makeup is their own.
TEST_F(RecordTest, ACharacterGetsItsFirstLooksBack) {
  const auto global = MivoRoot::GetInstance<GameGlobalData>();
  for (int i = 0; i < 2; ++i) global->InitRoleData();
  global->AddMakeupItem({MivoMakeupCategory::GirlHairColor, 7});
  global->curRoleInfos()->eyeball = 9;
  const auto basic = global->roleBasicInfos(GameRoleID::Mivo, true);
  EXPECT_EQ(basic->name, "Ava");
  EXPECT_EQ(global->curRoleInfos()->eyeball, basic->eyeball);
  EXPECT_EQ(global->MakeupItemIndex(MivoMakeupCategory::GirlHairColor), 7);
  EXPECT_FALSE(global->roleBasicInfos(GameRoleID::Vade, true));
  // Who is new begins with the first colours, which stay.
  EXPECT_TRUE(global->roleInfos(GameRoleID::Vade)->FindMakeupData(MivoMakeupCategory::BoyHairColor));
  EXPECT_EQ(MivoRoot::GetInstance<IGameDB>()->LoadState<GameRoleStateData>()->roleDB.size(), 2u);
}

TEST(GameGlobalData, NamesCoinsByFifties) {
  for (const auto& [coins, text] : std::initializer_list<std::pair<int, std::string>>{{0, "0_50"},
                                                                                      {50, "0_50"},
                                                                                      {51, "51_100"},
                                                                                      {100, "51_100"},
                                                                                      {25000, "24951_25000"},
                                                                                      {25001, "25000+"}}) {
    EXPECT_EQ(GameGlobalData::GetCoinsBallance(coins), text);
  }
}

// ---- Against a game server that is slow

// The start goes on without its answer, which then brings what the player has done on another phone.
class LateAnswerTest : public ProgramTest {
 protected:
  LateAnswerTest() {
    const auto shipped = Files::PackagedFolder(), package = Folder() / "package";
    std::filesystem::create_directory(package);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(shipped)) {
      const auto place = package / entry.path().lexically_relative(shipped);
      if (entry.is_directory()) {
        std::filesystem::create_directory(place);
      } else {
        std::filesystem::create_symlink(entry.path(), place);
      }
    }
    Files::Write(package / "resources/LocalFramework/Config/connection.json",
                 R"({"server":")" + server.Address() + R"(","syncType":"Continuous"})");
    Files::SetPackagedFolder(package);
    Send(GameRecordData());
    Preferences::Set("playerId", "1");
    server.web.Hold();
    Open("Empty");
  }

  void Send(const IStateData& row) { server.SetState(1, row.GetStateName(), ToJson(row)); }
  // Of the side that was played there, and of the other one.
  void SendFans(GameRoleID role, int own, int others) {
    GameRecordData record;
    record.characterFans = own;
    record.girlFans = role == GameRoleID::Mivo ? own : others;
    record.boyFans = role == GameRoleID::Mivo ? others : own;
    Send(record);
  }
  void Receive() {
    server.web.Release();
    WaitForSignal<SyncStatesSignal>();
  }

  GameServer server;
};

TEST_F(LateAnswerTest, TakesNoFinishedTask) {
  const auto control = GameChallengeControl::Instance();
  const auto shown = control->ChallengeDatas().front();  // by the map, when it comes
  const auto other = Record().GetState();
  other->currentChallengeData->SetComplete(MivoSceneID::DressUp);
  Send(*other);
  Receive();
  EXPECT_TRUE(control->ChallengeDatas().front()->CheckTaskComplete(MivoSceneID::DressUp));
  MivoRoot::GetInstance<MivoSceneCompleteSignal>()->Dispatch(MivoSceneID::DanceStudio);
  control->SetChallengeData(shown);
  EXPECT_TRUE(control->CurrentChallengeData()->CheckTaskComplete());
  EXPECT_EQ(control->CurrentChallengeData(), control->ChallengeDatas().front());
}

// What comes then is an old copy of this phone's own record.
TEST_F(LateAnswerTest, TakesNoTaskThatWasFinishedBeforeIt) {
  Receive();
  const int id = GameChallengeControl::Instance()->CurrentChallengeData()->m_id;
  const auto hasArrived = [&] {
    const auto sent = FromJson<GameRecordData>(server.States(1)["GameRecordState"]);
    return sent && sent.record->currentChallengeData && sent.record->currentChallengeData->m_id == id;
  };
  WaitFor(hasArrived);
  FrameLoop::Shutdown();
  Resources::Reset();
  server.web.Hold();
  Open("Empty");
  const auto control = GameChallengeControl::Instance();
  MivoRoot::GetInstance<MivoSceneCompleteSignal>()->Dispatch(MivoSceneID::DressUp);
  Receive();
  EXPECT_TRUE(control->ChallengeDatas().front()->CheckTaskComplete(MivoSceneID::DressUp));
  EXPECT_EQ(control->CurrentChallengeData(), control->ChallengeDatas().front());
}

// She has dressed on the other phone. The clothes of yesterday must not be saved over that.
TEST_F(LateAnswerTest, BringsTheClothesThatAreWornThere) {
  const auto role = MivoRoot::GetInstance<MivoRoleControl>()->GetOrCreateMainRole("Mivo", "Mivo", true);
  const auto model = MivoRoot::GetInstance<MivoDressStateModel>();
  const auto worn = [&] {
    const std::vector<std::string> ids = role->Dress()->GetAllDressIds();
    return std::set(ids.begin(), ids.end());
  };
  const std::set<std::string> yesterday = worn();
  role->Dress()->AddDressItem("girl_top_003_002");
  std::set<std::string> today = worn();
  Send(*model->GetState());
  role->Dress()->AddDressItem(std::vector(yesterday.begin(), yesterday.end()));
  ExpectExceptions();
  role->Dress()->AddDressItem("girl_hat_of_tomorrow");  // from a newer version: it would stay in the record
  ASSERT_NE(worn(), today);
  Receive();
  EXPECT_EQ(worn(), today);
  role->Dress()->AddDressItem("girl_hat_001_001");
  today.insert("girl_hat_001_001");
  const std::vector<std::string> saved = model->GetRoleDressItems(role->DressRecordKey());
  EXPECT_EQ(std::set(saved.begin(), saved.end()), today);
}

TEST_F(LateAnswerTest, TakesNoFansWhenTheOtherCharacterWasPlayedThere) {
  SendFans(GameRoleID::Vade, 500, 20);
  GameRoleStateData roles;
  roles.curGameRoleId = GameRoleID::Vade;
  Send(roles);
  Receive();
  EXPECT_EQ(Global().CurGameRoleId(), GameRoleID::Mivo) << "who is on the screen stays there";
  EXPECT_EQ(Global().Fans(), 500);
  Global().SetCurGameRoleId(GameRoleID::Vade);
  EXPECT_EQ(Global().Fans(), 500);
}

// Only one of the two records comes then.
TEST_F(LateAnswerTest, TakesNoFansWhenTheOtherCharacterIsPlayedHere) {
  SendFans(GameRoleID::Mivo, 500, 20);
  Global().SetCurGameRoleId(GameRoleID::Vade);
  Receive();
  EXPECT_EQ(Global().CurGameRoleId(), GameRoleID::Vade);
  EXPECT_EQ(Global().Fans(), 500);
}

TEST_F(LateAnswerTest, LocksNothingThatAVideoHasOpened) {
  Open("CoverPage");
  const auto clothes = MivoRoot::GetInstance<MivoDressStateModel>();
  clothes->TempUnlockItem("hat");
  Send(MivoDressStateData());
  Receive();
  EXPECT_TRUE(clothes->IsTempUnlocked("hat"));
}

}  // namespace
}  // namespace Game
