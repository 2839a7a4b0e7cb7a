#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "foundation/AssetUtils.h"
#include "foundation/QvPlayerPrefs.h"
#include "tests/support/GameTest.h"
#include "tests/support/WebServer.h"

namespace Orvane {
namespace {

class PlatformTest : public GameTest {
 protected:
  ~PlatformTest() override { Files::SetPackagedFolder({}); }
};

TEST_F(PlatformTest, KeepsSettings) {
  QvPlayerPrefs::SetValue("flag", true);
  QvPlayerPrefs::SetValue("two", 2);
  QvPlayerPrefs::SetValue("text", "value");
  EXPECT_EQ(QvPlayerPrefs::GetValue("flag", 0), 1);
  EXPECT_FALSE(QvPlayerPrefs::GetValue("two", true));
  EXPECT_TRUE(QvPlayerPrefs::GetValue("missing", true));
  EXPECT_EQ(QvPlayerPrefs::GetValue("text", "other"), "value");
  EXPECT_EQ(QvPlayerPrefs::GetValue("missing", "0"), "0");
  EXPECT_EQ(QvPlayerPrefs::GetValue("two", 1.5f), 1.5f) << "of another kind";
  QvPlayerPrefs::DeleteKey("two");
  EXPECT_FALSE(QvPlayerPrefs::HasKey("two"));
}

TEST_F(PlatformTest, OutlivesAStoreThatFails) {
  // A folder stands where the files should be.
  Files::SetPersistentFolder("/dev/null/nowhere");
  Preferences::Reload();
  QvPlayerPrefs::SetValue("key", 5);
  QvPlayerPrefs::Save();
  EXPECT_EQ(QvPlayerPrefs::GetValue("other", 7), 7);
  EXPECT_FALSE(Logged().empty());
  Files::SetPersistentFolder(Folder() / "data");
  Preferences::Reload();
}

TEST_F(PlatformTest, CopiesFilesOfThePackage) {
  const auto target = Folder() / "game.db";
  Files::SetPackagedFolder(Folder() / "package");
  EXPECT_FALSE(AssetUtils::CopyStreamingAssetsFile("game.db", target));
  EXPECT_FALSE(Files::Exists(target));
  Files::Write(Folder() / "package" / "game.db", "shipped");
  Files::Write(target, "old");
  EXPECT_TRUE(AssetUtils::CopyStreamingAssetsFile("game.db", target));
  EXPECT_EQ(Files::ReadText(target), "shipped");

  WebServer server;
  server.Answer("/game.db", {.body = "from afar"});
  Files::SetPackagedFolder(server.Address(""));
  EXPECT_FALSE(AssetUtils::CopyStreamingAssetsFile("missing", target));
  EXPECT_EQ(Files::ReadText(target), "shipped");
  EXPECT_TRUE(AssetUtils::CopyStreamingAssetsFile("game.db", target));
  EXPECT_EQ(Files::ReadText(target), "from afar");
}

TEST(RuntimePlatformTest, TellsPlatforms) {
  EXPECT_TRUE(IsStandalone(RuntimePlatform::MacPlayer));
  EXPECT_FALSE(IsStandalone());
  EXPECT_TRUE(IsEditor(RuntimePlatform::WindowsEditor));
  EXPECT_FALSE(IsEditor(RuntimePlatform::MacPlayer));
}

}  // namespace
}  // namespace Orvane
