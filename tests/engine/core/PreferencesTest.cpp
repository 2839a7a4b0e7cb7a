/*
 * Drives the preferences through their whole life: set, saved to a JSON file, and read again after
 * Reload, which stands in for a restart. The functions are static and share one store, so the
 * fixture gives each test a folder of its own. Tests then damage or block the file there to see
 * what is kept and what is reported.
 */
#include "engine/core/Preferences.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/Files.h"
#include "tests/support/TestFolder.h"

namespace engine {
namespace {

using testing::Optional;

class PreferencesTest : public testing::Test {
 protected:
  PreferencesTest() { Files::SetPersistentFolder(folder_); }
  ~PreferencesTest() override { Files::SetPersistentFolder({}); }

  const TestFolder folder_;
  // Built from folder_, so it must stay declared after it.
  const Files::Path file_ = folder_ / "preferences.json";
};

TEST_F(PreferencesTest, KindsStayApartOverAStart) {
  // Serves as key and as value, so quotes, a line break, a backslash and UTF-8 must survive in
  // both places.
  const std::string text = "\"quoted\"\n\\ \xc3\xa4";
  Preferences::Set("int", -2'147'483'647 - 1);
  Preferences::Set("float", 1.0f);
  Preferences::Set("fraction", 0.1f);
  Preferences::Set(text, text);
  Preferences::Set("changed", "7");
  // A key holds one value of one kind: the number replaces the text, and GetText finds nothing
  // afterwards.
  Preferences::Set("changed", 7);
  Preferences::Set("deleted", 1);
  Preferences::Delete("deleted");
  Preferences::Save();
  Preferences::Set("unsaved", 1);
  Preferences::Reload();

  EXPECT_THAT(Preferences::GetInt("int"), Optional(-2'147'483'647 - 1));
  EXPECT_THAT(Preferences::GetFloat("float"), Optional(1.0f));
  EXPECT_FALSE(Preferences::GetInt("float"));
  EXPECT_THAT(Preferences::GetFloat("fraction"), Optional(0.1f));
  EXPECT_THAT(Preferences::GetText(text), Optional(text));
  EXPECT_THAT(Preferences::GetInt("changed"), Optional(7));
  EXPECT_FALSE(Preferences::GetText("changed"));
  EXPECT_FALSE(Preferences::Has("deleted"));
  EXPECT_FALSE(Preferences::Has("unsaved"));

  Preferences::DeleteAll();
  Preferences::Save();
  Preferences::Reload();
  EXPECT_FALSE(Preferences::Has("int"));
}

TEST_F(PreferencesTest, ADamagedFileIsKeptAside) {
  // Cut short, empty, a fraction among the whole numbers, and a list at the top. Each is moved
  // aside under the other name, replacing the one before.
  for (const char* damaged : {"{\"ints\": {\"a\": 1", "", "{\"ints\": {\"a\": 0.5}}", "[]"}) {
    ASSERT_TRUE(Files::Write(file_, damaged));
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("a")) << damaged;
    EXPECT_THAT(Files::ReadText(folder_ / "preferences.damaged.json"), Optional(std::string(damaged)));
    EXPECT_FALSE(Files::Exists(file_));
  }
  Preferences::Set("a", 2);
  Preferences::Save();
  Preferences::Reload();
  EXPECT_THAT(Preferences::GetInt("a"), Optional(2));
}

// A folder in the file's place can be neither read nor replaced.
TEST_F(PreferencesTest, FailuresAreReportedAndLoseNothing) {
  Preferences::Set("a", 1);
  std::filesystem::create_directory(file_);
  EXPECT_THROW(Preferences::Save(), PreferencesError);
  std::filesystem::remove(file_);
  // The failed Save has kept the value in memory, so this one can still write it.
  Preferences::Save();

  std::filesystem::rename(file_, folder_ / "elsewhere");
  std::filesystem::create_directory(file_);
  Preferences::Reload();
  EXPECT_THROW(Preferences::GetInt("a"), PreferencesError);
  // Setting must fail too, or a later Save would write over preferences that were never read.
  EXPECT_THROW(Preferences::Set("b", 1), PreferencesError);
  std::filesystem::remove(file_);
  std::filesystem::rename(folder_ / "elsewhere", file_);
  // No Reload is needed here: after a failure the next access tries the file again.
  EXPECT_THAT(Preferences::GetInt("a"), Optional(1));
}

}  // namespace
}  // namespace engine
