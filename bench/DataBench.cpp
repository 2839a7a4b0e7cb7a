// The cost of saves: scenes save many times in a row.
#include <dlfcn.h>

#include <string>

#include "bench/Figure.h"
#include "data/GameDB.h"
#include "engine/core/Log.h"

namespace {

int waits = 0;

}  // namespace

// The database calls this when something must have arrived on the disk.
extern "C" int fdatasync(int file) {
  static const auto sync = reinterpret_cast<decltype(&fdatasync)>(::dlsym(RTLD_NEXT, __func__));
  ++waits;
  return sync(file);
}

namespace Orvane {
namespace {

const std::string kState(4000, 'x');

struct Database {
  Database() {
    Log::SetHandler([](const LogLine&) {});
    game.InitDB();
  }
  GameDB game;
};

const Figure save("save", 1000, [](benchmark::State& state) {
  Database database;
  for (auto _ : state) {
    if (!database.game.UpdateState("GameRecordState", kState)) state.SkipWithError("the state was not saved");
  }
});

const Counted syncs("a save", [] {
  Database database;
  const int before = waits;
  const bool isSaved = database.game.UpdateState("GameRecordState", kState);
  return isSaved ? Amounts{{"waits for the disk", static_cast<double>(waits - before), 5}} : Amounts();
});

// What the game server sends at once when many configs have changed.
const Figure download("download", 5, [](benchmark::State& state) {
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
