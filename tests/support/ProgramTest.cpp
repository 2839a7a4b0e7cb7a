#include "tests/support/ProgramTest.h"

#include <cstdio>
#include <cstdlib>
#include <iterator>

#include "app/Program.h"
#include "engine/assets/Resources.h"
#include "engine/core/Preferences.h"
#include "engine/device/Application.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "game/progress/GameGlobalData.h"
#include "kernel/ISceneManager.h"
#include "startup/GameInitializer.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"

using Tamsel::MivoMainController;
using Tamsel::MivoRoot;

namespace engine {
namespace {

constexpr double kPatience = 30;  // in game time

// A folder for each test, where pictures are named by the second: in their order they are the film.
void Film() {
  const char* folder = std::getenv("PICTURES");
  const char* step = std::getenv("FILM");
  if (!folder || !step) return;
  const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
  FrameLoop::Later(
      [film = std::filesystem::path(folder) / test.name(), step = std::atof(step), next = 0.0]() mutable {
        if (Time::Real() < next) return false;
        next = Time::Real() + step;
        char name[32];
        std::snprintf(name, sizeof name, "%07.2f.png", Time::Real());
        Play::SaveScreen(film / name);
        return false;
      });
}

}  // namespace

ProgramTest::ProgramTest() {
  [[maybe_unused]] static const bool areTypesKnown = (RegisterAllTypes(), true);
  Files::SetPackagedFolder(std::filesystem::absolute("package"));
  Resources::Reset();
  // As players see it: no developer's panel lies over the game.
  Application::Simulate(Application::Simulated{.isDevelopment = true});
  // Photos must not come among those of whoever runs the test.
  Files::Write(Folder() / "user-dirs.dirs",
               "XDG_PICTURES_DIR=\"" + (Folder() / "Pictures").string() + "\"\n");
  if (const char* language = std::getenv("SPEAK")) ::setenv("LC_ALL", language, 1);
  UseUsualScreen();
  float width = 0, height = 0, notch = 0;
  const char* screen = std::getenv("SCREEN");
  if (screen && std::sscanf(screen, "%fx%f-%f", &width, &height, &notch) >= 2)
    Screen::Simulate(static_cast<int>(width), static_cast<int>(height), {notch, 0, width - notch, height});
  Film();
}

ProgramTest::~ProgramTest() {
  // A key that has no text is shown as it is.
  for (const auto& label : Scenes::FindComponents<Label>())
    EXPECT_FALSE(label->Text().starts_with("txt_")) << label->Host().Path() << ": " << label->Text();
  Files::SetPackagedFolder({});
}

void ProgramTest::Open(std::string scene, std::source_location place) {
  const bool isRunning = !!Scenes::FindComponent<Orvane::GameApplication>();
  if (!isRunning) {
    Scenes::Load("Startup");
    Frames(1);
    const auto initializer = Scenes::FindComponent<Orvane::GameInitializer>();
    ASSERT_TRUE(initializer) << "the start-up scene does not start the game";
    if (scene.empty()) scene = initializer->openingScene;
    initializer->openingScene = scene;
  }
  // Goes with the old scene, which may have the same name.
  const auto old = SceneObject::Create("The test waits for the next scene");
  if (isRunning) Orvane::GameApplication::Instance()->SceneManager()->SwitchScene(scene);
  WaitFor([&] { return !old && Scenes::Name() == scene; }, kPatience, place);
  Frames(1);
}

void ProgramTest::WaitForScene(const std::string& name, std::source_location place) {
  WaitFor([&] { return Scenes::Name() == name && !MivoMainController::SceneSwitchControl(); }, kPatience,
          place);
}

void ProgramTest::Remember(const std::string& moment) const {
  std::filesystem::copy(Files::PersistentFolder(), Folder() / moment,
                        std::filesystem::copy_options::recursive);
}

void ProgramTest::StartFrom(const std::string& moment) {
  FrameLoop::Shutdown();
  Resources::Reset();
  std::filesystem::remove_all(Files::PersistentFolder());
  std::filesystem::rename(Folder() / moment, Files::PersistentFolder());
  Preferences::Reload();
  Open("CoverPage");
}

Game::GameRecordStateModel& ProgramTest::Record() {
  return *MivoRoot::GetInstance<Game::GameRecordStateModel>();
}
Game::GameGlobalData& ProgramTest::Global() {
  return *MivoRoot::GetInstance<Game::GameGlobalData>();
}

void ProgramTest::Picture(const std::string& name) {
  const char* folder = std::getenv("PICTURES");
  if (!folder) return;
  // Whoever dances in a popup is drawn in every second frame.
  Play::Picture();
  FrameLoop::Step();
  Play::SaveScreen(std::filesystem::path(folder) / (name + ".png"));
}

void ProgramTest::UseUsualScreen() {
  Screen::Simulate(1366, 768);  // a canvas unit is a pixel here, too
}

void ProgramTest::TapOnAndOn(Vector2 point, int taps) {
  static constexpr Vector2 beside[] = {{0, 0}, {1, 2}, {-2, 1}, {2, -1}, {-1, -2}, {2, 2}, {-2, -2}};
  const float millimetre = Screen::Dpi() / 25.4f;
  for (int i = 0; i < taps; ++i) {
    Play::Tap(point + beside[i % std::size(beside)] * millimetre);
    RunFor(0.2);
  }
}

void ProgramTest::WatchVideo(std::source_location place) {
  WaitFor([] { return Phone::Shown() == "Thank you!"; }, 1, place);
  WaitFor([] { return Phone::Shown().empty(); }, kPatience, place);
  RunFor(1);
}

}  // namespace engine
