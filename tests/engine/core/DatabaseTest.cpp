#include "engine/core/Database.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <chrono>
#include <thread>

#include "engine/core/Files.h"
#include "tests/support/TestFolder.h"

namespace engine {
namespace {

class DatabaseTest : public testing::Test {
 protected:
  DatabaseTest() {
    OpenDatabase(file_, DatabaseMode::Create)
        .exec("CREATE TABLE state (state_id TEXT, state_data TEXT); INSERT INTO state VALUES ('a', 'old')");
  }

  const TestFolder folder_;
  const Files::Path file_ = folder_ / "it's a game.db";
};

TEST_F(DatabaseTest, OnlyCreateMakesAFile) {
  struct stat status {};
  ASSERT_EQ(::stat(file_.c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0600u);

  const Files::Path missing = folder_ / "missing.db";
  EXPECT_THROW(OpenDatabase(missing, DatabaseMode::Read), SQLite::Exception);
  EXPECT_THROW(OpenDatabase(missing, DatabaseMode::Write), SQLite::Exception);
  auto database = OpenDatabase(file_, DatabaseMode::Create);
  EXPECT_THROW(AttachDatabase(database, missing, "test"), SQLite::Exception);
  EXPECT_FALSE(Files::Exists(missing));
  EXPECT_THROW(OpenDatabase("", DatabaseMode::Write), SQLite::Exception);
}

TEST_F(DatabaseTest, AMisspeltColumnIsNoText) {
  auto database = OpenDatabase(file_, DatabaseMode::Write);
  EXPECT_THROW(database.execAndGet("SELECT \"nosuch_data\" FROM state"), SQLite::Exception);
  EXPECT_THROW(database.exec("CREATE INDEX i ON state (\"nosuch_data\")"), SQLite::Exception);
  EXPECT_THROW(OpenDatabase(file_, DatabaseMode::Read).exec("DELETE FROM state"), SQLite::Exception);
}

TEST_F(DatabaseTest, NamesAndPathsMayHoldQuotes) {
  const std::string table = "a\"; DROP TABLE state; --";
  auto other = OpenDatabase(folder_ / "other.db", DatabaseMode::Create);
  other.exec("CREATE TABLE " + QuoteName(table) + " (x)");
  EXPECT_TRUE(other.tableExists(table));

  AttachDatabase(other, file_, "test");
  EXPECT_EQ(other.execAndGet("SELECT state_data FROM test.state").getString(), "old");
  other.exec("DETACH DATABASE 'test'");
}

TEST_F(DatabaseTest, BusyIsWaitedForAndToldApart) {
  auto holder = OpenDatabase(file_, DatabaseMode::Write);
  holder.exec("BEGIN EXCLUSIVE");
  auto other = OpenDatabase(file_, DatabaseMode::Write);
  std::thread release([&] {
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    holder.exec("COMMIT");
  });
  EXPECT_EQ(other.exec("UPDATE state SET state_data = 'new'"), 1);
  release.join();

  const auto isBusy = [&](const char* statement) {
    try {
      other.exec(statement);
    } catch (const SQLite::Exception& error) {
      return IsBusy(error);
    }
    ADD_FAILURE() << "did not fail: " << statement;
    return false;
  };
  holder.exec("BEGIN IMMEDIATE");
  other.setBusyTimeout(0);
  EXPECT_TRUE(isBusy("UPDATE state SET state_data = 'newer'"));
  EXPECT_FALSE(isBusy("UPDATE nothing SET state_data = 'newer'"));
}

}  // namespace
}  // namespace engine
