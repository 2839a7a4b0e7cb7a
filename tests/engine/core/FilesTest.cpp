/*
 * Checks reading, writing, copying and listing in real temporary folders, including file
 * permissions and a write that breaks off. Files and folders are created through the functions
 * under test and then examined through the system, so the tests see what is really on the disk.
 * The process's file size limit, signal handler, log handler and environment are changed for some
 * tests and must be put back.
 */
#include "engine/core/Files.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>
#include <cstdlib>

#include "engine/core/Log.h"
#include "tests/support/EnvironmentVariable.h"
#include "tests/support/TestFolder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Optional;

// Gives the permission bits alone, or 0 if there is no such file, since the status starts out as
// zeros.
int Mode(const Files::Path& path) {
  struct stat status {};
  ::stat(path.c_str(), &status);
  return status.st_mode & 0777;
}

TEST(FilesTest, WhatIsWrittenIsForThePlayerOnlyAndReadsBack) {
  const TestFolder folder;
  // The length is given because the text contains a zero byte. The line end and the byte that is
  // no valid UTF-8 show that nothing is converted on the way.
  const std::string text("a\0\r\n\xff", 5);
  const Files::Path file = folder / "new/deep/file";
  // Neither folder of this path exists yet, so writing has to create them. The second write
  // replaces the five bytes with ten and does not append.
  ASSERT_TRUE(Files::Write(file, text));
  ASSERT_TRUE(Files::Write(file, text + text));
  ASSERT_TRUE(Files::Copy(file, folder / "copy"));
  EXPECT_THAT(Files::ReadText(folder / "copy"), Optional(text + text));
  EXPECT_EQ(Files::Read(file)->size(), 10u);
  EXPECT_EQ(Mode(file), 0600);
  EXPECT_EQ(Mode(folder / "copy"), 0600);
  EXPECT_EQ(Mode(folder / "new"), 0700);
  EXPECT_THAT(Files::List(folder / "new/deep"), ElementsAre("file"));
}

TEST(FilesTest, WhatIsMissingIsNone) {
  const TestFolder folder;
  EXPECT_FALSE(Files::Read(folder / "missing"));
  EXPECT_FALSE(Files::ReadText(folder));  // a folder is no file
  EXPECT_FALSE(Files::Exists(folder));
  EXPECT_FALSE(Files::Copy(folder / "missing", folder / "copy"));
  // What is not there counts as deleted, while copying it fails.
  EXPECT_TRUE(Files::Delete(folder / "missing"));
  EXPECT_THAT(Files::List(folder / "missing"), IsEmpty());
  EXPECT_THAT(Files::List(folder), IsEmpty());
}

// A limit on the size of files fails a write half-way, as a full disk does.
TEST(FilesTest, AWriteThatFailsHalfWayKeepsTheOldFile) {
  const TestFolder folder;
  const Files::Path file = folder / "file", large = folder / "large";
  ASSERT_TRUE(Files::Write(file, "old"));
  ASSERT_TRUE(Files::Write(large, std::string(100'000, 'x')));

  int errors = 0;
  // Only lines of kind Error count. The sum must be 2 in the end, one for each operation that
  // fails.
  const auto console = Log::SetHandler([&](const LogLine& line) { errors += line.kind == LogKind::Error; });
  rlimit before{};
  ::getrlimit(RLIMIT_FSIZE, &before);
  // Only the soft limit goes down. A lowered hard limit could not be raised again without
  // privileges. 50,000 bytes let half of each 100,000 through.
  const rlimit small{50'000, before.rlim_max};
  // By default this signal ends the process when a file grows past the limit. Ignored, it lets the
  // write return an error instead.
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  ::setrlimit(RLIMIT_FSIZE, &small);
  const bool isWritten = Files::Write(file, std::string(100'000, 'x'));
  const bool isCopied = Files::Copy(large, file);
  ::setrlimit(RLIMIT_FSIZE, &before);
  // All of this applies to the whole process, so it is put back before the first expectation,
  // whose own output could otherwise fail.
  std::signal(SIGXFSZ, handler);
  Log::SetHandler(console);

  EXPECT_FALSE(isWritten);
  EXPECT_FALSE(isCopied);
  EXPECT_EQ(errors, 2);
  EXPECT_THAT(Files::ReadText(file), Optional(std::string("old")));
  // Just the old file and the large one may remain, so a half-written temporary file would be
  // counted here.
  const std::filesystem::directory_iterator all(folder);
  EXPECT_EQ(std::distance(begin(all), end(all)), 2) << "something is left over";
}

TEST(FilesTest, FoldersFollowTheEnvironment) {
  const TestFolder folder;
  const std::string root = folder.Path().string();
  // A relative path in XDG_CACHE_HOME does not count, so the cache falls back to .cache in the
  // home folder. The variables last until the end of the test.
  const EnvironmentVariable package("DRESS_PACKAGE", root + "/package"),
      data("XDG_DATA_HOME", root + "/data"), cache("XDG_CACHE_HOME", "relative"), home("HOME", root);
  EXPECT_EQ(Files::PackagedFolder(), folder / "package");
  EXPECT_EQ(Files::PersistentFolder(), folder / "data/dress-and-dance");
  EXPECT_EQ(Files::CacheFolder(), folder / ".cache/dress-and-dance");
  EXPECT_EQ(Mode(folder / "data/dress-and-dance"), 0700);
}

}  // namespace
}  // namespace engine
