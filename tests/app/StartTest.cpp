#include <array>
#include <cstdio>

#include "app/Program.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/device/Application.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Screen.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameInitializer.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

// The program as it ships, from its first scene on.
class StartTest : public GameTest {
 protected:
  StartTest() {
    [[maybe_unused]] static const bool areTypesKnown = (RegisterAllTypes(), true);
    Files::SetPackagedFolder(std::filesystem::absolute("package"));
    Resources::Reset();
    Screen::Simulate(1280, 720);
    Application::Simulate(Application::Simulated{.isDevelopment = true});
    Orvane::CoreLogger::SetEnabled(true);
  }
  ~StartTest() override {
    Orvane::CoreLogger::SetEnabled(false);
    Application::Simulate(std::nullopt);
    Files::SetPackagedFolder({});
  }

  // The given lines as they came, each once.
  std::vector<std::string> Trace(const std::vector<std::string>& wanted) const {
    std::vector<std::string> trace;
    for (const Line& line : Logged()) {
      for (const std::string& text : wanted) {
        if (line.text.find(text) != std::string::npos) trace.push_back(text);
      }
    }
    return trace;
  }
};

TEST_F(StartTest, OpensTheCoverPage) {
  Scenes::Load(0);
  Frames(1);
  EXPECT_EQ(Scenes::Name(), "Startup");
  WaitFor([] { return Scenes::Name() == "CoverPage"; }, 0.5);
  Frames(2);
  EXPECT_EQ(Application::FrameRate(), 60);
  EXPECT_EQ(Count(LogKind::Error), 0);
}

// Takes some frames, like one that loads something.
class Preparation : public Component, public Orvane::IApplicationPreInit {
 public:
  Event<bool>& Done() override { return done_; }
  void Init() override { Run(Prepare()); }
  std::shared_ptr<Orvane::ITask> GetInitializer(const Ref<Orvane::IServiceResolver>& /*resolver*/) override {
    return nullptr;
  }

 private:
  Routine Prepare() {
    Log::Info("pre-initialiser began");
    for (int i = 0; i < 3; ++i) co_await NextFrame();
    Log::Info("pre-initialiser ended");
    done_.Raise(true);
  }

  Event<bool> done_;
};

TEST_F(StartTest, GoesThroughAllStagesInOrder) {
  Types::Add<Preparation, Orvane::IApplicationPreInit>("Test.Preparation");
  Scenes::Offer("Prepared", [] {
    return R"({ "objects": [ { "name": "Start",
      "components": [ { "GameInitializer": { "openingScene": "CoverPage" } }, { "Preparation": {} } ] } ] })";
  });
  Orvane::GameApplication::InitDone().Add([] { Log::Info("init done"); });
  Scenes::Load("Prepared");
  WaitFor([] { return Scenes::Name() == "CoverPage"; });
  Scenes::Withdraw("Prepared");
  const std::vector<std::string> steps = {
      "pre-initialiser began",
      "pre-initialiser ended",
      "done creating module containers: Done",
      "done finding service providers: Done",
      "done preparing service IConfigurationService: Done; provider is: null",
      "done preparing service IModalityManager: Done; provider is: NullModalityManager",
      "done preparing service IBackButtonService: Done; provider is: NullBackButtonService",
      "done preparing service IGeneralDialogService: Done; provider is: NullGeneralDialogService",
      "initialization of modules stages -2147483648 to -1;",
      "done preparing service IAssetManager: Done; provider is: EngineAssetManager",
      "done preparing service ISceneManager: Done; provider is: EngineSceneManager",
      "initialization of modules stages 0 to 0;",
      "successfully done with module GameDbInitializer (Done)",
      "initialization of modules stages 1 to 2147483647;",
      "successfully done with module InjectionReadyModule (Done)",
      "starting module GameDbInitializer",
      "starting module InjectionReadyModule",
      "init done",
      "switching to scene CoverPage",
      "GameApplication succesfully finished Init!",
  };
  EXPECT_EQ(Trace(steps), steps);
}

// A player who starts the game by its icon must not wait for a window that never comes.
TEST(ProgramTest, SaysWhyItCannotStart) {
  const std::array<std::array<const char*, 2>, 3> cases = {{
      {"DRESS_PACKAGE=/dev/null ./dress-and-dance", "nothing to play in the folder /dev/null"},
      {"XDG_DATA_HOME=/dev/null ./dress-and-dance", "cannot start.\nCannot make the folder /dev/null"},
      {"./dress-and-dance --seconds -1", "usage: dress-and-dance"},
  }};
  for (const auto& [command, reason] : cases) {
    std::FILE* program = ::popen((std::string("env ") + command + " --headless 2>&1").c_str(), "r");
    ASSERT_TRUE(program);
    std::string output;
    for (int c; (c = std::fgetc(program)) != EOF;) output += static_cast<char>(c);
    EXPECT_NE(::pclose(program), 0) << command;
    EXPECT_THAT(output, testing::HasSubstr(reason)) << command;
  }
}

}  // namespace
}  // namespace engine
