#include "studio/resources/ResourceManager.h"

#include "engine/assets/Bundle.h"
#include "engine/core/Database.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "studio/modules/GameAssetPreInitSample.h"
#include "studio/modules/Modules.h"
#include "studio/resources/AssetBundleHolder.h"
#include "studio/resources/Resources.h"
#include "tests/kernel/KernelTest.h"

namespace Tamsel {
namespace {

// Resources and what they need, as the configuration has them. The resources are texts.
struct TestBundle {
  std::string id;
  std::vector<std::string> resources, dependencies;
};

class ResourceManagerTest : public KernelTest {
 protected:
  ResourceManagerTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (RegisterUiTypes(), RegisterStudioResourceTypes(), RegisterStudioModuleTypes(), true);
    ResourceManager::Reset();
    Game::GameAssetHelperSample::Instance().Reset();
    ResourceManager::SetPlatformDirectory(ResourceSettings::kPlatformFolder);
  }
  ~ResourceManagerTest() override {
    ResourceManager::Reset();
    Game::GameAssetHelperSample::Instance().Reset();
  }

  static std::string Location(const std::string& id, const std::vector<TestBundle>& bundles) {
    const auto list = [](const std::vector<std::string>& items, const std::string& before,
                         const std::string& after) {
      std::string text;
      for (const std::string& item : items) text += (text.empty() ? "" : ",") + before + item + after;
      return "[" + text + "]";
    };
    std::string text;
    for (const TestBundle& bundle : bundles) {
      if (!text.empty()) text += ",";
      text += R"({"Id": ")" + bundle.id + R"(", "ResourceDatas": )" +
              list(bundle.resources, R"({"Path": ")",
                   R"(", "Type": ")" + TypeOf<TextAsset>().FullName() + R"("})") +
              R"(, "Dependencies": )" + list(bundle.dependencies, "\"", "\"") + "}";
    }
    return R"({"Id": ")" + id + R"(", "Location": 0, "AssetBundleDatas": [)" + text + "]}";
  }
  static std::string Config(const std::vector<TestBundle>& bundles) {
    return R"({"LocationDatas": [)" + Location("streaming", bundles) + "]}";
  }

  // The file of a bundle, which holds each resource as a text of that name.
  void MakeBundle(const TestBundle& bundle) {
    const std::filesystem::path folder = ResourceSettings::StreamingRoot(ResourceSettings::kPlatformFolder);
    std::filesystem::create_directories(folder);
    SQLite::Database database = OpenDatabase(folder / bundle.id, DatabaseMode::Create);
    database.exec("CREATE TABLE files(path TEXT PRIMARY KEY, data BLOB)");
    for (const std::string& path : bundle.resources) {
      SQLite::Statement insert(database, "INSERT INTO files VALUES (?, ?)");
      insert.bind(1, path + ".txt");
      insert.bind(2, path.data(), static_cast<int>(path.size()));
      insert.exec();
    }
  }
  void Use(const std::vector<TestBundle>& bundles) {
    for (const TestBundle& bundle : bundles) MakeBundle(bundle);
    ASSERT_TRUE(ResourceManager::Init(Config(bundles)));
    ASSERT_TRUE(ResourceManager::LoadLocation("streaming")->IsLoaded());
  }

  // Moves it to its end; false when it never comes.
  bool Finish(const std::shared_ptr<LoadRequest>& request) {
    return WaitFor([&] { return !request->MoveNext(); });
  }
  static std::string TextOf(const std::string& path) {
    const auto text = ResourceManager::Load<TextAsset>(path);
    return text ? text->Text() : "none";
  }
  static bool IsLoaded(const std::string& bundle) {
    return ResourceManager::GetLoadedAssetBundleHolder(bundle) != nullptr;
  }
};

TEST_F(ResourceManagerTest, OnlyWhatIsConfiguredComesFromBundles) {
  WriteResource("ui/star.txt", "built in");
  WriteResource("ui/moon.txt", "built in");
  Use({{"icons", {"ui/star"}, {}}});
  EXPECT_EQ(TextOf("ui/moon"), "built in");
  EXPECT_EQ(TextOf("ui/star"), "none") << "its bundle is not loaded yet";
  EXPECT_FALSE(ResourceManager::LoadAsync<TextAsset>("ui/star"));

  ASSERT_TRUE(Finish(ResourceManager::LoadAssetBundleAsync("icons")));
  EXPECT_EQ(TextOf("ui/star"), "ui/star");
  const auto request = ResourceManager::LoadAsync<TextAsset>("ui/star");
  ASSERT_TRUE(Finish(request));
  EXPECT_EQ(request->AssetAs<TextAsset>()->Text(), "ui/star");
  // Another type under the same path is another resource.
  EXPECT_FALSE(ResourceManager::GetResourceData("ui/star", TypeOf<Sprite>()));
}

TEST_F(ResourceManagerTest, TheFirstOfSeveralWithOneNameCounts) {
  ASSERT_TRUE(ResourceManager::Init(
      R"({"LocationDatas": [)" + Location("a", {{"one", {"x"}, {}}, {"one", {"y"}, {}}, {"two", {"x"}, {}}}) +
      "," + Location("a", {{"three", {"z"}, {}}}) + "]}"));
  EXPECT_EQ(ResourceManager::GetResourceData("x", TypeOf<TextAsset>())->inAssetBundle->id, "one");
  EXPECT_FALSE(ResourceManager::GetResourceData("y", TypeOf<TextAsset>()));
  EXPECT_FALSE(ResourceManager::GetAssetBundleData("three"));
  EXPECT_THAT(ResourceManager::GetAllAssetBundleIds(), testing::ElementsAre("one", "one", "two", "three"));
}

TEST_F(ResourceManagerTest, DependenciesComeDeepestFirst) {
  ASSERT_TRUE(ResourceManager::Init(Config({{"dress", {}, {"cloth", "nowhere", "body"}},
                                            {"cloth", {}, {"thread"}},
                                            {"thread", {}, {}},
                                            {"body", {}, {}}})));
  std::vector<std::string> ids;
  const auto dress = ResourceManager::GetAssetBundleData("dress");
  for (const auto* bundle : ResourceManager::GetAssetBundleDependenceDatas(*dress)) ids.push_back(bundle->id);
  EXPECT_THAT(ids, testing::ElementsAre("thread", "cloth", "body"));
}

TEST_F(ResourceManagerTest, BundlesThatNeedEachOtherLoadAllTheSame) {
  Use({{"a", {"x"}, {"b"}}, {"b", {"y"}, {"a"}}});
  const auto a = ResourceManager::GetAssetBundleData("a");
  EXPECT_EQ(ResourceManager::GetAssetBundleDependenceDatas(*a).size(), 1u);
  ASSERT_TRUE(Finish(ResourceManager::LoadAssetBundleAsync("a")));
  EXPECT_EQ(TextOf("x"), "x");
  EXPECT_EQ(TextOf("y"), "y");
}

TEST_F(ResourceManagerTest, ASharedBundleStaysWhileOneNeedsIt) {
  Use({{"girl", {"g"}, {"skin"}}, {"boy", {"b"}, {"skin"}}, {"skin", {"s"}, {}}});
  ASSERT_TRUE(Finish(ResourceManager::LoadAssetBundleAsync("girl")));
  ASSERT_TRUE(Finish(ResourceManager::LoadAssetBundleAsync("boy")));
  int unloaded = 0;
  ResourceManager::GetLoadedAssetBundleHolder("skin")->OnUnload().Add([&] { ++unloaded; });

  ResourceManager::UnloadAssetBundle("girl");
  EXPECT_FALSE(IsLoaded("girl"));
  EXPECT_EQ(TextOf("s"), "s");
  ResourceManager::UnloadAssetBundle("skin");
  EXPECT_TRUE(IsLoaded("skin")) << "the boy still needs it";
  ResourceManager::UnloadAssetBundle("boy");
  EXPECT_FALSE(IsLoaded("skin"));
  EXPECT_EQ(unloaded, 1);

  // All of it can come back.
  ASSERT_TRUE(Finish(ResourceManager::LoadAssetBundleAsync("girl")));
  EXPECT_EQ(TextOf("s"), "s");
}

TEST_F(ResourceManagerTest, ABundleLoadsWithoutAMissingOne) {
  MakeBundle({"dress", {"d"}, {}});
  ASSERT_TRUE(ResourceManager::Init(Config({{"dress", {"d"}, {"lost"}}, {"lost", {}, {}}})));
  ResourceManager::LoadLocation("streaming");
  const auto request = ResourceManager::LoadAssetBundleAsync("dress");
  ASSERT_TRUE(Finish(request));
  EXPECT_FALSE(request->HasError());
  EXPECT_EQ(TextOf("d"), "d");
  EXPECT_FALSE(IsLoaded("lost"));
}

TEST_F(ResourceManagerTest, AnAbortedLoadCanBeginAnew) {
  Use({{"dress", {"d"}, {"cloth"}}, {"cloth", {"c"}, {}}});
  const auto request = ResourceManager::LoadAssetBundleAsync("dress");
  EXPECT_EQ(ResourceManager::LoadAssetBundleAsync("dress"), request);
  request->MoveNext();
  ResourceManager::UnloadAssetBundle("dress");
  EXPECT_FALSE(IsLoaded("dress"));
  Finish(request);
  EXPECT_FALSE(IsLoaded("dress")) << "nobody waits for it any more";
  ASSERT_TRUE(Finish(ResourceManager::LoadAssetBundleAsync("dress")));
  EXPECT_EQ(TextOf("d") + TextOf("c"), "dc");
}

TEST_F(ResourceManagerTest, AFinishedRequestCallsBackAtOnce) {
  ResourceDefaultLoadRequest request("nothing", TypeOf<TextAsset>());
  int calls = 0;
  request.AddCompleted([&](const Ref<LoadRequest>&) { ++calls; });
  const LoadRequest::Completed taken = [&](const Ref<LoadRequest>&) { calls += 10; };
  request.AddCompleted(taken);
  request.RemoveCompleted(taken);
  ASSERT_TRUE(WaitFor([&] { return !request.MoveNext(); }));
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(request.Error(), "load finish [failed].");
  request.AddCompleted([&](const Ref<LoadRequest>&) { ++calls; });
  EXPECT_EQ(calls, 2);
}

// ---- At the start of the program

struct StartCase {
  const char* name;
  std::string config;  // none: no file
  bool isGood;
  const char* info;
};

class ResourceStartTest : public ResourceManagerTest, public testing::WithParamInterface<StartCase> {};

TEST_P(ResourceStartTest, OnlyTheConfigurationIsNeeded) {
  if (!GetParam().config.empty()) {
    ASSERT_TRUE(
        Files::Write(ResourceSettings::ConfigPath(ResourceSettings::kPlatformFolder), GetParam().config));
  }
  const auto object = Instantiate(Template::FromJson(R"({
    "name": "Start",
    "components": [{"GameAssetPreInitSample": {"loadingBar": "Bar", "loadingInfo": "Info"}}],
    "children": [
      {"name": "Bar", "rect": {}, "components": [{"Image": {"fill": 0}}]},
      {"name": "Info", "rect": {}, "components": [{"Label": {}}]}
    ]
  })",
                                                     "start"));
  std::vector<bool> answers;
  const auto start = object->Get<Game::GameAssetPreInitSample>();
  start->Done().Add([&](bool isGood) { answers.push_back(isGood); });
  start->Init();
  ASSERT_TRUE(WaitFor([&] { return !answers.empty(); }));
  EXPECT_THAT(answers, testing::ElementsAre(GetParam().isGood));
  EXPECT_FLOAT_EQ(object->Find<Image>()->Fill(), GetParam().isGood ? 1 : 0);
  EXPECT_EQ(object->Find<Label>()->Text(), GetParam().info);
}

const std::string kLostBundle = R"({"LocationDatas": [{"Id": "s", "AssetBundleDatas": [{"Id": "lost"}]}]})";

INSTANTIATE_TEST_SUITE_P(
    Configurations, ResourceStartTest,
    testing::Values(StartCase{"Missing", "", false, ""}, StartCase{"Broken", "{", false, ""},
                    StartCase{"Empty", R"({"LocationDatas": []})", true, ""},
                    StartCase{"LostBundle", kLostBundle, true, "0: error [load finish [failed].].\n\n"},
                    StartCase{"StoreOnly", R"({"LocationDatas": [{"Id": "s", "Location": 2}]})", true,
                              "0: error [this platform NOT be supported.].\n\n"}),
    [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Tamsel
