// Opens SQLite files the way all of them are used here.
#pragma once

#include <SQLiteCpp/Database.h>
#include <SQLiteCpp/Exception.h>
#include <SQLiteCpp/Statement.h>
#include <SQLiteCpp/Transaction.h>

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

enum class DatabaseMode {
  Read,
  Write,   // the file must exist
  Create,  // makes the file when it is missing
};

// Throws an SQLite::Exception, also for a missing file.
SQLite::Database OpenDatabase(const std::filesystem::path& file, DatabaseMode mode);

// Makes the tables of another file, which must exist, readable as schema.table until DetachDatabase.
void AttachDatabase(SQLite::Database& database, const std::filesystem::path& file, std::string_view schema);
void DetachDatabase(SQLite::Database& database, std::string_view schema);

// Whether a statement failed only because another connection holds the file: worth another try.
bool IsBusy(const SQLite::Exception& error);

// A name as it must stand in a statement, whatever characters it has. Values are never written: bind them.
std::string QuoteName(std::string_view name);

}  // namespace engine
