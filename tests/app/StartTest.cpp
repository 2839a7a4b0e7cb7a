#include "app/Program.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/device/Application.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Screen.h"
#include "foundation/CoreLogger.h"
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
  const std::vector<std::string> steps = {
      "done creating module containers: Done",
      "done finding service providers: Done",
      "done preparing service IConfigurationService: Done",
      "done preparing service IModalityManager: Done",
      "done preparing service IBackButtonService: Done",
      "done preparing service IGeneralDialogService: Done",
      "done preparing service IAssetManager: Done",
      "done preparing service ISceneManager: Done",
      "successfully done with module GameDbInitializer",
      "starting module GameDbInitializer",
      "switching to scene CoverPage",
      "GameApplication succesfully finished Init!",
  };
  EXPECT_EQ(Trace(steps), steps);
  EXPECT_EQ(Count(LogKind::Error), 0);
}

}  // namespace
}  // namespace engine
