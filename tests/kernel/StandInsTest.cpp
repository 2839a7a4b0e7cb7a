#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "kernel/EngineAssetManager.h"
#include "kernel/EngineSceneManager.h"
#include "tests/kernel/KernelTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

Routine Preload(std::string name) {
  trace.push_back(name);
  co_await NextFrame();
  trace.push_back(name + " done");
}

class EngineSceneManagerTest : public KernelTest {
 protected:
  EngineSceneManagerTest() {
    LoadScene(R"({ "objects": [ { "name": "Old" } ] })");
    GameApplication::CreateInstanceSync();
    for (const char* name : {"A", "B"}) Scenes::Offer(name, [] { return R"({ "objects": [] })"; });
    manager_->SceneRequested().Add([](const std::string& name) { trace.push_back("requested " + name); });
    manager_->SceneLoadStarted().Add([](const std::string& name) { trace.push_back("started " + name); });
    manager_->SceneLoaded().Add([](const std::string& name) { trace.push_back("loaded " + name); });
  }
  ~EngineSceneManagerTest() override {
    for (const char* name : {"A", "B"}) Scenes::Withdraw(name);
  }

  const std::shared_ptr<EngineSceneManager> manager_ = std::make_shared<EngineSceneManager>();
};

TEST_F(EngineSceneManagerTest, PreloadsThenLoads) {
  for (const bool isAsync : {true, false}) {
    trace.clear();
    manager_->asyncLoading = isAsync;
    const std::string name = isAsync ? "A" : "B";
    manager_->SwitchScene(name, {EnumerableAction::Create([] { return Preload("one"); }),
                                 EnumerableAction::Create([] { return Preload("two"); })});
    EXPECT_EQ(trace.size() > 2, !isAsync) << "everything at once, or over frames";
    EXPECT_FALSE(manager_->PendingLoad());
    Frames(5);
    EXPECT_THAT(trace,
                ElementsAre("requested " + name, "one", "one done", "two", "two done", "started " + name));
    EXPECT_EQ(Scenes::Name(), name);
  }
}

TEST_F(EngineSceneManagerTest, AFailedPreloadEndsTheSwitch) {
  ExpectExceptions();
  manager_->SwitchScene("A", {EnumerableAction::Create([] { throw std::runtime_error("no network"); })});
  Frames(5);
  EXPECT_THAT(trace, ElementsAre("requested A"));
  EXPECT_EQ(Scenes::Name(), "Test");
}

TEST_F(EngineSceneManagerTest, HoldsAnAddedSceneBack) {
  std::vector<TaskEnding> endings;
  manager_->GetAdditiveLoader("A", nullptr, {})
      ->Start([&](TaskEnding ending) { endings.push_back(ending); }, 2);
  RunFor(1.9);
  EXPECT_THAT(endings, IsEmpty());
  RunFor(0.2);
  EXPECT_THAT(endings, ElementsAre(TaskEnding::Timeout));
  EXPECT_EQ(Scenes::Name(), "Test");
}

class EngineAssetManagerTest : public KernelTest {
 protected:
  EngineAssetManagerTest() {
    WriteResource("Framework/both.txt", "framework");
    WriteResource("both.txt", "game");
    WriteResource("one.txt", "1");
  }
  std::string Read(const std::string& name, bool isCascading) {
    const auto text = manager_.GetResource<TextAsset>(name, isCascading);
    return text ? text->Text() : "none";
  }

  const Ref<CoroutineFactory> owner_ = SceneObject::Create("Owner")->Add<CoroutineFactory>();
  EngineAssetManager manager_{Ref<ICoroutineFactory>(owner_)};
};

TEST_F(EngineAssetManagerTest, FindsAssets) {
  EXPECT_EQ(Read("both", true), "framework");
  EXPECT_EQ(Read("both", false), "game");
  EXPECT_EQ(Read("one", true), "1");
  EXPECT_EQ(Read("missing", true), "none");
  EXPECT_EQ(Logged("resource missing not found in framework paths!"), 2) << "in neither place";
  EXPECT_FALSE(manager_.GetResource<Template>("one"));
  EXPECT_EQ(Logged("resource one not found in framework paths!"), 0) << "nor is another type a miss";
}

TEST_F(EngineAssetManagerTest, TellsOnceThatAnAssetIsThere) {
  std::vector<std::string> told;
  const auto note = [&](const std::shared_ptr<IAssetManager::AssetTask>& task, const std::string& name) {
    task->Done().Add([&told, name](TaskEnding) { told.push_back(name); });
    task->ResultSet().Add([&told, name](const std::shared_ptr<Asset>& asset) {
      told.push_back(name + "=" + std::static_pointer_cast<TextAsset>(asset)->Text());
    });
  };
  const auto started = manager_.LoadResource<TextAsset>("one");
  note(started, "started");
  note(manager_.LoadResource<TextAsset>("one"), "left alone");
  note(manager_.LoadResource<TextAsset>("missing"), "missing");
  started->Start();
  EXPECT_THAT(told, ElementsAre("started", "started=1"));
  Frames(3);
  EXPECT_THAT(told, ElementsAre("started", "started=1", "left alone", "left alone=1", "missing"));
}

TEST_F(EngineAssetManagerTest, LoadsFromAPathWhenItStarts) {
  const auto load = [](const std::string& path) {
    const auto task = std::make_shared<EngineAssetManager::ResourceLoader>(TypeOf<TextAsset>(), path);
    EXPECT_FALSE(task->Result());
    task->Start();
    return std::static_pointer_cast<TextAsset>(task->Result());
  };
  EXPECT_EQ(load("one")->Text(), "1");
  EXPECT_FALSE(load("missing"));
  EXPECT_EQ(Logged("resource missing not found in project!"), 1);
}

TEST_F(EngineAssetManagerTest, LoadsSeveral) {
  int calls = 0;
  manager_.LoadResources({"one", "missing", "both"}, [&](const IAssetManager::AssetMap& assets) {
    ++calls;
    EXPECT_EQ(assets.Size(), 3u);
    EXPECT_TRUE(std::dynamic_pointer_cast<TextAsset>(assets["one"]));
    EXPECT_FALSE(assets["missing"]);
    EXPECT_FALSE(assets["never asked for"]);
  });
  EXPECT_EQ(calls, 1) << "within the call";
}

}  // namespace
}  // namespace Orvane
