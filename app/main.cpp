// The program: opens the screen, loads the first scene and lets frames pass until somebody quits.
//
//   dress-and-dance [--headless] [--seconds N] [--strict] [--scene NAME] [--until NAME]
//                   [--picture FILE.png]
//
// --scene opens another scene than the first one; --until ends the program when that scene has been drawn
// once.
// --strict makes the program fail when anything in it threw an exception. --picture saves the last frame into
// the player's data folder.
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>

#include "app/Program.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/Drawing.h"
#include "engine/view/Screen.h"

using namespace engine;

namespace {

struct Options {
  bool isHeadless = false, isStrict = false;
  double seconds = 0;  // 0: until the player quits
  std::string scene, until, picture;
};

std::optional<Options> Read(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    const char* value = i + 1 < count ? arguments[i + 1] : nullptr;
    if (name == "--headless") {
      options.isHeadless = true;
    } else if (name == "--strict") {
      options.isStrict = true;
    } else if (name == "--seconds" && value && ParseDouble(value)) {
      options.seconds = *ParseDouble(arguments[++i]);
    } else if (name == "--scene" && value) {
      options.scene = arguments[++i];
    } else if (name == "--until" && value) {
      options.until = arguments[++i];
    } else if (name == "--picture" && value) {
      options.picture = arguments[++i];
    } else {
      std::fprintf(stderr,
                   "usage: dress-and-dance [--headless] [--seconds N] [--strict] [--scene NAME] "
                   "[--until NAME] [--picture FILE.png]\n");
      return std::nullopt;
    }
  }
  return options;
}

}  // namespace

int main(int count, char** arguments) {
  const auto options = Read(count, arguments);
  if (!options) return 2;
  if (options->isHeadless) {
    unsetenv("DISPLAY");
    unsetenv("WAYLAND_DISPLAY");
  }

  static std::atomic<int> exceptions = 0;
  static Log::Handler console;
  console = Log::SetHandler([](const LogLine& line) {
    if (line.kind == LogKind::Exception) ++exceptions;
    console(line);
  });

  Screen::Open(Application::ProductName());
  RegisterAllTypes();
  if (options->scene.empty()) {
    Scenes::Load(0);
  } else {
    Scenes::Load(options->scene);
  }

  bool isLastFrame = false;
  FrameLoop::Run([&] {
    // Until there is a picture, frames only start the game up: nobody sees whether they keep time.
    if (Drawing::LastFrame().drawCalls > 0) Application::KeepFrameRate();
    Input::Poll();
    if (isLastFrame || (!options->until.empty() && Scenes::Name() == options->until)) FrameLoop::Quit();
    if (options->seconds <= 0 || Time::Real() < options->seconds || isLastFrame) return;
    if (!options->picture.empty()) Screen::Capture(options->picture);
    isLastFrame = true;
  });
  Screen::Close();
  Log::SetHandler(nullptr);
  return options->isStrict && exceptions > 0 ? 1 : 0;
}
