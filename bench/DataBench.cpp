// The cost of saves: scenes save many times in a row.
#include <filesystem>
#include <string>

#include "bench/Figure.h"
#include "data/GameDB.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"

namespace Orvane {
namespace {

const std::string kState(4000, 'x');

// A database of its own, but on the player's disk: a save is as quick as that.
struct Database {
  Database() {
    Log::SetHandler([](const LogLine&) {});
    Files::SetPersistentFolder(folder);
    game.InitDB();
  }
  ~Database() {
    Files::SetPersistentFolder({});
    std::filesystem::remove_all(folder);
  }
  const std::filesystem::path folder = Files::PersistentFolder() / "bench";
  GameDB game;
};

const Figure save(
    "save",
    [](benchmark::State& state) {
      Database database;
      for (auto _ : state) {
        if (!database.game.UpdateState("GameRecordState", kState))
          state.SkipWithError("the state was not saved");
      }
    },
    [](benchmark::State& state) {
      const Database database;
      for (auto _ : state) {
        // A journal that is emptied and full syncing, as safe as the game's own saves.
        SQLite::Database db((database.folder / "DB/game.db").string(), SQLite::OPEN_READWRITE);
        db.exec("PRAGMA journal_mode = TRUNCATE");
        db.exec("PRAGMA synchronous = FULL");
        SQLite::Statement update(db, "UPDATE state SET state_data = ?, state_sync = ? WHERE state_id = ?");
        update.bind(1, kState);
        update.bind(2, 1);
        update.bind(3, "GameRecordState");
        update.exec();
      }
    },
    FigureClock::Wait);

// What the game server sends at once when many configs have changed.
const Figure download("download", [](benchmark::State& state) {
  Database database;
  for (auto _ : state) {
    const bool isStored = database.game.Batch([&] {
      for (int i = 0; i < 5000; ++i)
        database.game.SaveConfig("item_config", "row" + std::to_string(i),
                                 R"({"id":"row","value":"some words"})");
    });
    if (!isStored) state.SkipWithError("the rows were not stored");
  }
});

}  // namespace
}  // namespace Orvane
