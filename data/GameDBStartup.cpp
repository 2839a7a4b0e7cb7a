// How the player's file is found, made and brought up to date. It is replaced only as a whole, and only by a
// file that has all of the player's states: whenever the program ends, the next start finds a file to go on
// with.
#include <fcntl.h>
#include <sqlite3.h>
#include <SQLiteCpp/VariadicBind.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>
#include <set>
#include <thread>

#include "data/GameDB.h"
#include "engine/core/Files.h"
#include "engine/core/Format.h"
#include "engine/device/Application.h"
#include "foundation/AssetUtils.h"
#include "foundation/CoreLogger.h"

namespace Orvane {
namespace {

constexpr char kDbName[] = "game.db";
constexpr char kShippedFile[] = "DB/game.db";
constexpr char kCannotWrite[] = "The game cannot save anything here:\n";  // the player reads it
// For a game that was just closed, or killed.
constexpr std::chrono::seconds kLongestEnd{5};

// A journal that is left behind would be taken for a part of the next file of that name.
void DeleteJournal(const std::filesystem::path& file) {
  Files::Delete(file.string() + "-journal");
}

void ExecuteDBCommand(SQLite::Database& database, const std::string& sql) {
  database.exec(sql);
  CoreLogger::LogInfo("GameDB - " + sql);
}

bool IsDamage(const SQLite::Exception& error) {
  const int reason = error.getErrorCode() & 0xff;
  return reason == SQLITE_NOTADB || reason == SQLITE_CORRUPT;
}

enum class Condition {
  Sound,
  WithoutStates,  // as a file it is whole, but its states cannot be read: a table or column is missing
  Damaged,
};

// What a database file is good for, in doubt for everything. Its version says nothing about that: it can
// mostly be read from a damaged file, too.
Condition Judge(const std::filesystem::path& file) {
  try {
    auto database = OpenDatabase(file, DatabaseMode::Write);
    if (database.execAndGet("PRAGMA quick_check(1)").getString() != "ok") return Condition::Damaged;
    SQLite::Statement states(database, "SELECT state_id, state_data, state_sync FROM state");
    while (states.executeStep()) {
    }
    return Condition::Sound;
  } catch (const SQLite::Exception& error) {
    if (IsDamage(error)) return Condition::Damaged;
    const bool isMissing = (error.getErrorCode() & 0xff) == SQLITE_ERROR;
    return isMissing ? Condition::WithoutStates : Condition::Sound;
  }
}

// The rows of a damaged table. Reading ends at the first damaged page, so it is read from both ends.
std::set<std::int64_t> FindStates(SQLite::Database& damaged) {
  std::set<std::int64_t> rows;
  for (const char* order : {"ASC", "DESC"}) {
    try {
      SQLite::Statement row(damaged, std::string("SELECT rowid FROM state ORDER BY rowid ") + order);
      while (row.executeStep()) rows.insert(row.getColumn(0).getInt64());
    } catch (const SQLite::Exception&) {
    }
  }
  return rows;
}

struct State {
  std::string id, data;
  int sync;
};

std::vector<State> ReadSoundStates(SQLite::Database& damaged) {
  std::vector<State> states;
  for (const std::int64_t row : FindStates(damaged)) {
    try {
      SQLite::Statement state(damaged, "SELECT state_id, state_data, state_sync FROM state WHERE rowid = ?");
      SQLite::bind(state, row);
      if (state.executeStep()) states.push_back({state.getColumn(0), state.getColumn(1), state.getColumn(2)});
    } catch (const SQLite::Exception&) {
      // This one is lost.
    }
  }
  return states;
}

}  // namespace

void GameDB::ClaimFolder() {
  static struct {
    Path folder;
    int file = -1;
  } claimed;
  const Path folder = Files::PersistentFolder();
  if (claimed.file >= 0 && claimed.folder == folder) return;
  const int file = Files::MakeFolder(folder)
                       ? ::open((folder / "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)
                       : -1;
  // Nothing could be saved there either.
  if (file < 0) throw std::runtime_error(kCannotWrite + folder.string() + ": " + std::strerror(errno));
  // The system lets go of the file however the program ends, though it may first have to write a picture of
  // its memory.
  const auto end = std::chrono::steady_clock::now() + kLongestEnd;
  while (::flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    if (std::chrono::steady_clock::now() > end) {
      ::close(file);
      throw std::runtime_error("The game is already running.");
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
  }
  if (claimed.file >= 0) ::close(claimed.file);
  claimed = {folder, file};
}

void GameDB::InitDB() {
  ClaimFolder();
  dbFolder_ = Files::PersistentFolder() / "DB";
  dbPath_ = dbFolder_ / kDbName;
  Files::DeleteLeftovers(dbFolder_);
  Files::Delete(dbFolder_ / kRepairedFile);

  const int shippedVersion = FindShippedFile();
  if (IsOutdated(shippedVersion)) {
    if (shippedVersion == 0) {
      CoreLogger::LogError("GameDB - there is no shipped database to take newer configs from");
    } else {
      CoreLogger::LogInfo(
          "GameDB Found newer version of database in assest, storing current state and updating new configs");
      TableCopyFlow(dbStreamingAsset_, dbPath_);
    }
  }
  if (!Files::Exists(dbPath_)) {
    if (shippedVersion == 0 || Judge(dbStreamingAsset_) == Condition::Damaged) DownloadDefaultDB();
    DeleteJournal(dbPath_);
    if (!Files::Copy(dbStreamingAsset_, dbPath_)) {
      throw std::runtime_error(kCannotWrite + dbPath_.string() + ": " + std::strerror(errno));
    }
    CoreLogger::LogInfo("GameDB No local DB copy over the source db");
  }
  SetupDbConnectionAndStatus();
}

int GameDB::FindShippedFile() {
  dbStreamingAsset_ = Files::PackagedFolder() / kShippedFile;
  if (Application::Platform() == RuntimePlatform::Android) {
    // There the package is an archive, whose files cannot be opened.
    const Path copy = dbFolder_ / "AndroidTemp" / kDbName;
    std::error_code ignored;
    std::filesystem::create_directories(copy.parent_path(), ignored);
    Files::DeleteLeftovers(copy.parent_path());
    if (AssetUtils::CopyStreamingAssetsFile(kShippedFile, copy)) {
      dbStreamingAsset_ = copy;
      CoreLogger::LogInfo("GameDB Android: Copied DB from streaming assets to temp folder:" + copy.string());
    } else {
      CoreLogger::LogError("GameDB Android: Faield to copy streaing asset to temp folde:" +
                           dbStreamingAsset_.string());
    }
  }
  if (!Files::Exists(dbStreamingAsset_)) {
    CoreLogger::LogInfo("GameDB Not found streaing asset:" + dbStreamingAsset_.string());
    return 0;
  }
  const int version = CheckDBVersion(dbStreamingAsset_);
  CoreLogger::LogInfo(
      Format("GameDB Found streaming asset: {0} version={1}", dbStreamingAsset_.string(), version));
  return version;
}

bool GameDB::IsOutdated(int shippedVersion) {
  bool isOld = forceReset_;
  if (Files::Exists(dbPath_)) {
    const int version = CheckDBVersion(dbPath_);
    CoreLogger::LogInfo(Format("GameDB Found db: {0} vesion ={1}", dbPath_.string(), version));
    isOld = isOld || version == 0 || (version > 0 && version < shippedVersion);
    if (!isOld && Judge(dbPath_) != Condition::Sound) {
      CoreLogger::LogError("GameDB - the database is damaged and will be made anew");
      isOld = true;
    }
  } else {
    CoreLogger::LogInfo("GameDB Not found db:" + dbPath_.string());
  }
  if (forceReset_) CoreLogger::LogInfo("GameDB Forcing database reset by local config setting");
  return isOld;
}

void GameDB::InitLocalDB() {
  Debugger::Assert(Application::IsEditor(), "GameDB.InitLocalDB is for the editor only");
  dbFolder_ = Files::PackagedFolder() / "DB";
  dbPath_ = dbFolder_ / kDbName;
  SetupDbConnectionAndStatus();
}

void GameDB::SetupDbConnectionAndStatus() {
  CoreLogger::LogInfo(dbPath_.string());
  sharedTables_ = GetAllStateTableNames();
  SetSyncStatus(SyncStatus::InProgress, SyncStatus::Outdated);
  hasLostSave_ = false;  // so far the player has done nothing
  lostChanges_.clear();
}

int GameDB::CheckDBVersion(const Path& file) {
  const std::lock_guard lock(accessLock_);
  try {
    // A change that was cut short is undone first, which needs writing.
    auto database = OpenDatabase(file, file == dbPath_ ? DatabaseMode::Write : DatabaseMode::Read);
    return database.execAndGet("SELECT db_version_version FROM db_version").getInt();
  } catch (const SQLite::Exception& error) {
    if (IsBusy(error)) return kBusy;
    CoreLogger::LogInfo(std::string("GameDB CheckDBVersion - no db, assuming version 0.\n") + error.what());
    return 0;
  }
}

void GameDB::TableCopyFlow(const Path& source, const Path& target) {
  const Path temporary = dbFolder_ / "tempDBCopy.db";
  if (Files::Exists(temporary)) CoreLogger::LogInfo("GameDB - temp DB copy found - deleting");
  Files::Delete(temporary);
  DeleteJournal(temporary);
  if (!Files::Copy(source, temporary)) return;
  CoreLogger::LogInfo("GameDB DB temp copy");

  const bool hasTarget = Files::Exists(target);
  const Condition condition = hasTarget ? Judge(target) : Condition::Sound;
  // Damaged rows would be copied as they are.
  bool isSafe = !hasTarget || (condition != Condition::Damaged && CarryStatesOver(target, temporary));
  if (!isSafe && condition != Condition::Sound) isSafe = RescueStates(target, temporary);
  if (!isSafe || Judge(temporary) == Condition::Damaged) {
    CoreLogger::LogError("GameDB - the player's states stay in the old database until the next start");
  } else {
    CoreLogger::LogInfo(hasTarget ? "GameDB - Local DB copy exists - overriding"
                                  : "GameDB - Local DB copy doesnt exist - copying over.");
    DeleteJournal(target);
    if (Files::Move(temporary, target)) {
      CoreLogger::LogInfo(Format("GameDB - DB UPDATE DONE to Version {0}", CheckDBVersion(source)));
    }
  }

  if (Files::Exists(temporary)) {
    CoreLogger::LogInfo("GameDB - Deleting temp DB Copy");
    Files::Delete(temporary);
  }
  DeleteJournal(temporary);
}

bool GameDB::CarryStatesOver(const Path& from, const Path& to) {
  try {
    auto database = OpenDatabase(to, DatabaseMode::Write);
    AttachDatabase(database, from, "test");
    CoreLogger::LogInfo("GameDB - ATTACH DATABASE '" + from.string() + "' AS 'test'");
    SQLite::Transaction all(database);
    ExecuteDBCommand(database, "DELETE FROM state WHERE state_id IN ( SELECT state_id FROM test.state )");
    ExecuteDBCommand(database, "INSERT INTO state SELECT * FROM test.state");
    all.commit();
    ExecuteDBCommand(database, "DETACH DATABASE 'test'");
    return true;
  } catch (const std::exception& error) {
    CoreLogger::LogError(std::string("GameDB - init failed:") + error.what());
    return false;
  }
}

// A copy of the damaged file stays: somebody with other tools may find more in it.
bool GameDB::RescueStates(const Path& from, const Path& to) {
  const auto whole = Files::ReadText(from);
  if (!whole || !PutAside(from.string() + ".unreadable", *whole)) return false;
  try {
    auto damaged = OpenDatabase(from, DatabaseMode::Write), database = OpenDatabase(to, DatabaseMode::Write);
    // Otherwise nothing is read from a file that lacks its last pages.
    damaged.exec("PRAGMA writable_schema = ON");
    const auto states = ReadSoundStates(damaged);
    SQLite::Transaction all(database);
    for (const State& state : states) {
      SQLite::Statement remove(database, "DELETE FROM state WHERE state_id = ?"),
          add(database, "INSERT INTO state VALUES (?, ?, ?)");
      SQLite::bind(remove, state.id);
      remove.exec();
      SQLite::bind(add, state.id, state.data, state.sync);
      add.exec();
    }
    all.commit();
    CoreLogger::LogError(
        Format("GameDB - the old database is damaged, {0} states were saved", states.size()));
    return true;
  } catch (const SQLite::Exception& error) {
    CoreLogger::LogError(std::string("GameDB - init failed:") + error.what());
    return false;
  }
}

void GameDB::DownloadDefaultDB() {
  throw MissingDatabase("GameDB.DownloadDefaultDB() - not supported.");
}

}  // namespace Orvane
