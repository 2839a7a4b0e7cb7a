// The base of tests with a database: each has a player's folder of its own, the shipped database, and a
// container with all models.
#pragma once

#include <gmock/gmock.h>

#include <memory>
#include <string>
#include <vector>

#include "data/GameDB.h"
#include "engine/core/Files.h"
#include "engine/injection/Binder.h"
#include "foundation/CoreLogger.h"
#include "kernel/ISyncService.h"
#include "kernel/ITovoAnalyticsProvider.h"
#include "tests/support/GameTest.h"
#include "tests/support/SignalNotes.h"

namespace Orvane {

// Notes what the models ask of the game server.
class FakeServer : public Object, public ISyncService, public ITovoAnalyticsProvider {
 public:
  int GetMaxProgress() override { return 0; }
  void ReportMaxProgress(int) override {}
  void SyncData() override { calls.push_back("SyncData"); }
  void GetServerTime() override { calls.push_back("GetServerTime"); }
  void ReviveReport(const std::string&, bool, bool, bool, bool, int, int) override {}
  void LevelReport(const std::optional<std::string>& levelConfigId, bool won, bool firstTime, bool firstWin,
                   int score) override {
    calls.push_back(
        Format("LevelReport {0} {1} {2} {3} {4}", levelConfigId, won, firstTime, firstWin, score));
  }
  void CinemaReport(const std::string&, const std::string&, const std::string&, int,
                    const std::string&) override {}
  void CustomReport(const std::string&, const std::string&) override {}

  std::vector<std::string> calls;
};

class DataTest : public GameTest {
 protected:
  // Where the build puts it; tests run in the build's folder.
  static inline const std::filesystem::path kShippedFolder = "generated/database";

  DataTest() {
    if (std::filesystem::exists(memory_.parent_path())) Files::SetPersistentFolder(memory_);
    Files::SetPackagedFolder(kShippedFolder);
    CoreLogger::SetEnabled(true);
    Restart();
  }
  ~DataTest() override {
    CoreLogger::SetEnabled(false);
    Files::SetPackagedFolder({});
    Files::SetPersistentFolder(Folder() / "data");
    std::filesystem::remove_all(memory_);
  }

  // A new start of the game: the database is opened, and no model exists yet.
  void Restart(const DataElement& settings = {}) {
    binder = nullptr;
    db = std::make_shared<GameDB>(settings);
    db->InitDB();
    binder = std::make_unique<Binder>();
    binder->Bind<IGameDB>().ToValue(db);
    BindModels();
  }

  // The one model or signal of that class.
  template <class T>
  T& Get() {
    return *binder->Get<T>();
  }

  // Notes what a signal carries, from now on.
  template <class S, class Value>
  std::shared_ptr<std::vector<Value>> Listen() {
    return NoteValues<Value>(Get<S>());
  }
  // How often a signal without a value came, from now on.
  template <class S>
  std::shared_ptr<int> Count() {
    return NoteCalls(Get<S>());
  }
  using GameTest::Count;

  std::filesystem::path File() const { return Files::PersistentFolder() / "DB/game.db"; }

  // Looks at a file or changes it behind the game's back. The result is the first column of the first row.
  static std::string Sql(const std::filesystem::path& file, const std::string& statement) {
    auto database = OpenDatabase(file, DatabaseMode::Write);
    SQLite::Statement query(database, statement);
    return query.executeStep() ? query.getColumn(0).getString() : "";
  }
  std::string Sql(const std::string& statement) const { return Sql(File(), statement); }

  // From now on the player's file can only be read, as if its rights were wrong.
  void ForbidWriting() const { SetWriteVersion(9); }
  void AllowWriting() const { SetWriteVersion(1); }

  // Config rows for models that are not loaded yet. The order of the texts is that of the table.
  void Configure(const std::string& table, const std::vector<std::string>& rows) {
    Sql("DELETE FROM " + table);
    for (std::size_t i = 0; i < rows.size(); ++i) db->SaveConfig(table, std::to_string(i), rows[i]);
  }
  std::string Stored(const std::string& state) {
    return Sql("SELECT state_data FROM state WHERE state_id = '" + state + "'");
  }

  std::shared_ptr<GameDB> db;
  std::unique_ptr<Binder> binder;
  std::shared_ptr<FakeServer> server = std::make_shared<FakeServer>();

 private:
  void BindModels();
  void SetWriteVersion(char version) const {
    constexpr std::size_t kPlace = 18;
    std::string bytes = Files::ReadText(File()).value();
    bytes[kPlace] = version;
    Files::Write(File(), bytes);
  }

  // Every save waits for the disk. What is tested here needs none: memory does, and is quick.
  const std::filesystem::path memory_ = "/dev/shm/" + Folder().filename().string();
};

}  // namespace Orvane
