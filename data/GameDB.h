// The database in its file "DB/game.db" below the player's folder.
#pragma once

#include <atomic>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "data/IGameDB.h"
#include "engine/core/Database.h"
#include "foundation/DataElement.h"

namespace Orvane {

// One row of the table "state" as it stands, for tools that edit the table itself.
struct StateRawData {
  StateRawData() = default;
  explicit StateRawData(const std::string& id) : ID(id), OriginalId(id) {}

  std::string ID;
  std::string RawData = "{}";
  SyncStatus Sync = SyncStatus::Updated;
  std::string OriginalId;  // finds the row again when the id was edited

  static std::string GetTableName() { return "state"; }
  StateRawData Clone() const;
};

// The game has come without its database, or with one that is damaged.
struct MissingDatabase : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Each operation opens the file and closes it again, so that between two of them the file is whole by itself.
// Any thread may call; one at a time gets in.
class GameDB : public Object, public IGameDB {
 public:
  // The settings are the configuration "database": with "forceReset" the file is brought up to date at every
  // start, with "debugQueries" statements and their results are logged.
  explicit GameDB(const DataElement& settings = {});

  // Makes the player's folder this program's own until it ends: two games would each write their own records
  // over the other's. Throws when another game has it. InitDB does so by itself; a program that asks earlier
  // spares the player a window that closes at once.
  static void ClaimFolder();

  // Whether something that the player has done could not be stored since the start.
  bool HasLostSave() const { return hasLostSave_; }
  // Tries again what could not be stored, such as on a disk that was full. Every save that succeeds does so
  // by itself, and so does Terminate.
  bool StoreLost();

  void Terminate() override;
  void InitDB() override;
  void InitLocalDB() override;
  bool Batch(const std::function<void()>& operations) override;

  std::string LoadSyncInfo(const std::string& key) override;
  bool SaveSyncInfo(const std::string& key, const std::string& value) override;

  bool UpdateState(const std::string& stateId, std::string data) override;
  std::vector<std::string> GetStoredStates() override;
  bool SyncState(const std::string& stateId, const std::string& data) override;

  bool SaveConfig(const std::string& configTable, const std::string& configId,
                  const std::string& configData) override;
  std::vector<std::string> GetAllConfigTableNames() override;

  bool RegisterAndInitSharedState(const std::string& tableName) override;
  bool UpdateSharedState(const ISharedData& shared) override;
  bool SyncSharedState(const ISharedData& shared) override;
  bool SaveSharedState(const std::string& sharedTable, const std::string& sharedId,
                       const std::string& sharedData) override;
  bool DeleteSharedState(const ISharedData& shared) override;

  int SetSyncStatus(SyncStatus oldStatus, SyncStatus newStatus) override;
  SyncUpdates GetOutdatedData() override;
  int GetOutdatedData(TextMap<std::string>& outdatedStates) override;
  bool SetStateDataAsOutdated() override;
  std::vector<std::string> SwitchPlayer(const std::string& formerId, const std::string& nextId) override;

  // All but the table "state" itself.
  std::vector<std::string> GetAllStateTableNames();
  // The underscore stands for any character, and case does not matter.
  std::vector<std::string> GetAllTableNamesWithPostfix(const std::string& postfix);

  // ---- For tools. Those that delete, and the version, are for the editor only: elsewhere they throw.

  void IncrementLocalDBVersion();
  bool DeleteConfig(const std::string& configTable, const std::string& configId);
  bool DeleteAllConfigs(const std::string& configTable);
  std::vector<StateRawData> LoadStateRawData();
  bool SaveStateRawData(const std::string& stateTable, const StateRawData& stateRawData);
  bool DeleteStateRawData(const std::string& stateTable, const std::string& stateId);
  bool DeleteAllStateRawDatas(const std::string& stateTable);

 protected:
  using Path = std::filesystem::path;

  std::shared_ptr<Record> LoadStateLike(const IStateData& sample) override;
  ListOf<Record> LoadConfigLike(const IConfigData& sample) override;
  ListOf<Record> LoadSharedStateLike(const ISharedData& sample) override;
  bool ClearSharedStateLike(const ISharedData& sample) override;

  // A copy of a file has no locks: puts one in the place of the file, unless somebody is changing it.
  void RepairLockedFile();

 private:
  using Rows = std::vector<std::vector<std::string>>;  // the columns as texts
  struct Frame;
  enum class Access { Read, Change };
  // Of a state or a shared state. Without data its row is deleted.
  struct Change {
    std::string table, id;
    std::optional<std::string> data;
    SyncStatus sync = SyncStatus::Outdated;
    bool isWritten = false;
  };

  void ConnectDB();
  void DisconnectDB();
  // Runs one operation. What it throws is logged, and the result is then "onFailure".
  template <class Result, class Action>
  Result Operate(Result onFailure, Action action, Access access = Access::Change);
  // The same for one change. What the player has done is kept until it is stored.
  bool Store(Change change);
  // The number of rows that have changed; none when it failed.
  std::optional<int> Write(const Change& change);
  void KeepUntilStored(Change change);

  // The number of rows that a changing statement has changed; none when it failed three times. None is not
  // more than 0.
  template <class... Values>
  std::optional<int> ExecuteQueryWithLockCheck(const std::string& query, const Values&... values);
  // The same for a query that "run" runs on the connection.
  std::optional<int> Attempt(const std::string& query, const std::function<int()>& run);
  // Adds the rows that a query finds. After an error those before it are there.
  template <class... Values>
  void Select(Rows& rows, const std::string& query, const Values&... values);
  // The same as an operation of its own, with the patience of a save: whoever misses rows would go on without
  // them, and save that. False when not all could be read.
  template <class... Values>
  bool Read(Rows& rows, const std::string& query, const Values&... values);

  bool TableExists(const std::string& tableName);
  // Whether the stored row may be replaced, because nothing is in it that could not be read.
  bool IsReplaceable(const std::string& stateId);
  // Updates or adds a row. Its flag stays as it is: what came from the server is not sent back.
  bool SaveRow(const std::string& table, const std::string& id, const std::string& data);
  void TakeOutdatedStates(TextMap<std::string>& into, int& changed);
  void LogQuery(const std::string& line) const;
  // Keeps what is about to be replaced under that name, or under a free one like it. True once it is there.
  static bool PutAside(const Path& file, const std::string& content);
  bool PutStateAside(const std::string& stateId, const std::string& text) const;

  // Opening the file.

  // Gives its version, 0 when there is none.
  int FindShippedFile();
  // The player's file is to be made anew, with the configs of the shipped one.
  bool IsOutdated(int shippedVersion);
  // 0 when there is none, kBusy while somebody else holds the file.
  int CheckDBVersion(const Path& file);
  void TableCopyFlow(const Path& source, const Path& target);
  bool CarryStatesOver(const Path& from, const Path& to);
  static bool RescueStates(const Path& from, const Path& to);
  [[noreturn]] void DownloadDefaultDB();
  void SetupDbConnectionAndStatus();

  static constexpr int kBusy = -1;
  // Unfinished, until it takes the place of the player's file.
  static constexpr char kRepairedFile[] = "repaired.db";

  std::recursive_mutex accessLock_;             // of all that follows
  std::optional<SQLite::Database> connection_;  // of the operation that is running
  bool isBatch_ = false;
  bool isBatchWhole_ = false;  // so far each of its changes was made
  std::vector<Change> batchChanges_;
  std::map<std::pair<std::string, std::string>, Change> lostChanges_;  // by table and id

  Path dbFolder_, dbPath_, dbStreamingAsset_;
  std::vector<std::string> sharedTables_;
  // These could not be read when they were loaded, nor put aside. The game goes on with other records, which
  // must not take the place of the player's. With their texts, as far as there was one.
  std::map<std::string, std::optional<std::string>> unreadStates_;
  // Never written to the disk: with it, anybody could play as this player. Every start logs in anew.
  std::string token_;
  bool forceReset_ = false, debugQueries_ = false;
  std::atomic<bool> hasLostSave_ = false;
};

}  // namespace Orvane
