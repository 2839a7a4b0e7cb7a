#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "data/TovoSettingsData.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "foundation/CoreLogger.h"
#include "kernel/StartFailure.h"
#include "startup/GameInitializer.h"
#include "studio/screens/MivoMainController.h"
#include "tests/support/DamagedFile.h"
#include "tests/support/ProgramTest.h"

namespace engine {
namespace {

// The program as it ships, from its first scene on.
class StartTest : public ProgramTest {
 protected:
  StartTest() {
    Application::Simulate(Application::Simulated{.isDevelopment = true});
    Orvane::TovoSettingsData::Instance()->SetIsCoreLoggerEnabled(true);
  }
  ~StartTest() override {
    Orvane::TovoSettingsData::Instance()->SetIsCoreLoggerEnabled(false);
    Application::Simulate(std::nullopt);
  }

  // The given lines as they came, each once.
  std::vector<std::string> Trace(const std::vector<std::string>& wanted) const {
    std::vector<std::string> trace;
    for (const Line& line : Logged()) {
      const std::string shown = line.tag + (line.tag.empty() ? "" : ": ") + line.text;
      for (const std::string& text : wanted) {
        if (shown.find(text) != std::string::npos) trace.push_back(text);
      }
    }
    return trace;
  }
};

TEST_F(StartTest, OpensTheCoverPage) {
  Scenes::Load("Startup");
  Frames(1);
  EXPECT_EQ(Scenes::Name(), "Startup");
  WaitFor([] { return Scenes::Name() == "CoverPage"; }, 0.5);
  Frames(2);
  EXPECT_EQ(Application::FrameRate(), 60);
}

TEST_F(StartTest, EndsWhenAFileThatNobodyCanDoWithoutIsDamaged) {
  std::vector<std::pair<std::string, std::string>> cases = {{"asset_config/config_asset_global.json", ""},
                                                            {"asset_config/category/girl_top.json", ""},
                                                            {"role/girl/player_model.glb.zst", ""},
                                                            {"role/girl/player.template.json", ""},
                                                            {"role/boy/player01.template.json", ""},
                                                            {"role/girl/girl_head_model.glb.zst", ""},
                                                            {"Config/animConfig.json", ""}};
  for (const std::string list : {"Config/MoveConfig_girl.json", "Config/MoveConfig_boy.json"}) {
    const std::string whole = Files::ReadText("package/resources/" + list).value();
    cases.push_back({list, ""});
    cases.push_back({list, whole.substr(0, whole.size() / 2)});
    cases.push_back({list, Replace(whole, R"("Index":3)", R"("Index":"three")")});
    cases.push_back({list, Replace(whole, R"("AnimName":"dance_03")", R"("AnimName":"dance_of_tomorrow")")});
  }
  ExpectExceptions();
  for (const auto& [file, text] : cases) {
    SCOPED_TRACE(file + "\n" + text);
    const DamagedFile damaged(Folder(), "resources/" + file, text);
    Scenes::Load("Startup");
    WaitFor([] { return FrameLoop::Quitting(); });
    EXPECT_THAT(Orvane::StartFailure::Reason(), testing::HasSubstr("missing or damaged"));
    FrameLoop::Shutdown();
  }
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
  Orvane::GameApplication::InitDone().Add([] {
    Log::Info(Tamsel::MivoMainController::Instance() ? "init done" : "init done without the main controller");
  });
  Scenes::Load("Prepared");
  WaitFor([&] { return HasLogged("FirstSceneLoadedCommand"); });
  Scenes::Withdraw("Prepared");
  const std::vector<std::string> steps = {
      "pre-initialiser began",
      "pre-initialiser ended",
      "done creating module containers: Done",
      "done finding service providers: Done",
      "done preparing service IConfigurationService: Done; provider is: null",
      "done preparing service IModalityManager: Done; provider is: ModalityManager",
      "done preparing service IBackButtonService: Done; provider is: NullBackButtonService",
      "done preparing service IGeneralDialogService: Done; provider is: GeneralDialogService",
      "initialization of modules stages -2147483648 to -1;",
      "done preparing service IAssetManager: Done; provider is: EngineAssetManager",
      "done preparing service ISceneManager: Done; provider is: SceneManager",
      "initialization of modules stages 0 to 0;",
      "successfully done with module GameDbInitializer (Done)",
      "initialization of modules stages 1 to 2147483647;",
      "successfully done with module InjectionRoot (Done)",
      "starting module GameDbInitializer",
      "starting module InjectionRoot",
      "InjectionRoot:StartModule",
      "LoadBindingsCommand:Execute",
      "BindingLoading - Successfully binded: { Bind:Orvane.IRewardedAds",
      "BindingLoading - Successfully binded: { Bind:Orvane.IAppInfo",
      "no provider for INotificationService",
      "SetupHalvoCommand: Execute",
      "QvPCore::Setup",
      "SceneManagerEvents: Init",
      "InitCommand: Execute",
      "Init Notification Service",
      "InitCommand: Tovo Initialisation is done",
      "init done",
      "On scene loaded: CoverPage",
      "On FIRST scene loaded: CoverPage",
      "FirstSceneLoadedCommand - Scene name :CoverPage",
  };
  EXPECT_EQ(Trace(steps), steps);
}

// A player who starts the game by its icon must not wait for a window that never comes.
TEST(ProcessTest, SaysWhyItCannotStart) {
  const TestFolder player;
  const auto data = player / "dress-and-dance";
  std::filesystem::create_directory(data);
  const int other = ::open((data / "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  ASSERT_EQ(::flock(other, LOCK_EX), 0);
  // The first scene is missing, the second one cut short.
  const auto missing = player / "missing/scenes", cut = player / "cut/scenes";
  Files::Write(missing / "scenes.json", std::string_view(R"(["Boot"])"));
  Files::Write(cut / "scenes.json", std::string_view(R"(["Boot", "Startup"])"));
  Files::Write(cut / "Boot.scene.json", std::string_view(R"({ "objects": [
    { "name": "Startup", "components": [ { "GameStartup": {} } ] } ] })"));
  Files::Write(cut / "Startup.scene.json", std::string_view(R"({ "objects": [)"));
  ASSERT_NE(::mkdir("/sys/dress-and-dance", 0700), 0);
  const std::string refusal = std::strerror(errno);
  const std::string elsewhere = "XDG_DATA_HOME=" + (player / "other").string() + " DRESS_PACKAGE=";
  const std::array<std::array<std::string, 2>, 10> cases = {{
      {"XDG_DATA_HOME=" + player.Path().string() + " ./dress-and-dance",
       "cannot start.\nThe game is already running."},
      {"LANG=de_DE.UTF-8 XDG_DATA_HOME=" + player.Path().string() + " ./dress-and-dance",
       "Das Spiel kann nicht starten.\nDas Spiel läuft schon."},
      {"DRESS_PACKAGE=/dev/null ./dress-and-dance", "nothing to play in the folder /dev/null"},
      {elsewhere + (player / "missing").string() + " ./dress-and-dance",
       "cannot start.\nFiles of the game are missing or damaged."},
      {elsewhere + (player / "cut").string() + " ./dress-and-dance",
       "cannot start.\nFiles of the game are missing or damaged."},
      {"XDG_DATA_HOME=/sys ./dress-and-dance",
       "cannot start.\nThe game cannot save anything here:\n/sys/dress-and-dance: " + refusal},
      // As on a disk that is full.
      {"XDG_DATA_HOME=" + (player / "full").string() +
           R"( sh -c 'trap "" XFSZ; ulimit -f 20; exec "$0" "$@"' ./dress-and-dance)",
       "cannot start.\nThe game cannot save anything here:\n" +
           (player / "full/dress-and-dance/DB/game.db").string() + ": " + std::strerror(EFBIG)},
      {"./dress-and-dance --seconds -1", "usage: dress-and-dance"},
      {"./dress-and-dance --scene Foo", "no scene \"Foo\". There are: Boot Startup"},
      {"XDG_DATA_HOME=" + (player / "other").string() +
           " ./dress-and-dance --seconds 0.1 --picture /dev/null/now.png",
       "Cannot write /dev/null/now.png"},
  }};
  for (const auto& [command, reason] : cases) {
    // In English, if the case names no other language: the tester's may be any.
    const std::string line = "timeout 100 env LC_ALL= LC_MESSAGES= LANG= " + command + " --headless 2>&1";
    std::FILE* program = ::popen(line.c_str(), "r");
    ASSERT_TRUE(program);
    std::string output;
    for (int c; (c = std::fgetc(program)) != EOF;) output += static_cast<char>(c);
    EXPECT_NE(::pclose(program), 0) << command;
    EXPECT_THAT(output, testing::HasSubstr(reason)) << command;
    if (!Application::IsDevelopment())
      EXPECT_THAT(output, testing::Not(testing::HasSubstr("+0x"))) << "addresses tell a player nothing";
  }
  ::close(other);
}

// The game's exit code in a window on a screen of this size. "during" is done to the window system, $screen,
// meanwhile.
int RunInWindow(const TestFolder& folder, const std::string& game, const std::string& size = "1366x768",
                const std::string& during = "true") {
  const std::string number = (folder / "number").string();
  const std::string script = "mkfifo " + number + "; Xvfb -displayfd 3 -screen 0 " + size + "x24 3> " +
                             number + " 2> /dev/null & screen=$!; read -r number < " + number + "; (" +
                             during + ") & DISPLAY=:$number " + game +
                             "; result=$?; kill $screen; exit $result";
  return WEXITSTATUS(std::system(script.c_str()));
}

// Of a cell of the picture.
constexpr int kColumns = 16, kRows = 9;
Colour MeanOf(const Texture& picture, int column, int row) {
  constexpr int kPoints = 8;  // each way
  Colour sum(0, 0, 0, 0);
  for (int x = 0; x < kPoints; ++x) {
    for (int y = 0; y < kPoints; ++y) {
      sum = sum +
            picture.Sample((static_cast<float>(column) + (static_cast<float>(x) + 0.5f) / kPoints) / kColumns,
                           (static_cast<float>(row) + (static_cast<float>(y) + 0.5f) / kPoints) / kRows);
    }
  }
  return sum * (1.0f / (kPoints * kPoints));
}

// All other tests draw without a window.
TEST(ProcessTest, ShowsTheSameInAWindow) {
  if (std::system("command -v Xvfb > /dev/null") != 0) GTEST_SKIP() << "there is no Xvfb";
  const TestFolder player;
  const std::string game = "XDG_DATA_HOME=" + player.Path().string() + " ./dress-and-dance --seconds 3 " +
                           "--picture " + player.Path().string();
  ASSERT_EQ(std::system((game + "/none.png --headless").c_str()), 0);
  ASSERT_EQ(RunInWindow(player, game + "/window.png"), 0);
  Texture none, window;
  for (const auto& [picture, name] : {std::pair(&none, "none.png"), std::pair(&window, "window.png")})
    ASSERT_TRUE(picture->Decode(Files::Read(player / name).value()));
  // The dancers at both sides are never at the same place twice.
  constexpr int kFirst = 6, kLast = 9;
  int same = 0;
  for (int column = kFirst; column <= kLast; ++column) {
    for (int row = 0; row < kRows; ++row) {
      const Colour a = MeanOf(none, column, row), b = MeanOf(window, column, row);
      same += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) < 0.1f;
    }
  }
  EXPECT_EQ(same, (kLast + 1 - kFirst) * kRows);
}

// Beside the desktop's panels and the window's own frame.
TEST(ProcessTest, ItsWindowSuitsTheScreen) {
  if (std::system("command -v Xvfb > /dev/null") != 0) GTEST_SKIP() << "there is no Xvfb";
  const struct {
    const char* screen;
    int width, height;  // at most; at least two thirds of the one or the other
  } cases[] = {{"1366x768", 1366, 728}, {"3840x2160", 3840, 2120}, {"960x1080", 960, 1040}};
  for (const auto& [screen, width, height] : cases) {
    const TestFolder player;
    const std::string file = player / "now.png";
    ASSERT_EQ(RunInWindow(player,
                          "XDG_DATA_HOME=" + player.Path().string() +
                              " ./dress-and-dance --seconds 0.1 --picture " + file,
                          screen),
              0);
    Texture picture;
    ASSERT_TRUE(picture.Decode(Files::Read(file).value()));
    EXPECT_TRUE(picture.Width() <= width && picture.Height() <= height) << screen;
    EXPECT_TRUE(picture.Width() * 3 >= width * 2 || picture.Height() * 3 >= height * 2) << screen;
  }
}

TEST(ProcessTest, EndsWhenItsWindowSystemDoes) {
  if (std::system("command -v Xvfb > /dev/null") != 0) GTEST_SKIP() << "there is no Xvfb";
  const TestFolder player;
  constexpr int kKilled = 128 + 9;
  const std::string game = "timeout -s KILL 40 ./dress-and-dance --seconds 300 2> /dev/null";
  EXPECT_NE(RunInWindow(player, "XDG_DATA_HOME=" + player.Path().string() + " " + game, "1366x768",
                        "sleep 5; kill -9 $screen"),
            kKilled);
}

}  // namespace
}  // namespace engine
