/*
 * Answers the game's questions about program and machine from fixed texts, environment variables
 * and system files, paces the frames, and hands addresses to the desktop. The simulated values,
 * the wanted frame rate and the opener are plain variables of this file without a lock. A loop
 * that calls KeepFrameRate once a frame gets its pause from the rate set last.
 */
#include "engine/device/Application.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <thread>
#include <utility>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/FrameLoop.h"
#include "engine/view/Screen.h"

// POSIX leaves this declaration to the program. OpenAddress passes it on, so the child gets the
// game's environment.
extern char** environ;

namespace engine {
namespace {

#ifdef NDEBUG
constexpr bool kIsDebugBuild = false;
#else
constexpr bool kIsDebugBuild = true;
#endif

Application::Simulated values{.isDevelopment = kIsDebugBuild, .isDebug = kIsDebugBuild};
int frameRate = -1;
std::function<void(const std::string&)> opener;

}  // namespace

RuntimePlatform Application::Platform() {
  return values.platform;
}
bool Application::IsEditor() {
  return values.isEditor;
}
bool Application::IsDevelopment() {
  return values.isDevelopment;
}
bool Application::IsDebug() {
  return values.isDebug;
}

void Application::Simulate(std::optional<Simulated> simulated) {
  // The whole set is replaced: a Simulated that names only isEditor also turns isDevelopment and
  // isDebug off, even in a debug build.
  values = simulated.value_or(Simulated{.isDevelopment = kIsDebugBuild, .isDebug = kIsDebugBuild});
}

std::string Application::Id() {
  return "games.dressanddance";
}
std::string Application::Version() {
  return "1.0.0";
}
std::string Application::ProductName() {
  return "Dress & Dance";
}
std::string Application::SystemText() {
  return "Android OS 11";
}

std::string Application::DeviceModel() {
  // The system ends this line with a newline, hence the Trim. A missing or blank file gives "PC".
  const auto name = Files::ReadText("/sys/devices/virtual/dmi/id/product_name");
  return name && !Trim(*name).empty() ? std::string(Trim(*name)) : "PC";
}

std::string Application::Locale() {
  // The order is that of POSIX: the first variable that is not empty decides. "de_DE.UTF-8" gives
  // "de_DE"; "C.UTF-8" has no country and ends the search with "en_US", whatever LANG says.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    if (!value || !*value) continue;
    const std::string_view text(value);
    const std::string_view locale = text.substr(0, text.find_first_of(".@"));
    if (locale.find('_') != std::string_view::npos) return std::string(locale);
    break;
  }
  return "en_US";
}

int Application::MemoryMb() {
  const long pages = sysconf(_SC_PHYS_PAGES), size = sysconf(_SC_PAGESIZE);
  // Multiplied as doubles, since bytes may exceed a 32-bit long: 4194304 pages of 4096 bytes give
  // 16384.
  return static_cast<int>(static_cast<double>(pages) * static_cast<double>(size) / (1024 * 1024));
}

int Application::FrameRate() {
  return frameRate;
}
void Application::SetFrameRate(int framesPerSecond) {
  frameRate = framesPerSecond;
}

void Application::KeepFrameRate() {
  using Clock = std::chrono::steady_clock;
  constexpr int kUsualRate = 60;
  const auto length = std::chrono::duration_cast<Clock::duration>(
      std::chrono::duration<double>(1.0 / (frameRate > 0 ? frameRate : kUsualRate)));
  // Kept between calls, so that the frame's own work counts towards its length.
  static Clock::time_point due = Clock::now() - length;  // the first frame waits for nothing
  due += length;
  // A late frame is not made up for by hurrying the next ones.
  const auto now = Clock::now();
  if (due > now) Screen::ShowWaiting();
  // At 60 frames a second, a frame due at 100 ms that comes at 130 moves the next one to about
  // 147.
  due = std::max(due, now);
  std::this_thread::sleep_until(due);
}

void Application::SetOpener(std::function<void(const std::string&)> newOpener) {
  opener = std::move(newOpener);
}

void Application::OpenAddress(const std::string& url) {
  // An address that began with "-" would be taken for an option.
  if (url.empty() || url.front() == '-') return;
  if (opener) return opener(url);
  const char* const arguments[] = {"xdg-open", url.c_str(), nullptr};
  posix_spawn_file_actions_t quiet;
  posix_spawn_file_actions_init(&quiet);
  for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) {
    posix_spawn_file_actions_addopen(&quiet, stream, "/dev/null", O_WRONLY, 0);
  }
  pid_t child = 0;
  // Searches PATH, and returns the error number instead of setting errno.
  const int error =
      posix_spawnp(&child, arguments[0], &quiet, nullptr, const_cast<char* const*>(arguments), environ);
  posix_spawn_file_actions_destroy(&quiet);
  if (error != 0) {
    Log::Warning("no program to open \"" + url + "\" with");
    return;
  }
  // Somebody has to wait for the child, or it stays as a zombie.
  std::thread([child] { waitpid(child, nullptr, 0); }).detach();
}

void Application::Quit() {
  FrameLoop::Quit();
}

}  // namespace engine
