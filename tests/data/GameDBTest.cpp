#include "data/GameDB.h"

#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <optional>
#include <thread>

#include "engine/device/Application.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

struct Settings : Stored<Settings, IStateData> {
  int level = 7;
  std::string note;

  void Members(MemberList& list) override {
    list("level", level);
    list("note", note);
  }
  std::string GetStateName() const override { return "settingsState"; }
  std::string ToLogString() const override { return note; }
};

struct Friend : Stored<Friend, ISharedData> {
  std::string id;
  int score = 0;

  Friend() = default;
  Friend(std::string id, int score) : id(std::move(id)), score(score) {}
  void Members(MemberList& list) override {
    list("id", id);
    list("score", score);
  }
  std::string GetTableName() const override { return "relationship_state"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override { return id; }
};

struct Item : Stored<Item, IConfigData> {
  std::string id;
  int quantity = 1;

  void Members(MemberList& list) override {
    list("id", id);
    list("quantity", quantity);
  }
  std::string GetTableName() const override { return "item_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override { return id; }
};

// What a careless statement or writer would trip over.
const std::string kHostile = "'); DROP TABLE state; -- \"quoted\" \\ \n\t\x01 ünï 舞 %_";

// Another program that does something, never ends it, and holds what it locks.
class OtherProgram {
 public:
  // Runs a statement on the file.
  OtherProgram(const std::filesystem::path& file, const std::string& statement)
      : OtherProgram([&](const auto& hold) {
          SQLite::Database database(file.string(), SQLite::OPEN_READWRITE);
          SQLite::Statement running(database, statement);
          running.executeStep();
          hold();
        }) {}
  explicit OtherProgram(const std::function<void(const std::function<void()>& hold)>& work) {
    int ready[2];
    if (::pipe(ready) != 0) ADD_FAILURE() << "no pipe";
    process_ = ::fork();
    if (process_ == 0) {
      work([&] {
        [[maybe_unused]] const auto written = ::write(ready[1], "r", 1);
        ::pause();
      });
      ::_exit(0);
    }
    char signal;
    EXPECT_EQ(::read(ready[0], &signal, 1), 1);
    ::close(ready[0]);
    ::close(ready[1]);
  }
  ~OtherProgram() {
    ::kill(process_, SIGKILL);
    ::waitpid(process_, nullptr, 0);
  }

 private:
  pid_t process_;
};

class GameDBTest : public DataTest {};

TEST_F(GameDBTest, KeepsStatesAndMarksThemForTheUpload) {
  EXPECT_EQ(db->LoadState<Settings>()->level, 7) << "defaults lie under the empty record that ships";
  Settings changed;
  changed.level = 8;
  changed.note = kHostile;
  EXPECT_TRUE(db->UpdateState(changed.GetStateName(), ToJson(changed)));
  EXPECT_EQ(db->LoadState<Settings>()->note, kHostile);
  EXPECT_EQ(Sql("SELECT state_sync FROM state WHERE state_id = 'settingsState'"), "1");
  EXPECT_TRUE(db->SyncState("settingsState", "{\"level\":9}"));
  EXPECT_EQ(db->LoadState<Settings>()->level, 9);
  EXPECT_EQ(Sql("SELECT state_sync FROM state WHERE state_id = 'settingsState'"), "0");

  EXPECT_FALSE(db->UpdateState(kHostile, "{}")) << "states are never added";
  EXPECT_EQ(Sql("SELECT COUNT(*) FROM state"), "21");
}

// One value that is none costs neither the other values nor its own text.
TEST_F(GameDBTest, KeepsWhatCanBeReadOfADamagedState) {
  constexpr char kDamaged[] = R"({"level":"high","note":"mine"})";
  Sql(std::string("UPDATE state SET state_data = '") + kDamaged + "' WHERE state_id = 'settingsState'");
  const auto settings = db->LoadState<Settings>();
  ASSERT_TRUE(settings);
  EXPECT_EQ(settings->note, "mine");
  EXPECT_EQ(settings->level, Settings().level);
  EXPECT_TRUE(HasLogged("settingsState: level: "));
  EXPECT_EQ(Files::ReadText(File().parent_path() / "settingsState.unreadable.json"), kDamaged);
}

TEST_F(GameDBTest, KeepsTheTextOfAStateThatCannotBeRead) {
  Sql("UPDATE state SET state_data = '{\"level\":\"high' WHERE state_id = 'settingsState'");
  EXPECT_EQ(db->LoadState<Settings>(), nullptr);
  EXPECT_TRUE(HasLogged("GameDB failed loading state: settingsState"));
  EXPECT_EQ(Files::ReadText(File().parent_path() / "settingsState.unreadable.json"), "{\"level\":\"high");

  // Another one that cannot be read takes no copy's place, and the same one needs no second copy.
  for (int i = 0; i < 2; ++i) {
    Sql("UPDATE state SET state_data = '{\"level\":\"higher' WHERE state_id = 'settingsState'");
    EXPECT_EQ(db->LoadState<Settings>(), nullptr);
  }
  EXPECT_THAT(Files::List(File().parent_path()),
              testing::IsSupersetOf({"settingsState.unreadable.json", "settingsState.unreadable-2.json"}));
  EXPECT_EQ(Files::ReadText(File().parent_path() / "settingsState.unreadable.json"), "{\"level\":\"high");
  EXPECT_FALSE(Files::Exists(File().parent_path() / "settingsState.unreadable-3.json"));
  EXPECT_TRUE(db->UpdateState("settingsState", "{}"));

  Sql("DELETE FROM state WHERE state_id = 'settingsState'");
  EXPECT_EQ(db->LoadState<Settings>(), nullptr);
}

TEST_F(GameDBTest, ReplacesNoStateThatItCouldNotPutAside) {
  Sql("UPDATE state SET state_data = '{\"level\":\"high\"}' WHERE state_id = 'settingsState'");
  // The copy cannot be written there, as on a full disk.
  const auto copy = File().parent_path() / "settingsState.unreadable.json";
  std::filesystem::create_directory(copy);
  EXPECT_TRUE(db->LoadState<Settings>());
  EXPECT_FALSE(db->HasLostSave());
  EXPECT_FALSE(db->UpdateState("settingsState", "{}"));
  EXPECT_TRUE(db->HasLostSave());
  EXPECT_TRUE(db->UpdateState("progressState", "{}"));
  EXPECT_EQ(Stored("settingsState"), "{\"level\":\"high\"}");

  std::filesystem::remove(copy);
  EXPECT_TRUE(db->StoreLost()) << "there is room again";
  EXPECT_EQ(Files::ReadText(copy), "{\"level\":\"high\"}");
  EXPECT_EQ(Stored("settingsState"), "{}");
}

TEST_F(GameDBTest, KnowsThatAFileCannotBeWritten) {
  ForbidWriting();
  db->InitDB();
  EXPECT_EQ(db->LoadState<Settings>()->level, 7);
  int runs = 0;
  EXPECT_FALSE(db->Batch([&] {
    ++runs;
    EXPECT_FALSE(db->UpdateState("settingsState", "{}"));
  }));
  EXPECT_EQ(runs, 1) << "the game goes on";
  EXPECT_TRUE(db->HasLostSave());
}

// As on a disk that is full at this moment. A record that is needed only now could not be saved for as long
// as the game runs if it could not be read.
TEST_F(GameDBTest, ReadsOnInABatchThatWasUndone) {
  Sql("CREATE TRIGGER full BEFORE UPDATE ON state WHEN new.state_id = 'progressState' "
      "BEGIN SELECT RAISE(ROLLBACK, 'full'); END");
  EXPECT_FALSE(db->Batch([&] {
    EXPECT_FALSE(db->UpdateState("progressState", "{}"));
    EXPECT_TRUE(db->LoadState<Settings>());
    EXPECT_FALSE(db->UpdateState("settingsState", "{\"level\":1}"));
  }));
  EXPECT_EQ(db->LoadState<Settings>()->level, 7) << "the rest of a batch is not stored alone";
  Sql("DROP TRIGGER full");
  EXPECT_TRUE(db->UpdateState("settingsState", "{\"level\":2}"));
}

// As on a disk that was full for a while.
TEST_F(GameDBTest, StoresWhatWasLostOnceItCan) {
  const auto play = [&](int level) {
    EXPECT_TRUE(db->UpdateState("settingsState", "{}"));
    EXPECT_TRUE(db->UpdateSharedState(Friend("ann", 3)));
    ForbidWriting();
    EXPECT_FALSE(db->Batch([&] {
      db->UpdateState("settingsState", "{\"level\":1}");
      db->UpdateSharedState(Friend("bob", level));
    }));
    EXPECT_FALSE(db->UpdateState("settingsState", "{\"level\":" + std::to_string(level) + "}"));
    EXPECT_FALSE(db->DeleteSharedState(Friend("ann", 3)));
    EXPECT_FALSE(db->StoreLost());
    AllowWriting();
  };
  const auto expect = [&](int level) {
    EXPECT_EQ(db->LoadState<Settings>()->level, level);
    const auto friends = db->LoadSharedState<Friend>();
    ASSERT_THAT(friends, SizeIs(1));
    EXPECT_EQ(friends[0]->id, "bob");
    EXPECT_EQ(friends[0]->score, level);
  };
  play(2);
  EXPECT_TRUE(db->StoreLost());
  expect(2);
  play(3);
  EXPECT_TRUE(db->UpdateState("progressState", "{}")) << "another record finds room";
  expect(3);
  play(4);
  db->Terminate();
  expect(4);
}

// A player would lose what the wrong value takes the place of.
TEST_F(GameDBTest, AServerReplacesNoValueByOneOfAnotherKind) {
  constexpr char kOwn[] = R"({"level":8,"note":"mine","more":{"a":null,"b":1}})";
  EXPECT_TRUE(db->UpdateState("settingsState", kOwn));
  for (const char* wrong : {R"({"level":"9"})", R"({"more":{"b":[]}})", R"({"more":7})", "[]"}) {
    db->SetSyncStatus(SyncStatus::Outdated, SyncStatus::Updated);
    EXPECT_FALSE(db->SyncState("settingsState", wrong)) << wrong;
    EXPECT_EQ(Stored("settingsState"), kOwn);
    EXPECT_TRUE(db->GetOutdatedData().playerData.Has("settingsState")) << "the server gets the player's";
  }
  EXPECT_TRUE(db->SyncState("settingsState", R"({"new":[],"level":9,"more":{"a":2,"b":null}})"));
  EXPECT_EQ(db->LoadState<Settings>()->level, 9);
}

TEST_F(GameDBTest, KnowsThatItsFileIsGone) {
  const auto elsewhere = File().string() + ".away";
  std::filesystem::rename(File(), elsewhere);
  EXPECT_EQ(db->LoadState<Settings>(), nullptr);
  EXPECT_FALSE(db->HasLostSave()) << "so far the player has lost nothing";
  EXPECT_FALSE(db->UpdateSharedState(Friend("ann", 3)));
  EXPECT_TRUE(db->HasLostSave());
}

// Each would write its own records over the other's.
TEST_F(GameDBTest, RefusesASecondGameOnThePlayersFolder) {
  Files::SetPersistentFolder(Folder() / "other player");
  const auto lock = Files::PersistentFolder() / "running";
  {
    const OtherProgram game([&](const auto& hold) {
      ::flock(::open(lock.c_str(), O_RDWR | O_CREAT, 0600), LOCK_EX);
      hold();
    });
    try {
      GameDB().InitDB();
      ADD_FAILURE() << "two games play";
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), "The game is already running.");
    }
    EXPECT_FALSE(Files::Exists(File())) << "it has touched nothing";
  }
  GameDB first, second;
  first.InitDB();
  second.InitDB();  // of this very program
}

// A large program needs a moment to end, and the player starts it again at once.
TEST_F(GameDBTest, WaitsForAGameThatIsEnding) {
  Files::SetPersistentFolder(Folder() / "other player");
  const auto lock = Files::PersistentFolder() / "running";
  std::optional<OtherProgram> game(std::in_place, [&](const auto& hold) {
    ::flock(::open(lock.c_str(), O_RDWR | O_CREAT, 0600), LOCK_EX);
    hold();
  });
  const std::jthread end([&] {
    std::this_thread::sleep_for(std::chrono::milliseconds(1500));
    game.reset();
  });
  EXPECT_NO_THROW(GameDB().InitDB());
}

TEST_F(GameDBTest, KeepsNotesOfTheSyncButNoToken) {
  for (const char* key : {"playerId", "lastStateUpdate", "lastConfigUpdate", "lastSharedStateUpdate",
                          "maxProgress", "createdDate", "configVersion"}) {
    EXPECT_TRUE(db->SaveSyncInfo(key, db->LoadSyncInfo(key))) << key << " does not ship";
  }
  EXPECT_EQ(db->LoadSyncInfo("lastConfigUpdate"), "2015-01-01T12:00:00Z");
  EXPECT_TRUE(db->SaveSyncInfo("playerId", kHostile));
  EXPECT_EQ(db->LoadSyncInfo("playerId"), kHostile);
  EXPECT_FALSE(db->SaveSyncInfo("news", "1"));
  EXPECT_EQ(db->LoadSyncInfo("news"), "");
  EXPECT_TRUE(HasLogged("Missing key in sync_info table :news"));

  Restart(DataObject{{"debugQueries", true}});
  EXPECT_TRUE(db->SaveSyncInfo("token", "s3cret"));
  EXPECT_EQ(db->LoadSyncInfo("token"), "s3cret");
  EXPECT_FALSE(HasLogged("s3cret"));
  EXPECT_THAT(Files::ReadText(File()).value(), Not(HasSubstr("s3cret")));
  Restart();
  EXPECT_EQ(db->LoadSyncInfo("token"), "");
}

TEST_F(GameDBTest, OneBadRowEmptiesAConfigTableButNotASharedOne) {
  EXPECT_THAT(db->LoadConfig<Item>(), IsEmpty());
  EXPECT_TRUE(db->SaveConfig("item_config", kHostile, "{\"id\":\"hat\"}"));
  EXPECT_TRUE(db->SaveConfig("item_config", kHostile, "{\"id\":\"cap\",\"quantity\":3}")) << "the same row";
  ASSERT_THAT(db->LoadConfig<Item>(), SizeIs(1));
  EXPECT_EQ(db->LoadConfig<Item>()[0]->quantity, 3);
  db->SaveConfig("item_config", "bad", "{\"quantity\":0.5}");
  EXPECT_THAT(db->LoadConfig<Item>(), IsEmpty());
  EXPECT_TRUE(HasLogged("Item:GameDB Loading config item failed by model exception:\nException message: "));

  EXPECT_TRUE(db->UpdateSharedState(Friend("ann", 3)));
  Sql("INSERT INTO relationship_state VALUES ('bad', '[]', 0)");
  EXPECT_TRUE(db->UpdateSharedState(Friend(kHostile, 4)));
  const auto friends = db->LoadSharedState<Friend>();
  ASSERT_THAT(friends, SizeIs(2));
  EXPECT_EQ(friends[1]->id, kHostile);
  EXPECT_TRUE(HasLogged("Skipped item: []"));

  EXPECT_TRUE(db->DeleteSharedState(*friends[1]));
  EXPECT_FALSE(db->DeleteSharedState(*friends[1]));
  EXPECT_TRUE(db->ClearSharedStateData<Friend>());
  EXPECT_TRUE(HasLogged("Clear shared table \"relationship_state\" - 2 rows"));
  EXPECT_THAT(db->LoadSharedState<Friend>(), IsEmpty());
}

TEST_F(GameDBTest, AServerCannotWriteBesideItsTables) {
  for (const std::string& table :
       {"state", "sync_info", "event_state", "nosuch_config", "item_config\" --", ""}) {
    EXPECT_FALSE(db->SaveConfig(table, "settingsState", "{}")) << table;
    EXPECT_TRUE(HasLogged("GameDB - Skipping save of non existing config table: " + table));
  }
  for (const std::string& table :
       {"state", "sync_info", "item_config", "nosuch_state", "event_state\" --", ""}) {
    EXPECT_FALSE(db->SaveSharedState(table, "settingsState", "{}")) << table;
  }
  EXPECT_TRUE(db->SaveSharedState("event_state", "spring", "{}"));
  EXPECT_EQ(Sql("SELECT COUNT(*) FROM event_state WHERE event_state_sync IS NULL"), "1")
      << "what the server sent is not sent back";
}

TEST_F(GameDBTest, StoresABatchAsAWholeOrNotAtAll) {
  const auto save = [&](int count) {
    for (int i = 0; i < count; ++i) EXPECT_TRUE(db->SaveConfig("item_config", std::to_string(i), "{}"));
  };
  EXPECT_TRUE(db->Batch([&] {
    save(300);
    EXPECT_EQ(db->LoadConfig<Item>().size(), 300u) << "what the batch has changed can be read in it";
  }));
  const auto fail = [&] {
    db->Batch([&] {
      Sql(File(), "SELECT 1");
      db->SyncState("settingsState", "{\"level\":1}");
      throw std::runtime_error("cut short");
    });
  };
  EXPECT_THROW(fail(), std::runtime_error);
  EXPECT_EQ(db->LoadState<Settings>()->level, 7);
  EXPECT_TRUE(db->Batch([&] {
    EXPECT_THROW(fail(), std::runtime_error);
    save(301);
  }));
  EXPECT_EQ(db->LoadState<Settings>()->level, 7) << "a batch inside another one is undone alone";
  EXPECT_EQ(db->LoadConfig<Item>().size(), 301u);
  EXPECT_TRUE(db->UpdateState("settingsState", "{\"level\":2}")) << "the next operation stands alone again";
  EXPECT_EQ(db->LoadState<Settings>()->level, 2);
}

// A fault of the game, not of the disk: the player, who plays on with what was done by then, needs no
// warning.
TEST_F(GameDBTest, TheNextSaveBringsWhatABatchHasDoneBeforeAFault) {
  const auto fail = [&] {
    db->Batch([&] {
      db->UpdateState("settingsState", "{\"level\":1}");
      throw std::runtime_error("cut short");
    });
  };
  EXPECT_THROW(fail(), std::runtime_error);
  EXPECT_FALSE(db->HasLostSave());
  EXPECT_TRUE(db->UpdateState("progressState", "{}"));
  EXPECT_EQ(db->LoadState<Settings>()->level, 1);
}

TEST_F(GameDBTest, MovesTheFlagsOfAnUpload) {
  db->UpdateState("settingsState", "{\"level\":1}");
  db->UpdateSharedState(Friend("ann", 3));
  db->SyncSharedState(Friend("bob", 4));
  const SyncUpdates updates = db->GetOutdatedData();
  EXPECT_EQ(ToJson(updates),
            "{\"playerData\":{\"settingsState\":\"{\\\"level\\\":1}\"},"
            "\"listStateData\":{\"relationship_state\":[\"{\\\"id\\\":\\\"ann\\\",\\\"score\\\":3}\"]}}");
  EXPECT_TRUE(db->GetOutdatedData().playerData.Empty()) << "it is on its way";

  // Nobody answered before the game ended.
  Restart();
  EXPECT_EQ(db->GetOutdatedData().listStateData.Size(), 1u);

  // A change during the upload is not in it.
  db->UpdateState("settingsState", "{\"level\":2}");
  db->SetSyncStatus(SyncStatus::InProgress, SyncStatus::Updated);
  TextMap<std::string> outdated;
  EXPECT_EQ(db->GetOutdatedData(outdated), 1);
  EXPECT_EQ(outdated.At("settingsState"), "{\"level\":2}");

  EXPECT_TRUE(db->SetStateDataAsOutdated());
  outdated.Clear();
  EXPECT_EQ(db->GetOutdatedData(outdated), 20) << "all but the one in progress";
}

TEST_F(GameDBTest, RegistersATableThatTheShippedFileLacks) {
  EXPECT_FALSE(db->RegisterAndInitSharedState("event_state"));
  EXPECT_TRUE(db->RegisterAndInitSharedState("team_chat"));
  EXPECT_FALSE(db->RegisterAndInitSharedState("team_chat"));
  EXPECT_THAT(db->GetAllStateTableNames(), ElementsAre("event_state", "level_state", "relationship_state",
                                                       "relationship_score_state", "request_state"));
  EXPECT_THAT(db->GetAllConfigTableNames(), SizeIs(13));
}

TEST_F(GameDBTest, GivesUpAfterThreeAttempts) {
  Sql("ALTER TABLE event_state RENAME TO lost");
  EXPECT_FALSE(db->SaveSharedState("event_state", "spring", "{}"));
  int attempts = 0;
  for (const auto& line : Logged()) attempts += line.text.find("due error (not fixed)") != std::string::npos;
  EXPECT_EQ(attempts, 3) << "a row that could not be updated is not added";
  EXPECT_TRUE(HasLogged("GameDB Failed to perform query 3 times. Canceling query."));
}

TEST_F(GameDBTest, SavesInAFileThatAnotherProgramHoldsLocked) {
  db->UpdateState("settingsState", "{\"level\":3}");
  auto reader = std::make_optional<OtherProgram>(File(), "SELECT * FROM state");
  EXPECT_TRUE(db->UpdateState("settingsState", "{\"level\":4}"));
  EXPECT_TRUE(HasLogged("GameDB Query failed due locked database, attempting to fix #1"));
  EXPECT_EQ(db->LoadState<Settings>()->level, 4);
  EXPECT_EQ(Sql(File().string() + "2", "SELECT state_data FROM state WHERE state_id = 'settingsState'"),
            "{\"level\":3}");
  reader.reset();
  EXPECT_EQ(db->LoadState<Settings>()->level, 4);

  const OtherProgram writer(File(), "BEGIN EXCLUSIVE");
  const auto state = db->LoadState<Settings>();
  ASSERT_TRUE(state) << "the game would go on with an empty record and save it";
  EXPECT_EQ(state->level, 4);
}

TEST_F(GameDBTest, UsesTablesThatAnotherProgramHoldsLocked) {
  EXPECT_TRUE(db->UpdateSharedState(Friend("ann", 3)));
  EXPECT_TRUE(db->SaveConfig("item_config", "hat", "{\"id\":\"hat\"}"));
  {
    const OtherProgram writer(File(), "BEGIN EXCLUSIVE");
    EXPECT_THAT(db->LoadSharedState<Friend>(), SizeIs(1)) << "a new record would take the stored one's place";
  }
  {
    const OtherProgram writer(File(), "BEGIN EXCLUSIVE");
    EXPECT_THAT(db->LoadConfig<Item>(), SizeIs(1));
  }
  const OtherProgram writer(File(), "BEGIN EXCLUSIVE");
  EXPECT_TRUE(db->UpdateSharedState(Friend("bob", 4)));
}

// ---- Starting with a newer shipped file, or without one

class GameDBUpgradeTest : public DataTest {
 protected:
  GameDBUpgradeTest() {
    Ship(1);
    db->UpdateState("settingsState", "{\"level\":3}");
    db->UpdateSharedState(Friend("ann", 3));
    db->SaveSyncInfo("playerId", "77");
    Sql("INSERT INTO state VALUES ('ownState', '{}', 0)");
    Sql("DELETE FROM state WHERE state_id = 'matchState'");
  }

  // A package with that version of the content.
  void Ship(int version) {
    const auto shipped = Folder() / "package/DB/game.db";
    ASSERT_TRUE(Files::Copy(kShippedFolder / "DB/game.db", shipped));
    Sql(shipped, "UPDATE db_version SET db_version_version = " + std::to_string(version));
    Sql(shipped, "INSERT INTO item_config VALUES ('new', '{\"id\":\"new\"}')");
    Files::SetPackagedFolder(Folder() / "package");
  }

  void ExpectStates() {
    EXPECT_EQ(db->LoadState<Settings>()->level, 3);
    EXPECT_EQ(Sql("SELECT COUNT(*) FROM state WHERE state_id = 'ownState'"), "1");
  }
};

TEST_F(GameDBUpgradeTest, CarriesTheStatesOverAndTakesTheRestFromTheShippedFile) {
  Ship(4);
  Files::Write(File().parent_path() / "tempDBCopy.db", "left by an upgrade that was cut short");
  Files::Write(File().parent_path() / "tempDBCopy.db-journal", "and its journal");
  Restart();
  ExpectStates();
  EXPECT_EQ(Sql("SELECT db_version_version FROM db_version"), "4");
  EXPECT_THAT(db->LoadConfig<Item>(), SizeIs(1));
  EXPECT_THAT(db->LoadSharedState<Friend>(), IsEmpty());
  EXPECT_EQ(db->LoadSyncInfo("playerId"), "");
  EXPECT_EQ(Sql("SELECT COUNT(*) FROM state"), "22")
      << "the shipped row that the player's file lacked is there";
  EXPECT_THAT(Files::List(File().parent_path()), testing::Each(Not(HasSubstr("temp"))));
}

TEST_F(GameDBUpgradeTest, LeavesANewerFileAlone) {
  Sql("UPDATE db_version SET db_version_version = 5");
  Ship(4);
  Restart();
  EXPECT_THAT(db->LoadConfig<Item>(), IsEmpty());
  EXPECT_THAT(db->LoadSharedState<Friend>(), SizeIs(1));
  Restart(DataObject{{"forceReset", true}});
  EXPECT_THAT(db->LoadConfig<Item>(), SizeIs(1));
  ExpectStates();
}

TEST_F(GameDBUpgradeTest, NeverReplacesStatesThatItCouldNotCarryOver) {
  Ship(4);
  Sql("ALTER TABLE state ADD COLUMN state_note TEXT");
  Restart();
  ExpectStates();
  EXPECT_EQ(Sql("SELECT db_version_version FROM db_version"), "1");
  Sql("ALTER TABLE state DROP COLUMN state_note");
  Restart();
  ExpectStates();
  EXPECT_EQ(Sql("SELECT db_version_version FROM db_version"), "4") << "the next start tries again";
}

TEST_F(GameDBUpgradeTest, SavesTheStatesOfAFileThatLacksItsEnd) {
  const std::string filling(3000, 'x');
  Sql("UPDATE state SET state_data = '{\"level\":3,\"note\":\"" + filling + "\"}'");
  const std::string whole = Files::ReadText(File()).value();
  // Of less than a page, the damaged rows would be taken over as they are.
  for (const double lost : {0.9, 1.0, 5.0, 10.0}) {
    Files::Write(File(), whole.substr(0, whole.size() - static_cast<std::size_t>(lost * 4096)));
    Restart();
    EXPECT_EQ(Sql("PRAGMA integrity_check"), "ok");
    const int rescued = std::stoi(Sql("SELECT COUNT(*) FROM state WHERE state_data LIKE '%x%'"));
    EXPECT_GE(rescued, 21 - static_cast<int>(lost) - 1) << lost;
    EXPECT_TRUE(db->UpdateState("GameRoleState", "{}"));
  }
}

// Overwrites the page of the file that holds the text.
void Damage(const std::filesystem::path& file, const std::string& text) {
  std::string bytes = Files::ReadText(file).value();
  const std::size_t page = bytes.find(text) / 4096 * 4096;
  ASSERT_GT(page, 0u);
  Files::Write(file, bytes.replace(page, 4096, std::string(4096, '?')));
}

TEST_F(GameDBUpgradeTest, SavesTheStatesThatADamagedFileStillHas) {
  // Large ones have pages of their own, and one of them several.
  const std::string filling(3000, 'x');
  Sql("UPDATE state SET state_data = '{\"level\":3,\"note\":\"' || state_id || '" + filling + "\"}'");
  const std::string half(10'000, 'y');
  Sql("UPDATE state SET state_data = '" + half + "middle" + half + "' WHERE state_id = 'teamState'");
  Damage(File(), "GameRoleState" + filling);
  Damage(File(), "yymiddle");
  Restart();
  ExpectStates();
  EXPECT_EQ(Sql("PRAGMA integrity_check"), "ok");
  EXPECT_EQ(Sql("SELECT length(state_data) FROM state WHERE state_id = 'teamState'"), "2") << "as it ships";
  EXPECT_GE(std::stoi(Sql("SELECT COUNT(*) FROM state WHERE state_data LIKE '%x%'")), 18);
  EXPECT_TRUE(db->UpdateState("GameRoleState", "{}")) << "what was lost can be saved again";
  EXPECT_TRUE(Files::Exists(File().string() + ".unreadable"));
}

TEST_F(GameDBUpgradeTest, MendsAFileInWhichNoStateCanBeFound) {
  for (const std::string column : {"state_data", "state_sync"}) {
    Sql("ALTER TABLE state RENAME COLUMN " + column + " TO damaged");
    Restart();
    ExpectStates();
    EXPECT_TRUE(db->UpdateState("settingsState", "{\"level\":3}")) << column;
  }
}

TEST_F(GameDBUpgradeTest, TakesABusyFileForNoOldOne) {
  ForgetLog();
  {
    const OtherProgram writer(File(), "BEGIN EXCLUSIVE");
    Restart();
  }
  EXPECT_FALSE(HasLogged("GameDB Found newer version"));
  EXPECT_THAT(db->LoadSharedState<Friend>(), SizeIs(1));
}

TEST_F(GameDBUpgradeTest, StartsWithWhateverThereIs) {
  Files::SetPackagedFolder(Folder() / "nothing");
  Restart(DataObject{{"forceReset", true}});
  ExpectStates();

  Ship(4);
  Files::Write(File(),
               "no database at all, but as long as the header of one, so that nobody takes it for new.....");
  Restart();
  EXPECT_EQ(db->LoadState<Settings>()->level, 7);
  EXPECT_TRUE(Files::Exists(File().string() + ".unreadable"));

  Files::Delete(File());
  Files::Delete(File().parent_path() / "AndroidTemp/game.db");
  Files::SetPackagedFolder(Folder() / "nothing");
  EXPECT_THROW(GameDB().InitDB(), MissingDatabase);
}

TEST_F(GameDBUpgradeTest, TakesNothingFromADamagedPackage) {
  Ship(4);
  const auto shipped = Files::PackagedFolder() / "DB/game.db";
  Damage(shipped, "playerId");
  Restart();
  ExpectStates();
  EXPECT_THAT(db->LoadSharedState<Friend>(), SizeIs(1));
  EXPECT_EQ(Sql("SELECT db_version_version FROM db_version"), "1");

  // Nobody can play with any of these.
  const std::string damaged = Files::ReadText(shipped).value();
  for (const std::string& text : {damaged, damaged.substr(0, 5000), std::string(), std::string("nonsense")}) {
    Files::Delete(File());
    Files::Write(shipped, text);
    EXPECT_THROW(GameDB().InitDB(), MissingDatabase) << text.size();
  }
}

TEST_F(GameDBTest, LetsOnlyTheEditorDelete) {
  EXPECT_THROW(db->DeleteConfig("reward_config", "gifts"), AssertionFailed);
  EXPECT_THROW(db->DeleteAllStateRawDatas("state"), AssertionFailed);
  EXPECT_EQ(Sql("SELECT COUNT(*) FROM reward_config"), "1");

  Application::Simulate(Application::Simulated{.isEditor = true});
  EXPECT_TRUE(db->DeleteConfig("reward_config", "gifts"));
  EXPECT_FALSE(db->DeleteConfig("reward_config", "gifts"));
  EXPECT_FALSE(db->DeleteAllConfigs("nosuch_config"));
  db->IncrementLocalDBVersion();
  EXPECT_EQ(Sql("SELECT db_version_version FROM db_version"), "2");
  Application::Simulate({});

  StateRawData row = db->LoadStateRawData().at(0);
  row.ID = "renamed";
  EXPECT_TRUE(db->SaveStateRawData("state", row));
  EXPECT_TRUE(db->SaveStateRawData("state", StateRawData("added")));
  EXPECT_THAT(db->LoadStateRawData(), SizeIs(22));
  EXPECT_FALSE(db->SaveStateRawData("nosuch", row));
}

}  // namespace
}  // namespace Orvane
