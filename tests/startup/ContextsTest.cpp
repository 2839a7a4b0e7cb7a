// The injection contexts, and the commands that start the game.
#include "tests/startup/ContextsTest.h"

#include "data/TovoSettingsData.h"
#include "engine/scene/FrameLoop.h"
#include "foundation/QvPlayerPrefs.h"
#include "kernel/HalvoCore.h"
#include "kernel/ModelSignals.h"
#include "kernel/StartFailure.h"
#include "online/ModelSyncService.h"
#include "online/SocialSync.h"
#include "publishing/AnalyticsService.h"
#include "publishing/IAppInfo.h"
#include "publishing/IPopupHandle.h"
#include "publishing/IShareService.h"
#include "publishing/PublishingSignals.h"
#include "scenes-ui/BackButtonService.h"
#include "scenes-ui/ObjectPool.h"
#include "startup/PopupCommands.h"
#include "tests/support/Play.h"

namespace Orvane {
namespace {

TEST_F(ContextsTest, ShareTheirBindings) {
  Start();
  EXPECT_EQ(&*Main().Get<SceneLoadedSignal>(), &*Game().Get<SceneLoadedSignal>());
  // The game's own one runs its chain, whoever dispatches it.
  EXPECT_EQ(&*Main().Get<FirstSceneLoadedSignal>(), &*Game().Get<FirstSceneLoadedSignal>());
  EXPECT_NE(&*Main().Get<StartSignal>(), &*Game().Get<StartSignal>());
  EXPECT_NE(&*Main().Get<OnDestroySignal>(), &*Game().Get<OnDestroySignal>());
  EXPECT_TRUE(Main().Has<ConnectionAllowUserToStartNewGameSignal>());
  EXPECT_FALSE(Game().Has<ConnectionAllowUserToStartNewGameSignal>());

  const auto IsSame = [](const auto& a, const auto& b) { return a.Content().object == b.Content().object; };
  EXPECT_TRUE(IsSame(Main().Get<ISyncService>(), Game().Get<ModelSyncService>()));
  EXPECT_TRUE(IsSame(Main().Get<ISocialSync>(), Game().Get<SocialSync>()));
  EXPECT_FALSE(IsSame(Main().Get<IAnalyticsService>(), Game().Get<AnalyticsService>()));
  EXPECT_EQ(&*Game().Get<IGameDB>(), &*application->ModuleContainer()->Get<GameDbInitializer>()->GameDB());
  EXPECT_EQ(&*Game().Get<ObjectPool>(), &*application->Host().Get<ObjectPool>());
}

TEST_F(ContextsTest, StartOnceAtTheEndOfTheirFrame) {
  Start();
  EXPECT_FALSE(application->InjectionServicesInitDone());
  const auto starts = std::make_shared<int>(0);
  Main().Get<StartSignal>()->AddListener([starts] { ++*starts; });
  Frames(1);
  EXPECT_EQ(*starts, 1);
  EXPECT_TRUE(application->InjectionServicesInitDone());
  EXPECT_TRUE(Get<GameStateModel>().GameStarted());
  Main().Get<StartSignal>()->Dispatch();
  EXPECT_EQ(QvPlayerPrefs::GetValue("TimesLaunched", 0), 1);
  EXPECT_EQ(&*Game().Get<IBackButtonService>(), &*Game().Get<BackButtonService>());
  EXPECT_TRUE(Game().Get<BackButtonService>()->Registered());
}

// Also for those who have nothing injected.
TEST_F(ContextsTest, TheApplicationPassesTheBackKeyOn) {
  struct Listener : Object, IBackButtonListener {
    void SubscribeToBackButtonEvent() override {}
    void UnSubscribeFromBackButtonEvent() override {}
    bool HandleBackButtonPress() override { return hasHeard = true; }
    bool hasHeard = false;
  } listener;
  RegisterInputTypes();
  Start();
  Frames(1);
  application->BackButtonService()->AddListener(&listener);
  Play::PressKey(Key::Escape);
  EXPECT_TRUE(listener.hasHeard);
}

// Nobody sees anything yet, and would wait for ever.
TEST_F(ContextsTest, TheProgramQuitsWhenTheCommandsCannotStart) {
  Start();
  Main().Unbind<StartSignal>();
  Frames(1);
  EXPECT_TRUE(FrameLoop::Quitting());
  EXPECT_THAT(StartFailure::Reason(), testing::HasSubstr("StartSignal is not bound"));
}

TEST_F(ContextsTest, TheProgramQuitsWhenTheContextsCannotBeMade) {
  WriteResource("Framework/Orvane_Application.template.json",
                R"({ "name": "Application", "components": [ { "GameApplication": {} }, { "InjectionRoot": {} } ] })");
  GameApplication::CreateInstanceSync();
  EXPECT_TRUE(FrameLoop::Quitting());
  EXPECT_NE(StartFailure::Reason(), "");
}

TEST_F(ContextsTest, TheProgramQuitsWhenOneOfTheCommandsFails) {
  struct BrokenCore : Object, IHalvoCoreInitializer {
    Promise<> Init() override { throw std::runtime_error("The publisher's side is broken."); }
  };
  ExpectExceptions();
  Start();
  Provide<IHalvoCoreInitializer, BrokenCore>();
  Frames(1);
  EXPECT_TRUE(FrameLoop::Quitting());
  EXPECT_EQ(StartFailure::Reason(), "The publisher's side is broken.");
}

TEST_F(ContextsTest, TheProgramQuitsWithoutAMainController) {
  std::filesystem::remove(Folder() / "package/resources/MivoMainController.template.json");
  Start();
  Frames(1);
  EXPECT_TRUE(FrameLoop::Quitting());
  EXPECT_THAT(StartFailure::Reason(), testing::HasSubstr("missing or damaged"));
}

TEST_F(ContextsTest, EachTellsItsOwnEnd) {
  Start();
  Frames(1);
  std::vector<std::string> ended;
  Main().Get<OnDestroySignal>()->AddListener([&] { ended.push_back("main"); });
  Game().Get<OnDestroySignal>()->AddListener([&] { ended.push_back("game"); });
  Destroy(Ref<SceneObject>(root->GameRoot()->Host()));
  Frames(1);
  EXPECT_THAT(ended, testing::ElementsAre("game"));
  EXPECT_FALSE(root->GameContext());
  Destroy(Ref<SceneObject>(application->Host()));
  Frames(1);
  EXPECT_THAT(ended, testing::ElementsAre("game", "main"));
}

// ---- The table of bindings, which a server can replace

class Info : public Object, public IAppInfo {
 public:
  std::string ApplicationId() const override { return "id"; }
  std::string BundleIdentifier() const override { return "bundle"; }
  std::string BundleVersion() const override { return "7"; }
};

TEST_F(ContextsTest, ABadBindingStopsNothing) {
  Types::Add<IAppInfo>("Test.IAppInfo");
  Types::Add<Info>("Test.Info");
  Types::AddProvider<IAppInfo, Info>();
  Start();
  Configure("tovo_config", "Bindings", R"({ "id": "Bindings", "bindings": [
      { "Bind": "Nobody.Knows", "To": "Test.Info", "Options": ["ToSingleton", "CrossContext"] },
      { "Bind": "Test.IAppInfo", "To": "Orvane.GameApplication", "Options": null },
      null,
      { "To": "Test.Info" },
      { "Bind": "Test.IAppInfo", "To": "Test.Info", "Options": ["Sideways"] },
      { "Bind": "Test.IAppInfo", "To": "Test.Info", "Options": ["ToSingleton", "CrossContext"] } ] })");
  Frames(1);
  EXPECT_EQ(Logged("BindingLoading - did not load binding: "), 4);
  EXPECT_EQ(Logged("BindingLoading - Successfully binded: "), 1);
  EXPECT_EQ(Logged("Attempted to consume a binding without a bind key."), 1);
  EXPECT_EQ(Get<IAppInfo>().BundleVersion(), "7");
  EXPECT_EQ(Logged("no provider for IAppInfo"), 0);
  EXPECT_EQ(
      Logged("no provider for IShareService loaded from tovo_config json bindings, loading null provider "
             "NullShareServiceProvider"),
      1);
  EXPECT_TRUE(application->InjectionServicesInitDone());
}

TEST_F(ContextsTest, WithoutATableEveryServiceHasAStandIn) {
  Start();
  Configure("tovo_config", "Bindings", "{}");
  Frames(1);
  EXPECT_EQ(Logged("BindingLoading"), 0);
  // The game brings analytics, the phone's game service and the rating.
  EXPECT_EQ(Logged("loading null provider"), 10);
  EXPECT_TRUE(application->InjectionServicesInitDone());
}

// ---- Waiting for others

class SlowCore : public Object, public IHalvoCoreInitializer {
 public:
  Promise<> Init() override { return ready; }
  Promise<> ready;
};

class SlowSync : public ModelSyncService {
 public:
  Promise<> TryConnectToServer() override { return connected; }
  Promise<> connected;
};

TEST_F(ContextsTest, TheStartWaitsForThePublisherAndTheServer) {
  Start();
  const auto core = Provide<IHalvoCoreInitializer, SlowCore>();
  const auto sync = std::make_shared<SlowSync>();
  Main().Rebind<ModelSyncService>().ToValue(sync).CrossContext();
  Frames(5);
  EXPECT_FALSE(QvPlayerPrefs::HasKey("TimesLaunched"));
  core->ready.Resolve();
  Frames(5);
  EXPECT_EQ(QvPlayerPrefs::GetValue("TimesLaunched", 0), 1);
  EXPECT_FALSE(application->InjectionServicesInitDone());
  sync->connected.Resolve();
  EXPECT_TRUE(application->InjectionServicesInitDone());
  EXPECT_TRUE(Get<GameStateModel>().GameStarted());
}

TEST_F(ContextsTest, TheGameIsPlayedWithoutThem) {
  Start();
  const auto core = Provide<IHalvoCoreInitializer, SlowCore>();
  const auto sync = std::make_shared<SlowSync>();
  Main().Rebind<ModelSyncService>().ToValue(sync).CrossContext();
  core->ready.Reject("no store");
  sync->connected.Reject("no server");
  Frames(1);
  EXPECT_TRUE(application->InjectionServicesInitDone());
}

// ---- Popups

class Popups : public NullModalityManager {
 public:
  std::shared_ptr<IModalHandle> Add(std::shared_ptr<IModalHandle> handle, bool isOverriding,
                                    bool isStacking) override {
    EXPECT_TRUE(isOverriding && !isStacking);
    handle->Open();
    return handle;
  }
};

TEST_F(ContextsTest, ButtonsOpenTheirPopups) {
  // They are no real popups: the handle says so, with their names.
  WriteResource("GamePopups/SettingsModal.template.json", R"({ "name": "Settings" })");
  WriteResource("GamePopups/ExampleShopModal.template.json", R"({ "name": "Shop" })");
  Start();
  Provide<IModalityManager, Popups>();
  Frames(1);
  Get<RequestOpenSettingsSignal>().Dispatch();
  EXPECT_EQ(Logged("Open Settings(Clone)"), 1);
  EXPECT_TRUE(SceneObject::Create("button")->Add<ExampleShopButtonView>()->Call("OnClick"));
  EXPECT_EQ(Logged("Open Shop(Clone)"), 1);
}

// ---- The debug canvas

struct DebugCase {
  bool isDebugBuild, isSwitchedOn;
  std::string servers;
  bool isShown;
};

class DebugCanvasTest : public ContextsTest, public testing::WithParamInterface<DebugCase> {};

TEST_P(DebugCanvasTest, IsForDevelopersOnly) {
  Application::Simulate(Application::Simulated{.isDevelopment = true, .isDebug = GetParam().isDebugBuild});
  WriteResource("Debug/DebugCanvas.template.json", R"({ "name": "Debug canvas" })");
  WriteResource("Framework/Config/connection.json", GetParam().servers);
  Start();
  TovoSettingsData::Instance()->SetIsDebugEnabled(GetParam().isSwitchedOn);
  Frames(1);
  TovoSettingsData::Instance()->SetIsDebugEnabled(true);
  EXPECT_EQ(!!Scenes::Find("Debug canvas(Clone)"), GetParam().isShown);
}

constexpr char kNone[] = "{}", kEmpty[] = R"({"server":"","serverDev":""})",
               kGame[] = R"({"server":"a","serverDev":"b"})",
               kDevelopment[] = R"({"server":"b","serverDev":"b"})";

INSTANTIATE_TEST_SUITE_P(
    Builds, DebugCanvasTest,
    testing::Values(DebugCase{true, true, kGame, true}, DebugCase{true, false, kGame, false},
                    DebugCase{true, false, kDevelopment, true}, DebugCase{false, true, kGame, false},
                    DebugCase{false, false, kDevelopment, true}, DebugCase{false, true, kNone, false},
                    DebugCase{false, true, kEmpty, false}));

}  // namespace
}  // namespace Orvane
