// Kills the game while it saves, takes over a newer database, and repairs its file.
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include "tests/data/DataTest.h"
#include "tests/support/SuddenEnd.h"

namespace Orvane {
namespace {

constexpr std::array kStates = {"currencyState", "GameRecordState", "matchState"};
constexpr int kSaves = 1000;

struct Saved {
  int state;
  int number;
};

class RepairingDB : public GameDB {
 public:
  using GameDB::GameDB;
  using GameDB::RepairLockedFile;
};

// Runs until it is killed. Saves count up; each is reported once it has returned.
[[noreturn]] void Play(int report, unsigned seed, int number) {
  std::mt19937 random(seed);
  const auto start = [&] {
    auto db = std::make_unique<RepairingDB>(DataObject{{"forceReset", random() % 2 == 0}});
    db->InitDB();
    return db;
  };
  auto db = start();
  while (true) {
    const unsigned choice = random() % 20;
    if (choice == 0) {
      db = start();
    } else if (choice == 1) {
      db->RepairLockedFile();
    } else {
      const Saved saved{static_cast<int>(random() % kStates.size()), ++number};
      // Now and then a large one, which takes several steps.
      const std::string filling(random() % 4 == 0 ? 20000 : 10, 'x');
      const std::string text = "{\"n\":" + std::to_string(number) + ",\"filling\":\"" + filling + "\"}";
      if (!db->UpdateState(kStates[static_cast<std::size_t>(saved.state)], text)) ::_exit(1);
      if (::write(report, &saved, sizeof saved) != sizeof saved) ::_exit(1);
    }
  }
}

class SuddenEndTest : public DataTest {};

TEST_F(SuddenEndTest, TheNextStartFindsEverySaveThatHadReturned) {
  std::mt19937 random(std::random_device{}());
  std::array<int, kStates.size()> last{};
  int number = 0;
  while (number < kSaves && !HasFailure()) {
    int report[2];
    ASSERT_EQ(::pipe(report), 0);
    const unsigned seed = random();
    const pid_t game = ::fork();
    if (game == 0) {
      Log::SetHandler([](const LogLine&) {});
      Play(report[1], seed, number);
    }
    ::close(report[1]);
    const auto readReport = [&] {
      Saved saved;
      if (::read(report[0], &saved, sizeof saved) != sizeof saved) return false;
      last[static_cast<std::size_t>(saved.state)] = number = saved.number;
      return true;
    };
    // After some of its saves, or while it starts.
    for (auto saves = random() % 20; saves > 0 && readReport(); --saves) {
    }
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 10'000));
    ::kill(game, SIGKILL);
    int status = 0;
    ::waitpid(game, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status)) << "the game failed by itself, seed " << seed;

    while (readReport()) {
    }
    ::close(report[0]);

    GameDB().InitDB();
    EXPECT_EQ(Sql("PRAGMA integrity_check"), "ok");
    for (const auto& file : std::filesystem::directory_iterator(File().parent_path())) {
      const std::string name = file.path().filename();
      EXPECT_FALSE(name[0] == '.' || name == "repaired.db") << "left by the killed game: " << name;
    }
    EXPECT_EQ(Sql("SELECT COUNT(*) FROM state"), "21");
    for (std::size_t i = 0; i < kStates.size(); ++i) {
      const std::string found =
          Sql(std::string("SELECT json_extract(state_data, '$.n') FROM state WHERE state_id = '") +
              kStates[i] + "'");
      const int value = found.empty() ? 0 : std::stoi(found);
      // The save that was going on may have come through or not.
      EXPECT_TRUE(value == last[i] || value == number + 1)
          << kStates[i] << " is " << value << ", not " << last[i] << "; seed " << seed;
      last[i] = value;
    }
    number += 1;
  }
}

TEST_F(SuddenEndTest, AnUpgradeOrRepairMayStopBeforeAnyCall) {
  int calls = 0;
  for (bool isThrough = false; !isThrough && !HasFailure(); ++calls) {
    const std::string text = "{\"n\":" + std::to_string(calls) + "}";
    ASSERT_TRUE(db->UpdateState("matchState", text));
    isThrough = SurvivesCalls(calls, [] {
      RepairingDB dying(DataObject{{"forceReset", true}});
      dying.InitDB();
      dying.RepairLockedFile();
    });
    GameDB().InitDB();
    EXPECT_EQ(Stored("matchState"), text) << "stopped before call " << calls;
  }
  EXPECT_GT(calls, 10);
}

// Either player's records are there, never some of both.
TEST_F(SuddenEndTest, AChangeOfPlayerMayStopBeforeAnyCall) {
  const std::string done = R"({"n":1})";
  for (const char* state : {"matchState", "teamState"}) ASSERT_TRUE(db->UpdateState(state, done));
  int calls = 0;
  for (bool isThrough = false; !isThrough && !HasFailure(); ++calls) {
    isThrough = SurvivesCalls(calls, [this] { db->SwitchPlayer("1", "7"); });
    GameDB().InitDB();
    const bool isNext = Stored("matchState") == "{}";
    EXPECT_TRUE(isNext || !isThrough);
    EXPECT_EQ(Stored("teamState"), isNext ? "{}" : done) << "stopped before call " << calls;
    if (isNext) db->SwitchPlayer("7", "1");
    EXPECT_EQ(Stored("matchState"), done);
  }
  EXPECT_GT(calls, 1);
}

}  // namespace
}  // namespace Orvane
