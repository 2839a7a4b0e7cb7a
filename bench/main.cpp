// "figures times" and "figures counts" list what can be measured, "figures NAME" measures it. With a number
// behind the name it runs on that one of the processors.
#include <malloc.h>
#include <sched.h>
#include <unistd.h>

#include <climits>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>

#include "app/Program.h"
#include "bench/Figure.h"
#include "bench/FrameCount.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"

namespace {

struct Known {
  std::string kind;
  std::function<bool()> measure;  // false when it fails
};

// By name. Figures are defined before main() begins.
std::map<std::string, Known>& All() {
  static std::map<std::string, Known> all;
  return all;
}

// Why a run failed, or nothing. Benchmark 1.8 renamed it.
template <typename Run>
const std::string* FaultOf(const Run& run) {
  if constexpr (requires { run.skipped; }) {
    return run.skipped ? &run.skip_message : nullptr;
  } else {
    return run.error_occurred ? &run.error_message : nullptr;
  }
}

class Printer : public benchmark::BenchmarkReporter {
 public:
  bool hasFailed = false;

  bool ReportContext(const Context&) override { return true; }
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      const std::string& name = run.run_name.function_name;
      if (const std::string* fault = FaultOf(run)) {
        std::fprintf(stderr, "%s failed: %s\n", name.c_str(), fault->c_str());
        hasFailed = true;
      } else {
        std::printf("%s %.6f ms\n", name.c_str(), run.GetAdjustedCPUTime());
      }
    }
  }
};

// How long the system takes to hand out fresh memory is up to the machine: it stays once it is there.
void KeepMemory() {
  ::mallopt(M_MMAP_MAX, 0);
  ::mallopt(M_TRIM_THRESHOLD, INT_MAX);
  ::mallopt(M_TOP_PAD, 64 << 20);
}

// Opening a scene takes a hundred threads. How much they hinder each other is up to the machine, too.
void UseProcessor(int number) {
  cpu_set_t all, one;
  ::sched_getaffinity(0, sizeof all, &all);
  CPU_ZERO(&one);
  for (int i = 0; i < CPU_SETSIZE; ++i) {
    if (CPU_ISSET(i, &all) && number-- == 0) CPU_SET(i, &one);
  }
  ::sched_setaffinity(0, sizeof one, &one);
}

}  // namespace

Figure::Figure(const std::string& name, int turns, const Run& run) {
  All()[name] = {"times", [=] {
                   KeepMemory();
                   benchmark::RegisterBenchmark(name.c_str(), run)
                       ->Iterations(turns)
                       ->Unit(benchmark::kMillisecond)
                       ->MeasureProcessCPUTime();
                   Printer printer;
                   return benchmark::RunSpecifiedBenchmarks(&printer) == 1 && !printer.hasFailed;
                 }};
}

Counted::Counted(const std::string& name, const std::function<Amounts()>& count) {
  All()[name] = {"counts", [=] {
                   FrameCount::Enable();
                   const Amounts amounts = count();
                   bool isGood = !amounts.empty();
                   std::string line = name + (isGood ? ":" : " failed");
                   for (const Amount& amount : amounts) {
                     char text[200];
                     const bool isOver = amount.value > amount.most;
                     std::snprintf(text, sizeof text,
                                   isOver ? " %.5g %s (over its limit of %.5g)" : " %.5g %s", amount.value,
                                   amount.name.c_str(), amount.most);
                     line += text;
                     isGood &= !isOver;
                   }
                   std::puts(line.c_str());
                   return isGood;
                 }};
}

int main(int count, char** arguments) {
  const std::string wish = count > 1 ? arguments[1] : "times";
  const auto figure = All().find(wish);
  if (figure == All().end()) {
    for (const auto& [name, known] : All())
      if (known.kind == wish) std::puts(name.c_str());
    return 0;
  }
  if (count > 2) UseProcessor(std::atoi(arguments[2]));
  engine::Log::SetFilter(engine::LogFilter::WarningsAndErrors);
  engine::Files::SetPackagedFolder(
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "package");
  const auto player = std::filesystem::temp_directory_path() / ("figures-" + std::to_string(::getpid()));
  engine::Files::SetPersistentFolder(player);
  RegisterAllTypes();
  const bool isGood = figure->second.measure();
  std::fflush(stdout);
  std::filesystem::remove_all(player);
  std::_Exit(isGood ? 0 : 1);  // what runs by now need not be ended
}
