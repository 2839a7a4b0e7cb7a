// make-database FILE TEXT...: makes a new SQLite file and runs the SQL texts in it, in this order. On an
// error there is no file.
#include <sqlite3.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

int main(int count, char** arguments) {
  if (count < 3) {
    std::fprintf(stderr, "usage: make-database FILE TEXT...\n");
    return 2;
  }
  const std::filesystem::path file = arguments[1];
  std::filesystem::create_directories(file.parent_path());
  std::filesystem::remove(file);

  sqlite3* database = nullptr;
  bool isSound = sqlite3_open(file.c_str(), &database) == SQLITE_OK;
  // A name in double quotes that no column has is an error, not a text.
  sqlite3_db_config(database, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
  for (int i = 2; isSound && i < count; ++i) {
    std::ifstream in(arguments[i], std::ios::binary);
    const std::string text{std::istreambuf_iterator<char>(in), {}};
    isSound =
        in && !text.empty() && sqlite3_exec(database, text.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
    if (!isSound) std::fprintf(stderr, "%s: %s\n", arguments[i], sqlite3_errmsg(database));
  }
  sqlite3_close(database);
  if (!isSound) std::filesystem::remove(file);
  return isSound ? 0 : 1;
}
