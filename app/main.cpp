// The program: opens the screen, loads the first scene and lets frames pass until somebody quits.
//
//   dress-and-dance [--headless] [--seconds N] [--strict] [--scene NAME] [--picture FILE.png]
//
// --strict makes the program fail when anything in it threw an exception. --picture saves the last frame into the
// player's data folder.
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>
#include <thread>

#include "app/Program.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"

using namespace engine;

namespace {

struct Options {
  bool isHeadless = false, isStrict = false;
  double seconds = 0;  // 0: until the player quits
  std::string scene, picture;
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
    } else if (name == "--picture" && value) {
      options.picture = arguments[++i];
    } else {
      std::fprintf(stderr,
                   "usage: dress-and-dance [--headless] [--seconds N] [--strict] [--scene NAME] [--picture FILE.png]\n");
      return std::nullopt;
    }
  }
  return options;
}

// Keeps to the frame rate that the game asked for. The screen's own rhythm may make it wait already.
class Pace {
 public:
  void Wait() {
    const int rate = Application::FrameRate() > 0 ? Application::FrameRate() : 60;
    next_ += std::chrono::nanoseconds(1'000'000'000 / rate);
    const auto now = Clock::now();
    if (next_ > now) {
      std::this_thread::sleep_until(next_);
    } else {
      next_ = now;  // late frames are not made up for
    }
  }

 private:
  using Clock = std::chrono::steady_clock;
  Clock::time_point next_ = Clock::now();
};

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

  Pace pace;
  bool isLastFrame = false;
  FrameLoop::Run([&] {
    pace.Wait();
    Input::Poll();
    if (isLastFrame) FrameLoop::Quit();
    if (options->seconds <= 0 || Time::Real() < options->seconds || isLastFrame) return;
    if (!options->picture.empty()) Screen::Capture(options->picture);
    isLastFrame = true;
  });
  Screen::Close();
  Log::SetHandler(nullptr);
  return options->isStrict && exceptions > 0 ? 1 : 0;
}
