// Opens SQLite files the way all of them are used here.
//
// A change that has returned is on the disk: neither a kill nor a power failure loses it or harms the file.
// SQLite promises this for a rollback journal with full syncing only. That is five syncs a change: opening a
// file, updating a row and closing it takes 0.7 ms on a disk that syncs in 0.07 ms. So put changes that
// belong together into one transaction.
//
// The journal is emptied after each change instead of deleted, which is quicker. An empty journal beside a
// file, or none, means that the file is whole by itself and may be copied, while this program has it closed:
// closing any copy of a file's handle takes away the locks that SQLite holds on it.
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

// Throws an SQLite::Exception, also for a missing file. One that is damaged or busy shows it at the first
// statement.
SQLite::Database OpenDatabase(const std::filesystem::path& file, DatabaseMode mode);

// Makes the tables of another file, which must exist, readable as schema.table until DETACH.
void AttachDatabase(SQLite::Database& database, const std::filesystem::path& file, const std::string& schema);

// Whether a statement failed only because another connection holds the file: worth another try.
bool IsBusy(const SQLite::Exception& error);

// A name as it must stand in a statement, whatever characters it has. Values are never written: bind them.
std::string QuoteName(std::string_view name);

}  // namespace engine
