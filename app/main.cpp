// The program: opens the screen, loads the first scene and lets frames pass until somebody quits.
#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "app/Program.h"
#include "app/Visit.h"
#include "data/GameDB.h"
#include "engine/assets/Resources.h"
#include "engine/core/Background.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/Drawing.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"
#include "kernel/StartFailure.h"
#include "studio/screens/MivoMainController.h"
#include "studio/texts/MivoLanguage.h"
#include "studio/texts/MivoLocalization.h"

using namespace engine;

namespace {

constexpr char kUsage[] = R"(usage: dress-and-dance [OPTION]...

  --scene NAME        goes straight to a scene, with a player made for it, who is not kept
  --seconds N         ends once a scene has been played for so long, however slow the machine is
  --until NAME        ends when that scene has been drawn once
  --picture FILE.png  saves the last frame
  --headless          runs without a window
  --strict            fails when anything in the game threw an exception
  --keys              turns on the letter keys, developers' short cuts: W shows the popup of a finished star, A a
                      flying bonus
  --help              shows this
)";

struct Options {
  bool isHeadless = false, isStrict = false, hasLetterKeys = false;
  double seconds = 0;  // 0: until the player quits
  std::string scene, until, picture;
};

bool IsScene(const std::string& name) {
  const std::vector<std::string> known = Scenes::Packaged();
  // Without any, the start says what is wrong.
  if (known.empty() || std::ranges::find(known, name) != known.end()) return true;
  std::string names;
  for (const std::string& other : known) names += " " + other;
  std::fprintf(stderr, "There is no scene \"%s\". There are:%s\n", name.c_str(), names.c_str());
  return false;
}

std::optional<Options> Read(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    const char* value = i + 1 < count ? arguments[i + 1] : nullptr;
    if (name == "--headless") {
      options.isHeadless = true;
    } else if (name == "--strict") {
      options.isStrict = true;
    } else if (name == "--keys") {
      options.hasLetterKeys = true;
    } else if (name == "--seconds" && value && ParseDouble(value).value_or(-1) >= 0) {
      options.seconds = *ParseDouble(arguments[++i]);
    } else if (name == "--scene" && value) {
      options.scene = arguments[++i];
    } else if (name == "--until" && value) {
      options.until = arguments[++i];
    } else if (name == "--picture" && value) {
      options.picture = arguments[++i];
    } else {
      std::fputs(kUsage, stderr);
      return std::nullopt;
    }
  }
  for (const std::string& scene : {options.scene, options.until}) {
    if (!scene.empty() && !IsScene(scene)) return std::nullopt;
  }
  return options;
}

// What the player reads first when the program fails.
const char* trouble = "The game cannot start.";

// Each line in the player's language, as far as the table of texts has it.
std::string Translated(const std::string& text) {
  Tamsel::MivoLanguageSetting::LoadLanguage();
  std::string translated;
  for (const std::string& line : Split(text, "\n"))
    translated += (translated.empty() ? "" : "\n") + Tamsel::MivoLocalization::Get(line);
  return translated;
}

int caughtExceptions = 0;

void CountExceptions() {
  Log::SetHandler([console = Log::SetHandler(nullptr)](const LogLine& line) {
    if (line.kind == LogKind::Exception) ++caughtExceptions;
    console(line);
  });
}

// False when it could not save the picture that was asked for.
bool Play(const Options& options) {
  // Whoever plays reads only what somebody can act on.
  if (!Application::IsDevelopment()) Log::SetFilter(LogFilter::WarningsAndErrors);
  RegisterAllTypes();
  const auto picture = std::filesystem::current_path() / options.picture;
  // A picture is the same on every machine: its frames are equally long, however long they take.
  if (!options.picture.empty()) Time::Simulate(Time::kLongestFrame);
  std::optional<Visit> visit;
  if (!options.scene.empty()) visit.emplace(options.scene);
  Scenes::Load(0);
  if (!Scenes::Loading())
    throw std::runtime_error("There is nothing to play in the folder " + Files::PackagedFolder().string());
  Orvane::GameDB::ClaimFolder();
  Screen::Open(Application::ProductName());
  if (const auto icon = Resources::Load<Texture>("ui/icon_dance_01")) Screen::SetIcon(*icon);
  Input::SetLetterKeys(options.hasLetterKeys);
  CountExceptions();

  bool isThere = options.scene.empty(), isLastFrame = false;
  double played = 0;  // of the present scene, once it is the one that was asked for
  std::string scene;
  FrameLoop::Run([&] {
    // Until there is a picture, frames only start the game up: nobody sees whether they keep time.
    if (Drawing::LastFrame().drawCalls > 0) Application::KeepFrameRate();
    Input::Poll();
    if (visit) visit->OnFrame();
    if (Tamsel::MivoMainController::Instance()) trouble = "The game cannot go on.";
    // The very first scene could not be read.
    if (Scenes::Name().empty() && !Scenes::Loading()) Orvane::StartFailure::ReportMissingFiles();
    if (isLastFrame || (!options.until.empty() && Scenes::Name() == options.until)) FrameLoop::Quit();
    played += Time::UnscaledDelta();
    isThere = isThere || Scenes::Name() == options.scene;
    if (!isThere || scene != Scenes::Name()) scene = Scenes::Name(), played = 0;
    if (options.seconds <= 0 || played < options.seconds || isLastFrame) return;
    isLastFrame = true;
    if (options.picture.empty()) return;
    Files::Delete(picture);
    Screen::Capture(picture.string());
  });
  Screen::Close();
  Log::SetHandler(nullptr);
  const std::string& reason = Orvane::StartFailure::Reason();
  if (!reason.empty()) throw std::runtime_error(reason);
  return !isLastFrame || options.picture.empty() || Files::Exists(picture);
}

}  // namespace

int main(int count, char** arguments) {
  if (count == 2 && arguments[1] == std::string("--help")) {
    std::fputs(kUsage, stdout);
    return 0;
  }
  const auto options = Read(count, arguments);
  if (!options) return 2;
  Background::ShareMemory();
  if (options->isHeadless) {
    unsetenv("DISPLAY");
    unsetenv("WAYLAND_DISPLAY");
  }
  try {
    if (!Play(*options)) return 1;
  } catch (const std::exception& error) {
    const std::string text = Translated(std::string(trouble) + "\n" + error.what());
    std::fprintf(stderr, "%s\n", text.c_str());
    // Whoever starts the game by its icon sees no console.
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, Application::ProductName().c_str(), text.c_str(), nullptr);
    return 1;
  }
  return options->isStrict && caughtExceptions > 0 ? 1 : 0;
}
