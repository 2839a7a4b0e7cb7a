// The local database, as the models and the services of the game server use it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/StoredData.h"
#include "data/SyncUpdates.h"

namespace Orvane {

// When the sync last had something, in a database that is new to it.
inline constexpr char kNeverSynced[] = "2015-01-01T12:00:00Z";

// No operation throws, except where it says so: a failure is logged and answered with false, 0, an empty
// text, none or a shorter list.
class IGameDB {
 public:
  virtual ~IGameDB() = default;

  // ---- Opening and closing

  virtual void Terminate() = 0;
  // Makes the player's file, or brings it up to date with the shipped one. Throws when there is no database
  // to play with.
  virtual void InitDB() = 0;
  // Works on the shipped file itself. For tools inside the editor.
  virtual void InitLocalDB() = 0;

  // Many operations on one connection, in one transaction: all that they change is stored together, once this
  // returns true. Otherwise nothing of it is. They run in any case, and once: the game goes on without its
  // disk. Throws what they throw.
  virtual bool Batch(const std::function<void()>& operations) = 0;

  // ---- Notes of the sync. Keys are never added.

  virtual std::string LoadSyncInfo(const std::string& key) = 0;
  virtual bool SaveSyncInfo(const std::string& key, const std::string& value) = 0;

  // ---- States. Rows are never added.

  // None when the row is missing or cannot be read.
  template <class TStateData>
  std::shared_ptr<TStateData> LoadState() {
    return std::static_pointer_cast<TStateData>(LoadStateLike(TStateData()));
  }
  // Changed here, so that it will be uploaded.
  virtual bool UpdateState(const std::string& stateId, std::string data) = 0;
  // The ids of those in which something is stored.
  virtual std::vector<std::string> GetStoredStates() = 0;
  // Received from the server.
  virtual bool SyncState(const std::string& stateId, const std::string& data) = 0;

  // ---- Configs

  // One row that cannot be read empties the list.
  template <class TConfigData>
  ListOf<TConfigData> LoadConfig() {
    return ToListOf<TConfigData>(LoadConfigLike(TConfigData()));
  }
  // Updates or adds the row. The table may be named by the server: only config tables that exist are written.
  virtual bool SaveConfig(const std::string& configTable, const std::string& configId,
                          const std::string& configData) = 0;
  virtual std::vector<std::string> GetAllConfigTableNames() = 0;

  // ---- Shared states

  // Makes the table known, and marks what an upload has left unanswered for the next one. False when it was
  // known.
  virtual bool RegisterAndInitSharedState(const std::string& tableName) = 0;
  // Rows that cannot be read are left out.
  template <class TSharedStateData>
  ListOf<TSharedStateData> LoadSharedState() {
    return ToListOf<TSharedStateData>(LoadSharedStateLike(TSharedStateData()));
  }
  // Updates or adds the record's row; changed here, so that it will be uploaded.
  virtual bool UpdateSharedState(const ISharedData& shared) = 0;
  // The same for a record received from the server.
  virtual bool SyncSharedState(const ISharedData& shared) = 0;
  // The same for a text received from the server, which names the table: only registered ones are written.
  virtual bool SaveSharedState(const std::string& sharedTable, const std::string& sharedId,
                               const std::string& sharedData) = 0;
  virtual bool DeleteSharedState(const ISharedData& shared) = 0;
  template <class TSharedStateData>
  bool ClearSharedStateData() {
    return ClearSharedStateLike(TSharedStateData());
  }

  // ---- Sync flags, of the states and of all known shared states

  // Moves all rows from one flag to another. The result is the number of rows in the last table.
  virtual int SetSyncStatus(SyncStatus oldStatus, SyncStatus newStatus) = 0;
  // What is to be uploaded; it is in progress from then on.
  virtual SyncUpdates GetOutdatedData() = 0;
  // Adds the outdated states alone, and gives their number.
  virtual int GetOutdatedData(TextMap<std::string>& outdatedStates) = 0;
  // Marks all states for the next upload, except those in progress.
  virtual bool SetStateDataAsOutdated() = 0;

  // Another player of the server goes on here, with states and shared states like those of a new game. What
  // the former one has changed and nobody has uploaded is kept, and comes back with that player. Gives the
  // names of all states and shared-state tables; none when nothing has changed.
  virtual std::vector<std::string> SwitchPlayer(const std::string& formerId, const std::string& nextId) = 0;

 protected:
  // The record tells the class, and with it the table or row.
  virtual std::shared_ptr<Record> LoadStateLike(const IStateData& sample) = 0;
  virtual ListOf<Record> LoadConfigLike(const IConfigData& sample) = 0;
  virtual ListOf<Record> LoadSharedStateLike(const ISharedData& sample) = 0;
  virtual bool ClearSharedStateLike(const ISharedData& sample) = 0;

 private:
  template <class T>
  static ListOf<T> ToListOf(const ListOf<Record>& records) {
    ListOf<T> list;
    list.reserve(records.size());
    for (const auto& record : records) list.push_back(std::static_pointer_cast<T>(record));
    return list;
  }
};

}  // namespace Orvane
