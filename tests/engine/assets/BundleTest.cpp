#include "engine/assets/Bundle.h"

#include "engine/core/Database.h"
#include "engine/core/Files.h"
#include "engine/scene/Template.h"
#include "tests/support/GameTest.h"
#include "tests/support/WebServer.h"

namespace engine {
namespace {

class BundleTest : public GameTest {
 protected:
  std::filesystem::path Make(const std::string& name,
                             const std::vector<std::pair<std::string, std::string>>& files) {
    const auto file = Folder() / name;
    SQLite::Database database = OpenDatabase(file, DatabaseMode::Create);
    database.exec("CREATE TABLE files(path TEXT PRIMARY KEY, data BLOB)");
    for (const auto& [path, data] : files) {
      SQLite::Statement insert(database, "INSERT INTO files VALUES (?, ?)");
      insert.bind(1, path);
      insert.bind(2, data.data(), static_cast<int>(data.size()));
      insert.exec();
    }
    return file;
  }

  std::string TextOf(const std::shared_ptr<Job>& job, const char* name) {
    if (!WaitFor([&] { return job->Done(); }, 60)) return "";  // of a large one on a busy machine
    const auto bundle = job->AssetAs<Bundle>();
    const auto text = bundle ? bundle->Load<TextAsset>(name) : nullptr;
    return text ? text->Text() : "none: " + job->Error();
  }
};

TEST_F(BundleTest, AssetsLoadByName) {
  const auto bundle = Bundle::Open(Make("girls", {{"role/hair/Long.txt", "long"},
                                                  {"role/hair/long.template.json", R"({"name": "Hair"})"},
                                                  {"top.hat.txt", "hat"},
                                                  {"role/hair/notes.psd", "x"}}));
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Name(), "girls");
  const auto text = bundle->Load<TextAsset>("long");
  ASSERT_TRUE(text);
  EXPECT_EQ(text->Text(), "long");
  EXPECT_EQ(bundle->Load<TextAsset>("LONG"), text);
  EXPECT_EQ(bundle->Load<Template>("long")->Root().Name(), "Hair");
  EXPECT_TRUE(bundle->Load<TextAsset>("top.hat"));
  for (const char* name : {"role/hair/long", "notes", "short", ""})
    EXPECT_FALSE(bundle->Load<TextAsset>(name)) << name;
  EXPECT_FALSE(bundle->Load<Template>("top.hat"));

  const auto job = bundle->LoadAsync<TextAsset>("long");
  EXPECT_FALSE(job->Done());
  Frames();
  EXPECT_EQ(job->Asset(), text);

  bundle->Unload();
  EXPECT_FALSE(bundle->Load<TextAsset>("long"));
  EXPECT_EQ(text->Text(), "long");
}

TEST_F(BundleTest, ScenesAndPathsAreThereWhileItIsOpen) {
  const auto first = Make("first", {{"ui/base.template.json", R"({"name": "Base", "tag": "from first"})"}});
  const auto second =
      Make("second", {{"scenes/Party.scene.json", R"({"objects": [{"extends": "ui/base"}]})"}});
  auto party = Bundle::Open(second);
  auto base = Bundle::Open(first);
  Scenes::Load("Party");
  Frames(2);
  EXPECT_EQ(Find("Base")->Tag(), "from first");

  party.reset();
  Scenes::Load("Party");
  Frames(2);
  EXPECT_TRUE(HasLogged("Party"));
  EXPECT_TRUE(Resources::Load<Template>("UI/Base"));
  base.reset();
  EXPECT_FALSE(Resources::Load<Template>("ui/base"));
}

TEST_F(BundleTest, AnOldVersionTakesNoSceneOfTheNewOneAlong) {
  const auto party = [](const char* name) {
    return std::vector{std::pair<std::string, std::string>(
        "Party.scene.json", R"({"objects": [{"name": ")" + std::string(name) + R"("}]})")};
  };
  auto old = Bundle::Open(Make("old", party("old"))), fresh = Bundle::Open(Make("new", party("new")));
  old.reset();
  Scenes::Load("Party");
  Frames();
  EXPECT_TRUE(Find("new"));
}

TEST_F(BundleTest, DamagedFilesGiveNone) {
  const auto whole = Make("whole", {{"a.txt", std::string(20000, 'a')}});
  const std::string bytes = *Files::ReadText(whole);
  Files::Write(Folder() / "cut", std::string_view(bytes).substr(0, 6000));
  Files::Write(Folder() / "text", "no database at all, but long enough to look like one");
  Files::Write(Folder() / "empty", "");
  for (const char* name : {"missing", "cut", "text", "empty"}) {
    ForgetLog();
    EXPECT_FALSE(Bundle::Open(Folder() / name)) << name;
    EXPECT_TRUE(HasLogged(name));
  }
  OpenDatabase(Folder() / "endless", DatabaseMode::Create)
      .exec(
          "CREATE VIEW files AS WITH RECURSIVE n(path) AS (SELECT 1 UNION ALL SELECT path + 1 FROM n) "
          "SELECT path, path AS data FROM n");
  EXPECT_FALSE(Bundle::Open(Folder() / "endless"));
  OpenDatabase(Folder() / "large", DatabaseMode::Create)
      .exec(
          "CREATE TABLE files(path TEXT PRIMARY KEY, data AS (zeroblob(900000000)));"
          "INSERT INTO files VALUES ('a.txt')");
  EXPECT_EQ(Bundle::Open(Folder() / "large")->Load<TextAsset>("a")->Text(), "") << "more than the file holds";

  const auto job = Bundle::OpenAsync(Folder() / "missing");
  EXPECT_FALSE(job->Done());
  Frames();
  EXPECT_TRUE(job->Done());
  EXPECT_NE(job->Error(), "");
}

TEST_F(BundleTest, DownloadsAreKeptByAddressAndVersion) {
  WebServer server;
  server.Answer("/a/hats", {.body = *Files::ReadText(Make("one", {{"hat.txt", "one"}}))});
  const std::string address = server.Address("/a/hats");
  EXPECT_EQ(TextOf(Bundle::Download(address, 1), "hat"), "one");
  EXPECT_EQ(TextOf(Bundle::Download(address, 1), "hat"), "one");
  EXPECT_EQ(server.Requests().size(), 1u);

  server.Answer("/a/hats", {.body = *Files::ReadText(Make("two", {{"hat.txt", "two"}}))});
  EXPECT_EQ(TextOf(Bundle::Download(address, 2), "hat"), "two");
  EXPECT_EQ(Files::List(Folder() / "cache/bundles").size(), 1u) << "the old version is gone";

  ASSERT_TRUE(Bundle::CacheReady());
  Bundle::ClearCache();
  EXPECT_EQ(TextOf(Bundle::Download(address, 2), "hat"), "two");
  EXPECT_EQ(server.Requests().size(), 3u);
}

TEST_F(BundleTest, AFailedDownloadIsTriedAgain) {
  WebServer server;
  const std::string good = *Files::ReadText(Make("good", {{"hat.txt", "good"}}));
  server.Answer("/hats", {.status = 500, .body = good});
  server.Answer("/hats", {.body = good, .drop = WebAnswer::Drop::WithinBody});
  server.Answer("/hats", {.body = "no bundle"});
  server.Answer("/hats", {.body = good + std::string(64 << 20, ' ')});
  server.Answer("/hats", {.body = good});
  for (int i = 0; i < 4; ++i) {
    EXPECT_THAT(TextOf(Bundle::Download(server.Address("/hats")), "hat"), testing::MatchesRegex("none: .+"))
        << i;
  }
  EXPECT_EQ(TextOf(Bundle::Download(server.Address("/hats")), "hat"), "good");
}

}  // namespace
}  // namespace engine
