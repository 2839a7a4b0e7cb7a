// What the processors do while the player waits for the game: from the start of the process to the first
// frame of the cover page. Beside a bare program that opens the same window and draws one picture.
#include <fcntl.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <string>

#include "bench/Figure.h"

extern char** environ;

namespace {

void Run(benchmark::State& state, const std::filesystem::path& program, std::vector<std::string> arguments) {
  const std::string path = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / program).string();
  arguments.insert(arguments.begin(), path);
  std::vector<char*> pointers;
  for (std::string& argument : arguments) pointers.push_back(argument.data());
  pointers.push_back(nullptr);
  posix_spawn_file_actions_t quiet;
  posix_spawn_file_actions_init(&quiet);
  for (const int stream : {STDOUT_FILENO, STDERR_FILENO})
    posix_spawn_file_actions_addopen(&quiet, stream, "/dev/null", O_WRONLY, 0);
  for (auto _ : state) {
    pid_t child = 0;
    int status = 1;
    rusage used{};
    if (posix_spawn(&child, path.c_str(), &quiet, nullptr, pointers.data(), environ) == 0)
      ::wait4(child, &status, 0, &used);
    if (status != 0) {
      state.SkipWithError("the program failed");
      break;
    }
    const auto seconds = [](const timeval& time) {
      return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6;
    };
    state.SetIterationTime(seconds(used.ru_utime) + seconds(used.ru_stime));
  }
  posix_spawn_file_actions_destroy(&quiet);
}

// With a picture asked for, the game keeps simulated time: each run draws as many frames.
const Figure start(
    "start",
    [](benchmark::State& state) {
      Run(state, "../dress-and-dance", {"--until", "CoverPage", "--picture", "none.png"});
    },
    [](benchmark::State& state) { Run(state, "bare", {}); }, FigureClock::Own);

}  // namespace
