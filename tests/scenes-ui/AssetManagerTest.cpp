#include "scenes-ui/AssetManager.h"

#include "engine/core/Database.h"
#include "tests/kernel/KernelTest.h"
#include "tests/support/WebServer.h"

namespace Orvane {
namespace {

// One server for both: a bundle for each name, with one text in it that tells its name.
class AssetManagerTest : public KernelTest {
 protected:
  AssetManagerTest() {
    WriteResource("hat.txt", "from the package");
    LoadScene(R"({ "objects": [ { "name": "Old" } ] })");
    application_ = GameApplication::CreateInstanceSync();
    manager = application_->Host().Add<AssetManager>();
    const std::string address = server.Address("");
    manager->bundleServerAddress =
        manager->assetServerAddress = {"127.0.0.1", std::stoi(address.substr(address.rfind(':') + 1))};
    for (const char* name : {"a", "b", "c", "d", "e"})
      server.Answer("/" + std::string(name) + ".bundle", {.body = Bundled(name)});
  }

  std::string Bundled(const std::string& name) {
    const auto file = Folder() / name;
    {
      SQLite::Database database = OpenDatabase(file, DatabaseMode::Create);
      database.exec("CREATE TABLE files(path TEXT PRIMARY KEY, data BLOB)");
      database.exec("INSERT INTO files VALUES ('text.txt', '" + name + "')");
    }
    return *Files::ReadText(file);
  }
  void TakeCatalog(const std::string& catalog) {
    server.Answer("/api/assetcatalogs", {.body = catalog});
    manager->GetInitializer(application_->ServiceResolver())->Start();
    WaitFor([this] { return manager->CatalogReady(); });
  }
  std::string Load(const std::string& path) {
    const auto task = manager->LoadResource<TextAsset>(path);
    std::string text = "not done";
    task->Start([&](TaskEnding) {
      const auto asset = std::dynamic_pointer_cast<TextAsset>(task->Result());
      text = asset ? asset->Text() : "none";
    });
    WaitFor([&] { return text != "not done"; });
    return text;
  }
  std::size_t Downloads() const {
    return static_cast<std::size_t>(std::ranges::count_if(
        server.Requests(), [](const auto& request) { return request.target.ends_with(".bundle"); }));
  }

  WebServer server;
  Ref<AssetManager> manager;

 private:
  Ref<GameApplication> application_;
};

constexpr const char* kCatalog = R"([ { "assetbundle_set": [
    { "path": "a", "asset_set": [ { "path": "role/coat", "name": "text" }, { "path": "hat", "name": "lost" } ] },
    { "path": "b", "asset_set": [ { "path": "role/shoe", "name": "text" } ] },
    { "path": "gone", "asset_set": [ { "path": "scarf", "name": "text" } ] } ] } ])";

TEST_F(AssetManagerTest, TheCatalogueTellsWhereAnAssetIs) {
  TakeCatalog(kCatalog);
  EXPECT_FALSE(manager->GetResource<TextAsset>("role/coat")) << "its bundle is not here yet";
  EXPECT_EQ(Load("role/coat"), "a");
  EXPECT_EQ(manager->GetResource<TextAsset>("role/coat")->Text(), "a");
  EXPECT_EQ(Load("hat"), "from the package") << "its bundle has lost it";
  EXPECT_EQ(Load("scarf"), "none");
  EXPECT_EQ(Downloads(), 2u);

  IAssetManager::AssetMap all;
  manager->LoadResources({"role/shoe", "hat"}, [&](const IAssetManager::AssetMap& assets) { all = assets; });
  WaitFor([&] { return all.Size() == 2; });
  EXPECT_TRUE(all["role/shoe"]);
}

TEST_F(AssetManagerTest, ManyAssetsOfABundleMayBeAskedForAtOnce) {
  TakeCatalog(kCatalog);
  int loaded = 0;
  std::vector<decltype(manager->LoadResource<TextAsset>(""))> tasks;
  for (int i = 0; i < 12; ++i) {
    const auto task = tasks.emplace_back(manager->LoadResource<TextAsset>("role/coat")).get();
    task->Start([&loaded, task](TaskEnding) { loaded += task->Result() != nullptr; });
  }
  RunFor(3);
  EXPECT_EQ(loaded, 12);
}

TEST_F(AssetManagerTest, WithoutACatalogueThePackageServes) {
  TakeCatalog("<html>");
  EXPECT_EQ(Load("hat"), "from the package");
  EXPECT_EQ(Downloads(), 0u);
}

TEST_F(AssetManagerTest, TheRarestBundleGoes) {
  const auto fetch = [this](const std::string& name) {
    bool isDone = false;
    manager->GetBundle(
        name, [&](const std::shared_ptr<Bundle>& bundle) { isDone = bundle != nullptr; }, 0);
    WaitFor([&] { return isDone; });
    RunFor(1);
  };
  for (const char* name : {"a", "b", "c", "d"}) fetch(name);
  for (int i = 0; i < 9; ++i) manager->GetBundle("a", 0);
  fetch("e");
  EXPECT_FALSE(manager->GetBundle("b", 0));
  for (const char* name : {"a", "c", "d", "e"}) EXPECT_TRUE(manager->GetBundle(name, 0)) << name;
  EXPECT_FALSE(manager->GetBundle("a", 2)) << "another version";
}

}  // namespace
}  // namespace Orvane
