// From the start of the process to the first frame of the cover page, beside a bare program that opens the
// same window and draws one picture.
#include <spawn.h>
#include <sys/wait.h>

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
  for (auto _ : state) {
    pid_t child = 0;
    int status = 1;
    if (posix_spawn(&child, path.c_str(), nullptr, nullptr, pointers.data(), environ) == 0)
      waitpid(child, &status, 0);
    if (status != 0) return state.SkipWithError("the program failed");
  }
}

const Figure start(
    "start",
    [](benchmark::State& state) {
      Run(state, "../dress-and-dance", {"--until", "CoverPage"});
    },
    [](benchmark::State& state) { Run(state, "bare", {}); });

}  // namespace
