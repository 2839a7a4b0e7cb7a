// Cuts the power at every moment of several saves, and looks at what is left of the database.
#include <gmock/gmock.h>
#include <sqlite3.h>

#include <algorithm>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "engine/core/Database.h"
#include "engine/core/Files.h"
#include "tests/support/TestFolder.h"

// The only disk that loses anything is the one below. Waiting for the real one takes ten times as long as the
// rest.
extern "C" int fsync(int /*file*/) {
  return 0;
}
extern "C" int fdatasync(int /*file*/) {
  return 0;
}

namespace engine {
namespace {

constexpr int kSaves = 4;
constexpr int kRows = 3;

// What SQLite did to its files, in this order.
struct Step {
  enum Kind { Write, Cut, Sync, SaveReturned } kind;
  std::string file = {};
  std::size_t place = 0;  // of a write; the new length of a cut file; the number of a save
  std::string bytes = {};
};

// Notes the steps, and passes them on to the real file system.
class Recorder {
 public:
  Recorder() : real_(sqlite3_vfs_find(nullptr)), own_(*real_) {
    active_ = this;
    own_.zName = "recorder";
    own_.xOpen = &Open;
    sqlite3_vfs_register(&own_, 1);
  }
  Recorder(const Recorder&) = delete;
  ~Recorder() {
    sqlite3_vfs_unregister(&own_);
    sqlite3_vfs_register(real_, 1);
  }

  std::vector<Step> steps;

 private:
  struct Opened {
    std::string name;
    const sqlite3_io_methods* real;
    sqlite3_io_methods own;
  };

  static int Open(sqlite3_vfs*, const char* name, sqlite3_file* file, int flags, int* outFlags) {
    const int result = active_->real_->xOpen(active_->real_, name, file, flags, outFlags);
    if (result != SQLITE_OK) return result;
    Opened& opened = active_->opened_[file];
    opened = {Files::Path(name ? name : "").filename(), file->pMethods, *file->pMethods};
    opened.own.xWrite = [](sqlite3_file* to, const void* bytes, int size, sqlite3_int64 place) {
      const std::string text(static_cast<const char*>(bytes), static_cast<std::size_t>(size));
      return Note(to, Step::Write, place, text)->xWrite(to, bytes, size, place);
    };
    opened.own.xTruncate = [](sqlite3_file* to, sqlite3_int64 length) {
      return Note(to, Step::Cut, length)->xTruncate(to, length);
    };
    opened.own.xSync = [](sqlite3_file* to, int how) { return Note(to, Step::Sync)->xSync(to, how); };
    file->pMethods = &opened.own;
    return result;
  }
  static const sqlite3_io_methods* Note(sqlite3_file* file, Step::Kind kind, sqlite3_int64 place = 0,
                                        const std::string& bytes = {}) {
    const Opened& opened = active_->opened_[file];
    active_->steps.push_back({kind, opened.name, static_cast<std::size_t>(place), bytes});
    return opened.real;
  }

  static inline Recorder* active_;
  sqlite3_vfs* const real_;
  sqlite3_vfs own_;
  std::map<sqlite3_file*, Opened> opened_;
};

void Apply(std::string& content, const Step& step) {
  if (step.kind == Step::Cut) return content.resize(step.place);
  content.resize(std::max(content.size(), step.place + step.bytes.size()));
  content.replace(step.place, step.bytes.size(), step.bytes);
}

// A disk keeps what was synced. Of the rest it may have any part: some steps, and some only by half.
struct Disk {
  std::map<std::string, std::string> synced;
  std::vector<Step> open;

  void Take(const Step& step) {
    if (step.kind == Step::Write || step.kind == Step::Cut) open.push_back(step);
    if (step.kind != Step::Sync) return;
    for (const Step& done : open) {
      if (done.file == step.file) Apply(synced[done.file], done);
    }
    std::erase_if(open, [&](const Step& done) { return done.file == step.file; });
  }

  std::map<std::string, std::string> Left(std::mt19937& random) const {
    auto files = synced;
    const unsigned luck = random() % 3;  // all is lost, all is there, or something between
    for (Step step : open) {
      const unsigned part = luck == 2 ? random() % 3 : luck * 2;
      if (part == 0) continue;
      if (part == 1) step.bytes.resize(step.bytes.size() / 2);
      Apply(files[step.file], step);
    }
    return files;
  }
};

TEST(PowerFailureTest, LeavesAWholeDatabaseWithEverySaveThatHadReturned) {
  const TestFolder folder;
  const Files::Path file = folder / "game.db";
  {
    auto database = OpenDatabase(file, DatabaseMode::Create);
    database.exec("CREATE TABLE state (number INTEGER, data TEXT)");
    for (int i = 0; i < kRows; ++i) database.exec("INSERT INTO state VALUES (0, zeroblob(5000))");
  }
  Disk disk;
  disk.synced["game.db"] = Files::ReadText(file).value();

  std::vector<Step> steps;
  {
    Recorder recorder;
    for (int save = 1; save <= kSaves; ++save) {
      auto database = OpenDatabase(file, DatabaseMode::Write);
      const std::string number = std::to_string(save);
      database.exec("UPDATE state SET number = " + number + ", data = randomblob(5000 + 900 * " + number +
                    ")");
      recorder.steps.push_back({.kind = Step::SaveReturned, .place = static_cast<std::size_t>(save)});
    }
    steps = std::move(recorder.steps);
  }
  ASSERT_GT(steps.size(), 50u);

  const Files::Path left = folder / "left";
  std::mt19937 random(1);
  int returned = 0;
  for (const Step& step : steps) {
    disk.Take(step);
    if (step.kind == Step::SaveReturned) returned = static_cast<int>(step.place);
    for (int attempt = 0; attempt < 4; ++attempt) {
      std::filesystem::remove_all(left);
      for (const auto& [name, content] : disk.Left(random)) ASSERT_TRUE(Files::Write(left / name, content));
      auto database = OpenDatabase(left / "game.db", DatabaseMode::Write);
      ASSERT_EQ(database.execAndGet("PRAGMA integrity_check").getString(), "ok");
      const int number = database.execAndGet("SELECT number FROM state").getInt();
      EXPECT_GE(number, returned) << "a save is lost";
      EXPECT_EQ(
          database.execAndGet("SELECT count(*) FROM state WHERE number = " + std::to_string(number)).getInt(),
          kRows)
          << "a save is there by half";
    }
  }
}

}  // namespace
}  // namespace engine
