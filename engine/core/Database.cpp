#include "engine/core/Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include "engine/core/Files.h"

namespace engine {
namespace {

constexpr int kBusyTimeoutMs = 1000;

// SQLite gives a meaning of its own to an empty name, to ":memory:" and to "file:"; none of them is a full
// path.
std::string FullPath(const std::filesystem::path& file) {
  return (std::filesystem::current_path() / file).string();
}

}  // namespace

SQLite::Database OpenDatabase(const std::filesystem::path& file, DatabaseMode mode) {
  const std::string path = FullPath(file);
  if (mode == DatabaseMode::Create) {
    // SQLite would let everybody read the new file. An empty file is an empty database.
    const int made = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (made >= 0) ::close(made);
  }
  SQLite::Database database(path,
                            mode == DatabaseMode::Read ? SQLite::OPEN_READONLY : SQLite::OPEN_READWRITE);
  sqlite3* const handle = database.getHandle();
  sqlite3_extended_result_codes(handle, 1);
  // Otherwise a misspelt column in double quotes reads as its own name.
  sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
  sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DDL, 0, nullptr);
  // This looks into the file already. If it fails, SQLite's own choice holds, which is as safe but slower.
  constexpr char kJournal[] = "PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = FULL";
  if (mode != DatabaseMode::Read) sqlite3_exec(handle, kJournal, nullptr, nullptr, nullptr);
  database.setBusyTimeout(kBusyTimeoutMs);
  return database;
}

void AttachDatabase(SQLite::Database& database, const std::filesystem::path& file,
                    const std::string& schema) {
  // SQLite would make a missing file.
  if (!Files::Exists(file)) throw SQLite::Exception("no such database: " + file.string(), SQLITE_CANTOPEN);
  SQLite::Statement attach(database, "ATTACH DATABASE ? AS ?");
  attach.bind(1, FullPath(file));
  attach.bind(2, schema);
  attach.exec();
}

bool IsBusy(const SQLite::Exception& error) {
  return (error.getErrorCode() & 0xff) == SQLITE_BUSY;
}

std::string QuoteName(std::string_view name) {
  std::string quoted = "\"";
  for (const char c : name) {
    if (c == '"') quoted += '"';
    quoted += c;
  }
  return quoted += '"';
}

}  // namespace engine
