#include "data/GameDB.h"

#include <sqlite3.h>
#include <SQLiteCpp/Savepoint.h>
#include <SQLiteCpp/VariadicBind.h>

#include <algorithm>
#include <exception>
#include <fstream>

#include "engine/core/Files.h"
#include "engine/core/Format.h"
#include "engine/core/JsonReader.h"
#include "engine/core/Number.h"
#include "engine/device/Application.h"
#include "foundation/CoreLogger.h"
#include "foundation/SequenceExtensions.h"

namespace Orvane {
namespace {

constexpr char kTokenKey[] = "token";
constexpr int kAttempts = 3;

// A table's columns carry its name.
struct Columns {
  explicit Columns(const std::string& tableName)
      : table(QuoteName(tableName)),
        id(QuoteName(tableName + "_id")),
        data(QuoteName(tableName + "_data")),
        sync(QuoteName(tableName + "_sync")) {}
  std::string table, id, data, sync;
};

// A new record of the sample's class. None, with the reason, when the text is no such record.
std::shared_ptr<Record> ReadRecord(const Record& sample, const std::string& text, std::string& error,
                                   std::vector<std::string>* passedOver = nullptr) {
  auto record = sample.Fresh();
  return ReadJson(text, *record, error, passedOver) ? record : nullptr;
}

void AssertEditor(const char* operation) {
  Debugger::Assert(Application::IsEditor(), std::string("GameDB.") + operation + " is for the editor only");
}

// The part of a database file that every change changes.
std::string ChangeMark(const std::filesystem::path& file) {
  std::string header(100, '\0');
  std::ifstream(file, std::ios::binary).read(header.data(), static_cast<std::streamsize>(header.size()));
  return header;
}

bool HasJournal(const std::filesystem::path& file) {
  std::error_code missing;
  const auto size = std::filesystem::file_size(file.string() + "-journal", missing);
  return !missing && size > 0;
}

using Kinds = std::map<std::string, JsonToken>;  // of a record's values, by their places in it

// Of the value on which the reader stands. False when another kind is known for one of them.
bool AddKinds(JsonReader& in, const std::string& place, Kinds& kinds) {
  const JsonToken kind = in.Token(), known = kinds.try_emplace(place, kind).first->second;
  if (known != kind && known != JsonToken::Null && kind != JsonToken::Null) return false;
  if (kind != JsonToken::ObjectStart) {
    in.Skip();
    return true;
  }
  while (in.Next() != JsonToken::ObjectEnd) {
    const std::string member = place + "/" + std::string(in.Text());
    in.Next();
    if (!AddKinds(in, member, kinds)) return false;
  }
  return true;
}

// Whether what both records have is of the same kind. A value that the game cannot read would take the place
// of the player's.
bool HaveSameKinds(const std::string& own, const std::string& other) {
  Kinds kinds;
  try {
    for (const std::string* text : {&own, &other}) {
      JsonReader in(*text);
      in.Next();
      if (!AddKinds(in, "", kinds)) return false;
    }
  } catch (const JsonError&) {
  }
  return true;
}

}  // namespace

// Holds the lock and an open connection. An operation inside another one, or inside a batch, shares its
// connection. After an error that has undone the batch, nothing more of it may be stored, but records can
// still be read: the game goes on with them.
struct GameDB::Frame {
  explicit Frame(GameDB& db, Access access = Access::Change)
      : lock(db.accessLock_), db(db), isOutermost(!db.connection_) {
    if (isOutermost) {
      db.ConnectDB();
    } else if (access == Access::Change && db.isBatch_ &&
               sqlite3_get_autocommit(db.connection_->getHandle())) {
      throw std::runtime_error("GameDB - the batch was undone after an error");
    }
  }
  ~Frame() {
    if (isOutermost) db.DisconnectDB();
  }
  std::lock_guard<std::recursive_mutex> lock;
  GameDB& db;
  const bool isOutermost;
};

StateRawData StateRawData::Clone() const {
  StateRawData copy(ID);
  copy.RawData = RawData;
  copy.Sync = Sync;
  return copy;
}

GameDB::GameDB(const DataElement& settings) {
  const auto isSet = [&](const char* key) {
    const DataElement value = settings[key];
    return value.DataType() == DataType::Boolean && value.As<bool>();
  };
  forceReset_ = isSet("forceReset");
  debugQueries_ = isSet("debugQueries");
}

// ---- The frame of every operation

void GameDB::ConnectDB() {
  connection_.emplace(OpenDatabase(dbPath_, DatabaseMode::Write));
}

void GameDB::DisconnectDB() {
  connection_.reset();
}

template <class Result, class Action>
Result GameDB::Operate(Result onFailure, Action action, Access access) {
  try {
    const Frame frame(*this, access);
    return action();
  } catch (const std::exception& error) {
    CoreLogger::LogError(error.what());
    return onFailure;
  }
}

bool GameDB::Store(Change change) {
  const std::lock_guard lock(accessLock_);
  const auto count = Operate(std::optional<int>(), [&] { return Write(change); });
  if (!count) hasLostSave_ = true;
  change.isWritten = count.has_value();
  if (isBatch_) {
    batchChanges_.push_back(std::move(change));
  } else {
    KeepUntilStored(std::move(change));
    if (count) StoreLost();
  }
  return count > 0;
}

std::optional<int> GameDB::Write(const Change& change) {
  const Columns in(change.table);
  if (!change.data)
    return ExecuteQueryWithLockCheck("DELETE FROM " + in.table + " WHERE " + in.id + " = ?", change.id);
  const bool isState = change.table == StateRawData::GetTableName();
  if (isState && change.sync == SyncStatus::Outdated && !IsReplaceable(change.id)) return std::nullopt;
  const int sync = static_cast<int>(change.sync);
  const auto updated = ExecuteQueryWithLockCheck(
      "UPDATE " + in.table + " SET " + in.data + " = ?, " + in.sync + " = ? WHERE " + in.id + " = ?",
      *change.data, sync, change.id);
  if (updated != 0 || isState) return updated;
  return ExecuteQueryWithLockCheck(
      "INSERT INTO " + in.table + " (" + in.id + ", " + in.data + ", " + in.sync + ") VALUES (?, ?, ?)",
      change.id, *change.data, sync);
}

void GameDB::KeepUntilStored(Change change) {
  const std::pair row(change.table, change.id);
  if (change.isWritten) {
    lostChanges_.erase(row);
  } else if (change.sync == SyncStatus::Outdated) {  // all else the server sends again
    lostChanges_.insert_or_assign(row, std::move(change));
  }
}

bool GameDB::StoreLost() {
  const std::lock_guard lock(accessLock_);
  if (lostChanges_.empty()) return true;
  return Batch([this] {
    for (const auto& [_, change] : std::exchange(lostChanges_, {})) Store(change);
  });
}

template <class... Values>
void GameDB::Select(Rows& rows, const std::string& query, const Values&... values) {
  SQLite::Statement statement(*connection_, query);
  SQLite::bind(statement, values...);
  while (statement.executeStep()) {
    auto& row = rows.emplace_back();
    for (int i = 0; i < statement.getColumnCount(); ++i) row.push_back(statement.getColumn(i).getString());
  }
}

template <class... Values>
bool GameDB::Read(Rows& rows, const std::string& query, const Values&... values) {
  const auto read = [&] {
    rows.clear();
    Select(rows, query, values...);
    return 0;
  };
  const auto attempt = [&] { return Attempt(query, read).has_value(); };
  return Operate(false, attempt, Access::Read);
}

// Binds values that outlive the statement: their texts are not copied, which for a player with many videos
// are megabytes.
template <class... Values>
static void Lend(SQLite::Statement& statement, const Values&... values) {
  int place = 0;
  const auto lend = [&](const auto& value) {
    if constexpr (std::is_arithmetic_v<std::decay_t<decltype(value)>>) {
      statement.bind(++place, value);
    } else {
      statement.bindNoCopy(++place, value);
    }
  };
  (lend(values), ...);
}

template <class... Values>
std::optional<int> GameDB::ExecuteQueryWithLockCheck(const std::string& query, const Values&... values) {
  const auto count = Attempt(query, [&] {
    SQLite::Statement statement(*connection_, query);
    Lend(statement, values...);
    return statement.exec();
  });
  if (!count) {
    hasLostSave_ = true;
    isBatchWhole_ = false;
  }
  LogQuery(Format("GameDB Activated query (affected {0} rows):\n{1}", count.value_or(0), query));
  return count;
}

std::optional<int> GameDB::Attempt(const std::string& query, const std::function<int()>& run) {
  for (int attempt = 1;; ++attempt) {
    try {
      return run();
    } catch (const SQLite::Exception& error) {
      CoreLogger::LogError(Format("GameDB Query failed with message: {0}\n{1}", error.what(), query));
      if (isBatch_) {
        // A new connection would not know what the batch has changed so far.
        if (sqlite3_get_autocommit(connection_->getHandle())) throw;
        return std::nullopt;
      }
      DisconnectDB();
      if (IsBusy(error)) {
        CoreLogger::LogWarning(
            Format("GameDB Query failed due locked database, attempting to fix #{0}", attempt));
        RepairLockedFile();
      } else {
        CoreLogger::LogError(
            Format("GameDB Query failed due error (not fixed): {0}\n{1}", error.what(), query));
      }
      ConnectDB();
      if (attempt < kAttempts) continue;
      CoreLogger::LogError("GameDB Failed to perform query 3 times. Canceling query.\n");
      return std::nullopt;
    }
  }
}

void GameDB::RepairLockedFile() {
  const Path copy = dbPath_.string() + "2", fresh = dbFolder_ / kRepairedFile;
  const std::string mark = ChangeMark(dbPath_);
  // A change that is going on, or was cut short, needs the file that its journal belongs to. One that begins
  // later is refused by SQLite, which notices that its file was replaced. Only what another program begins at
  // this very moment may be lost.
  if (HasJournal(dbPath_) || !Files::Copy(dbPath_, copy) || !Files::Copy(copy, fresh)) return;
  if (HasJournal(dbPath_) || ChangeMark(dbPath_) != mark || ChangeMark(copy) != mark) {
    Files::Delete(fresh);
    return;
  }
  Files::Move(fresh, dbPath_);
}

void GameDB::LogQuery(const std::string& line) const {
  if (debugQueries_) CoreLogger::LogInfo(line);
}

bool GameDB::Batch(const std::function<void()>& operations) {
  const std::lock_guard lock(accessLock_);
  const bool isInner = isBatch_;
  const std::size_t first = batchChanges_.size();
  bool isRun = false;
  std::exception_ptr fault;
  const auto run = [&] {
    isRun = true;
    try {
      operations();
    } catch (...) {
      fault = std::current_exception();
      throw;
    }
  };
  const bool isStored = Operate(false, [&] {
    if (isBatch_) {
      SQLite::Savepoint inner(*connection_, "inner");  // undone alone when it throws
      run();
      inner.release();
      return true;
    }
    isBatchWhole_ = true;
    ExecuteQueryWithLockCheck("BEGIN IMMEDIATE");
    struct Open {
      explicit Open(GameDB& db) : db(db) { db.isBatch_ = true; }
      ~Open() {
        db.isBatch_ = false;
        sqlite3* const handle = db.connection_->getHandle();
        if (!sqlite3_get_autocommit(handle)) sqlite3_exec(handle, "ROLLBACK", nullptr, nullptr, nullptr);
      }
      GameDB& db;
    } const open(*this);
    // When it has not begun, each of them fails as in a batch that was undone.
    run();
    if (isBatchWhole_ && ExecuteQueryWithLockCheck("COMMIT")) return true;
    throw std::runtime_error("GameDB - the batch could not be stored");
  });
  if (!isStored) {
    if (!fault) hasLostSave_ = true;  // else the next save brings what was done before it
    for (std::size_t i = first; i < batchChanges_.size(); ++i) batchChanges_[i].isWritten = false;
  }
  if (!isInner) {
    const bool hasRoom = std::ranges::all_of(batchChanges_, &Change::isWritten);
    for (Change& change : std::exchange(batchChanges_, {})) KeepUntilStored(std::move(change));
    if (isStored && hasRoom) StoreLost();
  }
  if (fault) std::rethrow_exception(fault);
  if (!isRun) operations();
  return isStored;
}

void GameDB::Terminate() {
  CoreLogger::LogInfo("GameDB.Terminate()");
  const std::lock_guard lock(accessLock_);
  StoreLost();
  DisconnectDB();
}

// ---- Notes of the sync

std::string GameDB::LoadSyncInfo(const std::string& key) {
  const std::lock_guard lock(accessLock_);
  if (key == kTokenKey) return token_;
  return Operate(std::string(), [&] {
    const std::string query = "SELECT sync_info_value FROM sync_info WHERE sync_info_key = ?";
    LogQuery("GameDB Activating query: " + query);
    Rows rows;
    Select(rows, query, key);
    if (rows.empty()) {
      CoreLogger::LogError("Missing key in sync_info table :" + key);
      return std::string();
    }
    const std::string& value = rows[0][0];
    LogQuery(Format("GameDB Loaded sync info: \"{0}\"=\"{1}\"", key, value));
    return value;
  });
}

bool GameDB::SaveSyncInfo(const std::string& key, const std::string& value) {
  const std::lock_guard lock(accessLock_);
  if (key == kTokenKey) {
    token_ = value;
    return true;
  }
  return Operate(false, [&] {
    SQLite::Statement update(*connection_,
                             "UPDATE sync_info SET sync_info_value = ? WHERE sync_info_key = ?");
    SQLite::bind(update, value, key);
    return update.exec() > 0;
  });
}

// ---- States

std::shared_ptr<Record> GameDB::LoadStateLike(const IStateData& sample) {
  const std::lock_guard lock(accessLock_);
  const std::string name = sample.GetStateName();
  const std::string query = "SELECT state_data FROM state WHERE state_id = ?";
  LogQuery("GameDB Activating query: " + query);
  Rows rows;
  const bool isRead = Read(rows, query, name);
  unreadStates_.erase(name);
  if (!isRead) unreadStates_.try_emplace(name);
  std::shared_ptr<Record> state;
  if (!rows.empty()) {
    const std::string& text = rows[0][0];
    std::string error;
    // One value that nobody can read must not cost the player all others.
    std::vector<std::string> faults;
    state = ReadRecord(sample, text.empty() ? "{}" : text, error, &faults);
    if (!state) faults.push_back(error);
    for (const std::string& fault : faults) CoreLogger::LogError(name + ": " + fault);
    // The next save replaces the row. What could not be read is in it alone.
    if (!faults.empty() && !PutStateAside(name, text)) unreadStates_[name] = text;
  } else if (isRead) {
    CoreLogger::LogError("There is no row with the id " + name);
  }
  if (!state) CoreLogger::LogError("GameDB failed loading state: " + name);
  return state;
}

bool GameDB::PutStateAside(const std::string& stateId, const std::string& text) const {
  return PutAside(dbFolder_ / (stateId + ".unreadable.json"), text);
}

bool GameDB::PutAside(const Path& file, const std::string& content) {
  Path place = file;
  for (int number = 2; Files::Exists(place); ++number) {
    if (Files::ReadText(place) == content) return true;
    place =
        file.parent_path() / Format("{0}-{1}{2}", file.stem().string(), number, file.extension().string());
  }
  return Files::Write(place, content);
}

bool GameDB::IsReplaceable(const std::string& stateId) {
  const auto unread = unreadStates_.find(stateId);
  if (unread == unreadStates_.end()) return true;
  // A disk that was full at the start may have room by now.
  if (!unread->second || !PutStateAside(stateId, *unread->second)) {
    CoreLogger::LogError("GameDB - not saved, since the stored one could not be read: " + stateId);
    return false;
  }
  unreadStates_.erase(unread);
  return true;
}

bool GameDB::UpdateState(const std::string& stateId, std::string data) {
  return Store({.table = StateRawData::GetTableName(), .id = stateId, .data = std::move(data)});
}

std::vector<std::string> GameDB::GetStoredStates() {
  const std::lock_guard lock(accessLock_);
  Rows rows;
  Read(rows, "SELECT state_id FROM state WHERE state_data != '{}'");
  return Orvane::Select(rows, [](const auto& row) { return row[0]; });
}

bool GameDB::SyncState(const std::string& stateId, const std::string& data) {
  const std::lock_guard lock(accessLock_);
  Rows rows;
  Read(rows, "SELECT state_data FROM state WHERE state_id = ?", stateId);
  if (!rows.empty() && !HaveSameKinds(rows[0][0], data)) {
    CoreLogger::LogError("GameDB - the server has something else than the record " + stateId);
    UpdateState(stateId, rows[0][0]);  // it gets the player's own
    return false;
  }
  return Store(
      {.table = StateRawData::GetTableName(), .id = stateId, .data = data, .sync = SyncStatus::Updated});
}

// ---- Configs

ListOf<Record> GameDB::LoadConfigLike(const IConfigData& sample) {
  const Columns in(sample.GetTableName());
  const std::string query = "SELECT " + in.data + " FROM " + in.table;
  Rows rows;
  if (!Read(rows, query)) return {};
  LogQuery(Format("GameDB LoadConfig (got {0} records): {1}", rows.size(), query));
  ListOf<Record> configs;
  std::string error;
  for (const auto& row : rows) {
    configs.push_back(ReadRecord(sample, row[0], error));
    if (configs.back()) continue;
    CoreLogger::LogError(
        FullClassName(sample) +
        ":GameDB Loading config item failed by model exception:\nException message: " + error);
    return {};
  }
  return configs;
}

bool GameDB::SaveConfig(const std::string& configTable, const std::string& configId,
                        const std::string& configData) {
  return Operate(false, [&] {
    if (!configTable.ends_with("_config") || !TableExists(configTable)) {
      CoreLogger::LogWarning("GameDB - Skipping save of non existing config table: " + configTable);
      return false;
    }
    return SaveRow(configTable, configId, configData);
  });
}

bool GameDB::SaveRow(const std::string& table, const std::string& id, const std::string& data) {
  const Columns in(table);
  const auto updated = ExecuteQueryWithLockCheck(
      "UPDATE " + in.table + " SET " + in.data + " = ? WHERE " + in.id + " = ?", data, id);
  // After a failure the row may be there, and must not be added a second time.
  if (updated != 0) return updated > 0;
  LogQuery("GameDB Update failed (new id), inserting new row");
  return ExecuteQueryWithLockCheck(
             "INSERT INTO " + in.table + " (" + in.id + ", " + in.data + ") VALUES (?, ?)", id, data) > 0;
}

bool GameDB::TableExists(const std::string& tableName) {
  return Operate(false, [&] {
    Rows rows;
    Select(rows, "SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?", tableName);
    return !rows.empty();
  });
}

std::vector<std::string> GameDB::GetAllConfigTableNames() {
  return GetAllTableNamesWithPostfix("_config");
}

std::vector<std::string> GameDB::GetAllStateTableNames() {
  return GetAllTableNamesWithPostfix("_state");
}

std::vector<std::string> GameDB::GetAllTableNamesWithPostfix(const std::string& postfix) {
  Rows rows;
  Operate(false, [&] {
    Select(rows, "SELECT tbl_name FROM sqlite_master WHERE type = 'table' AND tbl_name LIKE ?",
           "%" + postfix);
    return true;
  });
  return Orvane::Select(rows, [](const auto& row) { return row[0]; });
}

// ---- Shared states

ListOf<Record> GameDB::LoadSharedStateLike(const ISharedData& sample) {
  const Columns in(sample.GetTableName());
  const std::string query = "SELECT " + in.data + " FROM " + in.table;
  Rows rows;
  Read(rows, query);
  LogQuery(Format("GameDB LoadSharedState (got {0} records): {1}", rows.size(), query));
  ListOf<Record> items;
  for (const auto& row : rows) {
    std::string error;
    if (auto item = ReadRecord(sample, row[0], error)) {
      items.push_back(std::move(item));
    } else {
      CoreLogger::LogInfo("GameDB Loading shared item failed by  exception:\nException message: " + error +
                          "\nSkipped item: " + row[0]);
    }
  }
  return items;
}

bool GameDB::UpdateSharedState(const ISharedData& shared) {
  return Store({.table = shared.GetTableName(), .id = shared.GetId(), .data = ToJson(shared)});
}

bool GameDB::SyncSharedState(const ISharedData& shared) {
  return Store({.table = shared.GetTableName(),
                .id = shared.GetId(),
                .data = ToJson(shared),
                .sync = SyncStatus::Updated});
}

bool GameDB::SaveSharedState(const std::string& sharedTable, const std::string& sharedId,
                             const std::string& sharedData) {
  return Operate(false, [&] {
    if (std::ranges::count(sharedTables_, sharedTable) == 0) {
      CoreLogger::LogWarning("GameDB - Skipping save of non existing state table: " + sharedTable);
      return false;
    }
    return SaveRow(sharedTable, sharedId, sharedData);
  });
}

bool GameDB::DeleteSharedState(const ISharedData& shared) {
  return Store({.table = shared.GetTableName(), .id = shared.GetId(), .data = std::nullopt});
}

bool GameDB::ClearSharedStateLike(const ISharedData& sample) {
  const std::string table = sample.GetTableName();
  return Operate(false, [&] {
    std::erase_if(lostChanges_, [&](const auto& change) { return change.first.first == table; });
    const auto count = ExecuteQueryWithLockCheck("DELETE FROM " + QuoteName(table));
    CoreLogger::LogInfo(Format("Clear shared table \"{0}\" - {1} rows", table, count.value_or(0)));
    return count.has_value();
  });
}

// ---- Sync flags

bool GameDB::RegisterAndInitSharedState(const std::string& tableName) {
  const std::lock_guard lock(accessLock_);
  if (std::ranges::count(sharedTables_, tableName) > 0) return false;
  sharedTables_.push_back(tableName);
  Operate(false, [&] {
    const Columns in(tableName);
    return ExecuteQueryWithLockCheck(
               "UPDATE " + in.table + " SET " + in.sync + " = ? WHERE " + in.sync + " = ?",
               static_cast<int>(SyncStatus::Outdated), static_cast<int>(SyncStatus::InProgress))
        .has_value();
  });
  return true;
}

int GameDB::SetSyncStatus(SyncStatus oldStatus, SyncStatus newStatus) {
  return Operate(0, [&] {
    for (auto& [_, change] : lostChanges_) {
      if (change.sync == oldStatus) change.sync = newStatus;
    }
    int count = 0;
    std::vector<std::string> tables = sharedTables_;
    tables.insert(tables.begin(), "state");
    for (const std::string& table : tables) {
      const Columns in(table);
      count = ExecuteQueryWithLockCheck(
                  "UPDATE " + in.table + " SET " + in.sync + " = ? WHERE " + in.sync + " = ?",
                  static_cast<int>(newStatus), static_cast<int>(oldStatus))
                  .value_or(0);
    }
    return count;
  });
}

void GameDB::TakeOutdatedStates(TextMap<std::string>& into, int& changed) {
  const std::string query = "SELECT state_id, state_data FROM state WHERE state_sync = ?";
  Rows rows;
  Select(rows, query, static_cast<int>(SyncStatus::Outdated));
  for (const auto& row : rows) {
    into[row[0]] = row[1];
    LogQuery("GameDB Syncing state to server: id=" + row[0] + " data=" + row[1]);
  }
  LogQuery(Format("GameDB GetOutdatedData (got {0}state records): {1}", rows.size(), query));
  if (rows.empty()) return;
  changed = ExecuteQueryWithLockCheck("UPDATE state SET state_sync = ? WHERE state_sync = ?",
                                      static_cast<int>(SyncStatus::InProgress),
                                      static_cast<int>(SyncStatus::Outdated))
                .value_or(0);
}

int GameDB::GetOutdatedData(TextMap<std::string>& outdatedStates) {
  int changed = 0;
  Operate(false, [&] {
    TakeOutdatedStates(outdatedStates, changed);
    return true;
  });
  return changed;
}

SyncUpdates GameDB::GetOutdatedData() {
  SyncUpdates updates;
  StoreLost();
  Operate(false, [&] {
    int changed = 0;
    TakeOutdatedStates(updates.playerData, changed);
    for (const std::string& table : sharedTables_) {
      const Columns in(table);
      const std::string query =
          "SELECT " + in.id + ", " + in.data + " FROM " + in.table + " WHERE " + in.sync + " = ?";
      Rows rows;
      Select(rows, query, static_cast<int>(SyncStatus::Outdated));
      for (const auto& row : rows) {
        CoreLogger::LogInfo("GameDB Syncing shared to server: id=" + row[0] + " data=" + row[1]);
      }
      LogQuery(Format("GameDB GetOutdatedData (got {0}shared records): {1}", rows.size(), query));
      if (rows.empty()) continue;
      ExecuteQueryWithLockCheck("UPDATE " + in.table + " SET " + in.sync + " = ? WHERE " + in.sync + " = ?",
                                static_cast<int>(SyncStatus::InProgress),
                                static_cast<int>(SyncStatus::Outdated));
      updates.listStateData[table] = Orvane::Select(rows, [](const auto& row) { return row[1]; });
    }
    return true;
  });
  return updates;
}

bool GameDB::SetStateDataAsOutdated() {
  return Operate(false, [&] {
    const auto count = ExecuteQueryWithLockCheck("UPDATE state SET state_sync = ? WHERE state_sync = ?",
                                                 static_cast<int>(SyncStatus::Outdated),
                                                 static_cast<int>(SyncStatus::Updated));
    CoreLogger::LogInfo("GameDB - set all updated states as outdated to force sync of all states");
    return count.has_value();
  });
}

// What is kept lies among the states, under the player, the table and the row: new versions of the database
// take them all over.
std::vector<std::string> GameDB::SwitchPlayer(const std::string& formerId, const std::string& nextId) {
  const int kept = static_cast<int>(SyncStatus::NoChange), unsent = static_cast<int>(SyncStatus::Outdated);
  const auto switchTable = [&](const std::string& table, const std::string& emptying) {
    const Columns in(table);
    const std::string former = formerId + "/" + table + "/", next = nextId + "/" + table + "/";
    ExecuteQueryWithLockCheck(Format("INSERT INTO state (state_id, state_data, state_sync) "
                                     "SELECT ? || {0}, {1}, {2} FROM {3} WHERE {4} = {5}",
                                     in.id, in.data, kept, in.table, in.sync, unsent),
                              former);
    ExecuteQueryWithLockCheck(emptying);
    const std::string id = "substr(state_id, length(?1) + 1)",
                      rows = "FROM state WHERE instr(state_id, ?1) = 1";
    ExecuteQueryWithLockCheck(
        Format("DELETE FROM {0} WHERE {1} IN (SELECT {2} {3})", in.table, in.id, id, rows), next);
    ExecuteQueryWithLockCheck(Format("INSERT INTO {0} ({1}, {2}, {3}) SELECT {4}, state_data, {5} {6}",
                                     in.table, in.id, in.data, in.sync, id, unsent, rows),
                              next);
    ExecuteQueryWithLockCheck("DELETE " + rows, next);
  };
  const std::string areInUse = " WHERE state_sync != " + std::to_string(kept);
  const auto switchAll = [&] {
    for (const std::string& table : sharedTables_) switchTable(table, "DELETE FROM " + QuoteName(table));
    switchTable("state", "UPDATE state SET state_data = '{}', state_sync = 0" + areInUse);
    return true;
  };
  Rows rows;
  const bool isStored = Batch([&] {
    StoreLost();
    SetSyncStatus(SyncStatus::InProgress, SyncStatus::Outdated);
    Operate(false, switchAll);
    Read(rows, "SELECT state_id FROM state" + areInUse);
  });
  if (!isStored) return {};
  std::vector<std::string> names = sharedTables_;
  for (const auto& row : rows) names.push_back(row[0]);
  return names;
}

// ---- For tools

void GameDB::IncrementLocalDBVersion() {
  AssertEditor("IncrementLocalDBVersion");
  try {
    const Frame frame(*this);
    connection_->exec("UPDATE db_version SET db_version_version = db_version_version + 1");
  } catch (const std::exception& error) {
    CoreLogger::LogInfo(std::string("GameDB IncrementLocalDBVersion - no db, assuming version 0.\n") +
                        error.what());
  }
}

bool GameDB::DeleteConfig(const std::string& configTable, const std::string& configId) {
  AssertEditor("DeleteConfig");
  return Operate(false, [&] {
    if (!TableExists(configTable)) {
      CoreLogger::LogWarning("GameDB - Skipping delete from non existing config table: " + configTable);
      return false;
    }
    const Columns in(configTable);
    if (ExecuteQueryWithLockCheck("DELETE FROM " + in.table + " WHERE " + in.id + " = ?", configId) > 0)
      return true;
    CoreLogger::LogInfo("GameDB Delete failed (" + configId + "), config already deleted or did not exist");
    return false;
  });
}

bool GameDB::DeleteAllConfigs(const std::string& configTable) {
  AssertEditor("DeleteAllConfigs");
  return Operate(false, [&] {
    if (!TableExists(configTable)) {
      CoreLogger::LogWarning("GameDB - Skipping delete from non existing config table: " + configTable);
      return false;
    }
    if (ExecuteQueryWithLockCheck("DELETE FROM " + QuoteName(configTable)) > 0) return true;
    CoreLogger::LogInfo("GameDB Delete failed, table already empty");
    return false;
  });
}

std::vector<StateRawData> GameDB::LoadStateRawData() {
  const Columns in(StateRawData::GetTableName());
  Rows rows;
  Operate(false, [&] {
    Select(rows, "SELECT " + in.id + ", " + in.data + ", " + in.sync + " FROM " + in.table);
    return true;
  });
  return Orvane::Select(rows, [](const auto& row) {
    StateRawData state(row[0]);
    state.RawData = row[1];
    state.Sync = static_cast<SyncStatus>(ParseInt32(row[2]).value_or(0));
    return state;
  });
}

bool GameDB::SaveStateRawData(const std::string& stateTable, const StateRawData& stateRawData) {
  return Operate(false, [&] {
    if (!TableExists(stateTable)) {
      CoreLogger::LogWarning("GameDB - Skipping save of non existing state table: " + stateTable);
      return false;
    }
    const Columns in(stateTable);
    const int sync = static_cast<int>(stateRawData.Sync);
    const auto updated =
        ExecuteQueryWithLockCheck("UPDATE " + in.table + " SET " + in.id + " = ?, " + in.data + " = ?, " +
                                      in.sync + " = ? WHERE " + in.id + " = ?",
                                  stateRawData.ID, stateRawData.RawData, sync, stateRawData.OriginalId);
    if (updated != 0) return updated > 0;
    LogQuery("GameDB Update failed (new id), inserting new row");
    return ExecuteQueryWithLockCheck("INSERT INTO " + in.table + " (" + in.id + ", " + in.data + ", " +
                                         in.sync + ") VALUES (?, ?, ?)",
                                     stateRawData.ID, stateRawData.RawData, sync) > 0;
  });
}

bool GameDB::DeleteStateRawData(const std::string& stateTable, const std::string& stateId) {
  return DeleteConfig(stateTable, stateId);
}

bool GameDB::DeleteAllStateRawDatas(const std::string& stateTable) {
  return DeleteAllConfigs(stateTable);
}

}  // namespace Orvane
