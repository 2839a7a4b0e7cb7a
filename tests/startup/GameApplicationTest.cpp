#include "data/TovoSettingsData.h"
#include "foundation/DataElement.h"
#include "kernel/GameApplication.h"

#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "kernel/IModalityManager.h"
#include "kernel/ISceneManager.h"
#include "kernel/StartFailure.h"
#include "startup/GameInitializer.h"
#include "startup/Startup.h"
#include "tests/kernel/KernelTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

// Reports within Init, or some frames later.
class Preparation : public Component, public IApplicationPreInit {
 public:
  int frames = 0;
  bool fails = false, throws = false;

  Event<bool>& Done() override { return done_; }
  void Init() override {
    Run(Prepare());
    if (throws) throw std::runtime_error("The preparation is broken.");
  }
  std::shared_ptr<ITask> GetInitializer(const Ref<IServiceResolver>& /*resolver*/) override {
    return nullptr;
  }
  void Members(MemberList& list) override {
    Component::Members(list);
    list("frames", frames);
    list("fails", fails);
    list("throws", throws);
  }

 private:
  Routine Prepare() {
    trace.push_back("prepare " + Host().Name());
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    trace.push_back("prepared " + Host().Name());
    done_.Raise(!fails);
  }
  Event<bool> done_;
};

// A real provider among the application's components.
class Popups : public BehaviourService, public IModalityManager {
 public:
  std::shared_ptr<IModalHandle> Add(std::shared_ptr<IModalHandle> handle, bool, bool) override {
    return handle;
  }
  bool IsModalPresent() const override { return false; }
  std::string ModalName() const override { return ""; }
  void CloseAllModals() override {}

 protected:
  Routine InitService(Ref<IServiceResolver> /*resolver*/) override { return Begin(); }

 private:
  static Routine Begin() {
    trace.push_back("popups");
    co_await NextFrame();
  }
};

// Stands before the application in its template, and needs a service at once.
class Early : public Component {
 public:
  void OnCreated() override {
    const auto application = Host().Get<GameApplication>();
    trace.push_back(application->SceneManager() && application->ServiceResolver() ? "served" : "not served");
  }
};

// Stands in for the injection contexts, for which the start-up waits.
class InjectionReady : public Module {
 public:
  void StartModule() override { Host().Get<GameApplication>()->SetInjectionServicesInitDone(true); }

 protected:
  Routine ModuleInitializer() override { return EnumerableAction::NullAction(); }
};

class Opening : public Component {
 public:
  void OnCreated() override { trace.push_back("opening scene"); }
};

constexpr std::string_view kTemplate = R"({ "name": "Application",
  "components": [ { "GameApplication": { "targetFrameRate": 60 } }, { "InjectionReady": {} },
                  { "Module3": { "loadingStage": 7 } }, { "Module2": { "loadingStage": 0 } } ],
  "children": [ { "name": "Services", "components": [
    { "Module1": { "loadingStage": -1 } }, { "Popups": {} } ] } ] })";

class GameApplicationTest : public KernelTest {
 protected:
  GameApplicationTest() {
    [[maybe_unused]] static const bool areTypesKnown = [] {
      RegisterStartupTypes();
      Types::Add<Preparation, IApplicationPreInit>("Test.Preparation");
      Types::Add<Popups, IModalityManager>("Test.Popups");
      Types::Add<Opening>("Test.Opening");
      Types::Add<Early>("Test.Early");
      Types::Add<InjectionReady, IModule>("Test.InjectionReady");
      Types::Add<TestModule<1>, IModule>("Test.Module1");
      Types::Add<TestModule<2>, IModule>("Test.Module2");
      Types::Add<TestModule<3>, IModule>("Test.Module3");
      return true;
    }();
    Scenes::Offer("Opening", [] {
      return R"({ "objects": [ { "name": "Opening", "components": [ { "Opening": {} } ] } ] })";
    });
  }
  ~GameApplicationTest() override {
    Scenes::Withdraw("Opening");
    TestModule<1>::initialise = nullptr;
    TestModule<1>::start = nullptr;
  }

  void Boot(const std::string& children = "") {
    LoadScene(R"({ "objects": [ { "name": "Boot", "components": [ { "GameInitializer": {
                   "openingScene": "Opening" } } ], "children": [ )" +
              children + " ] } ] }");
  }
  bool IsOpen() const { return !trace.empty() && trace.back() == "opening scene"; }
};

TEST_F(GameApplicationTest, StartsInOrder) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  GameApplication::InitDone().Add([] { trace.push_back("init done"); });
  Boot(R"({ "name": "A", "components": [ { "Preparation": { "frames": 3 } } ] },
          { "name": "B", "components": [ { "Preparation": {} } ] })");
  WaitFor([&] { return IsOpen(); });
  EXPECT_THAT(trace, ElementsAre("prepare A", "prepare B", "prepared B", "prepared A", "popups", "module 1",
                                 "module 2", "module 3", "start 1", "start 2", "start 3", "init done",
                                 "opening scene"));
  EXPECT_EQ(Application::FrameRate(), 60);

  ForgetLog();
  const auto application = GameApplication::Instance();
  EXPECT_EQ(ClassName(*application->ModalityManager()), "Popups");
  EXPECT_EQ(ClassName(*application->SceneManager()), "EngineSceneManager");
  EXPECT_FALSE(application->Configuration()) << "no component provides it";
  EXPECT_EQ(Logged("early access"), 0);
  EXPECT_EQ(Scenes::Name(), "Opening") << "and the application is still there";
}

TEST_F(GameApplicationTest, LogsTheWholeStartWhenTheSettingsSaySo) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  TovoSettingsData::Instance()->SetIsCoreLoggerEnabled(true);
  CoreLogger::SetEnabled(false);  // as long as nobody has asked for the settings
  Boot();
  WaitFor([&] { return IsOpen(); });
  EXPECT_EQ(Logged("done creating module containers"), 1);
  TovoSettingsData::Instance()->SetIsCoreLoggerEnabled(false);
}

// The splash waits for a preparation that takes a while, and the start-up follows.
TEST_F(GameApplicationTest, StartsBehindASplash) {
  RegisterViewTypes();
  Screen::Simulate(80, 80);
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  Boot(R"({ "name": "Splash", "components": [ { "WorldSprite": {} }, { "SplashScreen": {} } ] },
          { "name": "A", "components": [ { "Preparation": { "frames": 30 } } ] })");
  WaitFor([&] { return IsOpen(); });
  EXPECT_THAT(trace, ElementsAre("prepare A", "prepared A", "popups", "module 1", "module 2", "module 3",
                                 "start 1", "start 2", "start 3", "opening scene"));
}

TEST_F(GameApplicationTest, TellsOfASecondApplication) {
  ExpectExceptions();
  SceneObject::Create("Stray")->Add<GameApplication>();
  Scenes::KeepAlive(Scenes::Find("Stray"));
  Boot();
  EXPECT_GT(Logged("GameApplication initialization called twice!"), 0);
}

// Each frame of the start-up is one in which the player sees nothing.
TEST_F(GameApplicationTest, StartsWithinFewFrames) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  const int first = Time::Frame();
  Boot();
  WaitFor([&] { return IsOpen(); });
  EXPECT_LE(Time::Frame() - first, 5);
}

TEST_F(GameApplicationTest, QuitsWhenThePreparationFails) {
  Boot(R"({ "name": "A", "components": [ { "Preparation": { "fails": true } } ] },
          { "name": "B", "components": [ { "Preparation": { "frames": 2 } } ] })");
  EXPECT_FALSE(FrameLoop::Quitting()) << "before all have reported";
  RunFor(1);
  EXPECT_TRUE(FrameLoop::Quitting());
  EXPECT_EQ(Logged("failed to start the application"), 1);
  EXPECT_THAT(trace, ElementsAre("prepare A", "prepared A", "prepare B", "prepared B"));
}

TEST_F(GameApplicationTest, QuitsWhenAPreparationThrows) {
  Boot(R"({ "name": "A", "components": [ { "Preparation": { "frames": 1, "throws": true } } ] },
          { "name": "B", "components": [ { "Preparation": { "frames": 3 } } ] })");
  EXPECT_FALSE(FrameLoop::Quitting()) << "the other one was asked, too";
  RunFor(1);
  EXPECT_TRUE(FrameLoop::Quitting());
  EXPECT_EQ(StartFailure::Reason(), "The preparation is broken.");
  EXPECT_THAT(trace, ElementsAre("prepare A", "prepare B", "prepared A", "prepared B"));
}

TEST_F(GameApplicationTest, OpensWithoutAModuleThatCannotStart) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  TestModule<1>::start = [] { throw std::runtime_error("Something is missing."); };
  Boot();
  WaitFor([&] { return IsOpen() || FrameLoop::Quitting(); });
  EXPECT_FALSE(FrameLoop::Quitting());
  EXPECT_EQ(Logged("failed to initialize module TestModule"), 1);
  EXPECT_THAT(trace, testing::IsSupersetOf({"start 1", "start 2", "start 3"}));
}

TEST_F(GameApplicationTest, QuitsWhenItsTemplateHasTwoModulesOfAClass) {
  ExpectExceptions();
  WriteResource("Framework/Orvane_Application.template.json",
                R"({ "name": "A", "components": [
    { "GameApplication": {} }, { "Module1": {} }, { "Module1": {} } ] })");
  Boot();
  WaitFor([] { return FrameLoop::Quitting(); });
  EXPECT_THAT(StartFailure::Reason(), testing::HasSubstr("two modules of the class"));
}

// Nobody would ever tell that the injection side is ready.
TEST_F(GameApplicationTest, QuitsWithoutAnInjectionRoot) {
  WriteResource("Framework/Orvane_Application.template.json",
                R"({ "name": "A", "components": [ { "GameApplication": {} }, { "Module1": {} } ] })");
  Boot();
  WaitFor([] { return FrameLoop::Quitting(); });
  EXPECT_THAT(StartFailure::Reason(), testing::HasSubstr("missing or damaged"));
}

TEST_F(GameApplicationTest, QuitsWhenTheOpeningSceneCannotBeOpened) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  for (const char* scene : {"", R"({ "objects": [ )"}) {
    ExpectExceptions();
    Scenes::Withdraw("Opening");
    if (*scene) Scenes::Offer("Opening", [scene] { return scene; });
    Boot();
    EXPECT_TRUE(WaitFor([] { return FrameLoop::Quitting(); })) << scene;
    FrameLoop::Shutdown();
  }
}

TEST_F(GameApplicationTest, ServesWhoeverIsThereBeforeIt) {
  WriteResource("Framework/Orvane_Application.template.json",
                R"({ "name": "A", "components": [ { "Early": {} }, { "GameApplication": {} } ] })");
  GameApplication::CreateOrGet();
  EXPECT_THAT(trace, ElementsAre("served"));
}

TEST_F(GameApplicationTest, StartsWithoutATemplate) {
  Boot();
  const auto application = Scenes::FindComponent<GameApplication>();
  ASSERT_TRUE(application);
  application->SetInjectionServicesInitDone(true);
  WaitFor([&] { return IsOpen(); });
  EXPECT_EQ(application->targetFrameRate, 30);
}

TEST_F(GameApplicationTest, TellsThatItIsLate) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  TestModule<1>::initialise = []() -> Routine { co_await Seconds(21); };
  Boot();
  RunFor(19);
  EXPECT_EQ(Logged("timeout in creating GameApplication object"), 0);
  EXPECT_TRUE(GameApplication::IfPresent());
  EXPECT_EQ(Logged("early access to application singleton"), 0) << "the start-up itself knows better";
  GameApplication::Instance();
  EXPECT_EQ(Logged("early access to application singleton"), 1);
  Scenes::FindComponent<GameApplication>()->Run(Scenes::FindComponent<GameApplication>()->Init(false));
  EXPECT_EQ(Logged("attempt to initialize kernel while already doing so!"), 1);
  RunFor(1.5);
  EXPECT_GT(Logged("timeout in creating GameApplication object"), 10) << "in every frame";
  EXPECT_TRUE(WaitFor([&] { return IsOpen(); })) << "and starts all the same";
}

TEST_F(GameApplicationTest, StartsWithinOneCall) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  GameApplication::InitDone().Add([] { trace.push_back("init done"); });
  const auto application = GameApplication::CreateInstanceSync();
  ASSERT_TRUE(application);
  EXPECT_THAT(trace,
              ElementsAre("popups", "module 1", "module 2", "module 3", "start 1", "start 2", "start 3"));
  EXPECT_TRUE(GameApplication::CreateInstanceSync() == application);
  RunFor(1);
  EXPECT_EQ(trace.size(), 7u) << "nothing begins again with the frames";
}

TEST_F(GameApplicationTest, PassesOnWhatThePhoneDoes) {
  const auto application = GameApplication::CreateOrGet();
  const auto events = application->ApplicationEvents();
  float pause = 0;
  events->Resumed().Add([&](float seconds) { pause = seconds; });
  events->Paused().Add([] { trace.push_back("paused"); });
  events->LostFocus().Add([] { trace.push_back("lost focus"); });
  events->LevelLoaded().Add([](int) { trace.push_back("level"); });
  FrameLoop::SetFocus(false);
  FrameLoop::SetPaused(true);
  Time::Skip(3);
  FrameLoop::SetPaused(false);
  FrameLoop::SetFocus(true);
  LoadScene(R"({ "objects": [] })");
  EXPECT_THAT(trace, ElementsAre("lost focus", "paused", "level"));
  EXPECT_NEAR(pause, 3, 0.01);
}

// ---- Configuration

TEST_F(GameApplicationTest, TheMostSpecificTextWins) {
  struct {
    std::string_view id;
    std::vector<std::pair<std::string, std::string_view>> texts;
    std::string_view merged;
  } const cases[] = {
      {"one", {{"Framework", R"({"a": 1})"}}, R"({"a": 1})"},
      {"keys",
       {{"Android/LocalFramework", R"({"a":1})"},
        {"LocalFramework", R"({"a":2,"b":2})"},
        {"Android/Framework", R"({"b":3,"c":3})"},
        {"Framework", R"({"c":4,"d":4})"}},
       R"({"a": 1, "b": 2, "c": 3, "d": 4})"},
      {"objects",
       {{"LocalFramework", R"({"database":{"x":1}})"}, {"Framework", R"({"database":{"y":2}})"}},
       R"({"database": {"x": 1}})"},
      {"array", {{"LocalFramework", "[1]"}, {"Framework", R"({"a":1})"}}, "[1]"},
      {"", {{"Framework", R"({"game":1})"}}, R"({"game":1})"},
  };
  for (const auto& [id, texts, merged] : cases) {
    const std::string name(id.empty() ? "gameConfig" : id);
    for (const auto& [folder, text] : texts) WriteResource(folder + "/Config/" + name + ".json", text);
  }
  for (const auto& [id, texts, merged] : cases) {
    const DataElement tree = GameApplication::GetConfiguration(id);
    EXPECT_EQ(tree.ToString(), merged) << id;
    EXPECT_TRUE(GameApplication::GetConfiguration(id).IsSame(tree)) << id;
  }
}

TEST_F(GameApplicationTest, AMissedConfigurationIsLookedForAgain) {
  EXPECT_TRUE(GameApplication::GetConfiguration("late").IsNull());
  WriteResource("Framework/Config/late.json", R"({"a":1})");
  Resources::Reset();
  EXPECT_EQ(GameApplication::GetConfiguration("late")["a"].As<int>(), 1);
}

// What is thrown here may be the last that the player reads.
TEST_F(GameApplicationTest, ADamagedConfigurationIsNamed) {
  WriteResource("Framework/Config/half.json", R"({"a":)");
  try {
    GameApplication::GetConfiguration("half");
    ADD_FAILURE() << "half a text was taken";
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), testing::StartsWith("The file Config/half is damaged: "));
  }
}

TEST_F(GameApplicationTest, SetsTheThresholdsOfTheLog) {
  WriteResource("Framework/Orvane_Application.template.json", kTemplate);
  WriteResource("Framework/Config/logger.json",
                R"({"Default":"Warning","GameApplication":"Debug","Late":"Error"})");
  // Registered after the first time that the configuration is applied.
  TestModule<1>::initialise = [] {
    CoreLogger::RegisterModule("Late", 0);
    return EnumerableAction::NullAction();
  };
  Boot();
  WaitFor([&] { return IsOpen(); });
  EXPECT_EQ(CoreLogger::GetThreshold("Tasks"), CoreLogger::Severity::Warning);
  EXPECT_EQ(CoreLogger::GetThreshold("GameApplication"), CoreLogger::Severity::Debug);
  EXPECT_EQ(CoreLogger::GetThreshold("Late"), CoreLogger::Severity::Error);
  for (const std::string& module : CoreLogger::Modules()) CoreLogger::SetThreshold(module, 0);
}

}  // namespace
}  // namespace Orvane
