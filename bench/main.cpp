#include <malloc.h>
#include <sched.h>
#include <sys/wait.h>
#include <unistd.h>

#include <climits>
#include <cmath>
#include <cstdio>
#include <map>
#include <optional>
#include <regex>
#include <string>
#include <utility>
#include <vector>

#include "app/Program.h"
#include "bench/Figure.h"
#include "bench/FrameFigure.h"
#include "bench/Game.h"
#include "bench/PixelCount.h"
#include "engine/core/Files.h"

namespace {

constexpr char kBaseline[] = "/baseline";

std::string Shown(double nanoseconds) {
  const char* units[] = {"ns", "us", "ms", "s"};
  int unit = 0;
  for (; nanoseconds >= 1000 && unit < 3; ++unit) nanoseconds /= 1000;
  char text[32];
  std::snprintf(text, sizeof text, "%.3g %s", nanoseconds, units[unit]);
  return text;
}

// Of all tries the quickest turns count, on both sides: what a machine does besides, or how much slower it is
// for a while, is in all others.
struct Known {
  Times limit;
  FigureClock clock;
  std::optional<Measured> quickest = {}, quickestBaseline = {};
};

// By name. Figures are defined before main() begins.
std::map<std::string, Known>& KnownFigures() {
  static std::map<std::string, Known> figures;
  return figures;
}

std::map<std::string, std::function<Amounts()>>& KnownCounts() {
  static std::map<std::string, std::function<Amounts()>> counts;
  return counts;
}

// False when one is over its limit.
bool PrintCounted(const std::string& name, const Amounts& amounts) {
  std::printf("%-14s", name.c_str());
  bool isGood = !amounts.empty();
  if (!isGood) std::printf(" failed");
  for (const Amount& amount : amounts) {
    std::printf(" %7.5g %s", amount.value, amount.name.c_str());
    if (amount.value <= amount.most) continue;
    std::printf(" (over its limit of %.5g)", amount.most);
    isGood = false;
  }
  std::printf("\n");
  std::fflush(stdout);
  return isGood;
}

// In a process of its own: what memory or time a scene takes is not to hold what others have left.
bool RunAlone(const std::function<bool()>& run) {
  std::fflush(stdout);
  const pid_t child = ::fork();
  if (child == 0) {
    const bool isGood = run();
    std::fflush(stdout);
    ::_exit(isGood ? 0 : 1);
  }
  int status = 0;
  return child > 0 && ::waitpid(child, &status, 0) == child && WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

bool CountAlone(const std::string& name, const std::function<Amounts()>& count) {
  return RunAlone([&] {
    // A driver without a graphics card would keep 5 MiB for each picture that threads of its own still draw:
    // the busier the machine, the more.
    ::setenv("LP_NUM_THREADS", "0", 1);
    PixelCount::Enable();
    return PrintCounted(name, count());
  });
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

class Turns : public benchmark::BenchmarkReporter {
 public:
  explicit Turns(Known& figure) : figure_(figure) {}

  bool haveFailed = false;

  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      const std::string& name = run.run_name.function_name;
      if (const std::string* fault = FaultOf(run)) {
        std::printf("%-14s failed: %s\n", name.c_str(), fault->c_str());
        haveFailed = true;
        return;
      }
      if (run.run_type != Run::RT_Iteration) continue;
      const double unit = 1e9 / benchmark::GetTimeUnitMultiplier(run.time_unit);
      const double wait = run.GetAdjustedRealTime() * unit;
      const double work = figure_.clock == FigureClock::Work ? run.GetAdjustedCPUTime() * unit : wait;
      auto& quickest = name.ends_with(kBaseline) ? figure_.quickestBaseline : figure_.quickest;
      if (!quickest || work < quickest->work) quickest = {wait, work};
    }
  }

 private:
  Known& figure_;
};

// Opening a scene takes a hundred threads and much fresh memory, and the baselines neither. What the system
// asks for these, and how much threads hinder each other, is up to the machine: some take half as much again.
// So all threads share one processor, and memory stays once it is there.
void LeaveTheMachineOut() {
  ::mallopt(M_MMAP_MAX, 0);
  ::mallopt(M_TRIM_THRESHOLD, INT_MAX);
  ::mallopt(M_TOP_PAD, 64 << 20);
  cpu_set_t one;
  CPU_ZERO(&one);
  CPU_SET(::sched_getcpu(), &one);
  ::sched_setaffinity(0, sizeof one, &one);
}

bool MeasureFigure(const std::string& name, Known& figure) {
  Turns turns(figure);
  benchmark::RunSpecifiedBenchmarks(&turns, "^" + name + "(" + kBaseline + ")?/");
  if (turns.haveFailed) return false;
  const double baseline = figure.quickestBaseline->work;
  return PrintFigure(name, figure.limit, *figure.quickest, baseline, figure.quickest->work / baseline);
}

// False when it fails or is over its limit.
using Measurement = std::function<bool()>;

// For some seconds another program may slow a figure down and not its baseline. So those that fail are
// measured again after all others; more work stays.
constexpr int kTries = 8;

bool RunAll(std::vector<Measurement> measurements, int tries) {
  for (; tries > 0 && !measurements.empty(); --tries)
    std::erase_if(measurements, [](const Measurement& run) { return run(); });
  return measurements.empty();
}

}  // namespace

Figure::Figure(const std::string& name, Times limit, const Run& measured, const Run& baseline,
               FigureClock clock) {
  KnownFigures().insert({name, {limit, clock}});
  for (const auto& [title, run] : {std::pair(name, measured), std::pair(name + kBaseline, baseline)}) {
    auto* added = benchmark::RegisterBenchmark(title.c_str(), run)->Repetitions(5)->MinTime(0.1);
    if (clock == FigureClock::Work) added->MeasureProcessCPUTime();
    if (clock == FigureClock::Wait) added->UseRealTime();
    if (clock == FigureClock::Own) added->UseManualTime();
  }
}

bool PrintFigure(const std::string& name, Times limit, const Measured& measured, double baseline,
                 double ratio) {
  const bool isGood = ratio <= limit.most;
  std::printf("%-14s %10s   work %10s   baseline %10s   ratio %.3g%s\n", name.c_str(),
              Shown(measured.wait).c_str(), Shown(measured.work).c_str(), Shown(baseline).c_str(), ratio,
              isGood ? "" : "   over its limit");
  std::fflush(stdout);
  return isGood;
}

Counted::Counted(const std::string& name, std::function<Amounts()> count) {
  KnownCounts()[name] = std::move(count);
}

int main(int count, char** arguments) {
  // A figure and its baseline take turns, so that whatever else the machine does troubles both alike.
  std::vector<char*> all(arguments, arguments + count);
  const bool areFrames = std::erase_if(all, [](const char* word) { return word == std::string("--frames"); });
  char interleaved[] = "--benchmark_enable_random_interleaving=true";
  all.insert(all.begin() + 1, interleaved);
  count = static_cast<int>(all.size());
  benchmark::Initialize(&count, all.data());
  engine::Files::SetPackagedFolder(
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "package");
  RegisterAllTypes();
  std::vector<Measurement> measurements;
  const auto add = [&, wanted = std::regex(benchmark::GetBenchmarkFilter())](const std::string& name,
                                                                             std::function<bool()> run) {
    if (std::regex_search(name, wanted)) measurements.push_back(std::move(run));
  };
  if (areFrames) {
    for (const std::string& name : FrameFigure::Names())
      add(name, [name] { return RunAlone([&] { return FrameFigure::Measure(name); }); });
    return RunAll(std::move(measurements), kTries) ? 0 : 1;
  }
  // First, while this process has no game yet.
  for (const auto& [name, count] : KnownCounts())
    add(name, [&name, &count] { return CountAlone(name, count); });
  const bool areCountsGood = RunAll(std::exchange(measurements, {}), 1);
  LeaveTheMachineOut();
  // Once a game has run, plain programs take a sixth longer in its memory, too. No baseline may come before
  // that.
  if (StartGame()) EndGame();
  // Each by itself: all at once they would take turns with one another, and start the game for every turn.
  for (auto& [name, figure] : KnownFigures())
    add(name, [&name, &figure] { return MeasureFigure(name, figure); });
  return RunAll(std::move(measurements), kTries) && areCountsGood ? 0 : 1;
}
