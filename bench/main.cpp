#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

#include <climits>
#include <cmath>
#include <cstdio>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "app/Program.h"
#include "bench/Figure.h"
#include "bench/Game.h"
#include "bench/PixelCount.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"

namespace {

constexpr char kBaseline[] = "/baseline";

std::set<std::string>& Options() {
  static std::set<std::string> options;
  return options;
}

std::string Shown(double nanoseconds) {
  const char* units[] = {"ns", "us", "ms", "s"};
  int unit = 0;
  for (; nanoseconds >= 1000 && unit < 3; ++unit) nanoseconds /= 1000;
  char text[32];
  std::snprintf(text, sizeof text, "%.3g %s", nanoseconds, units[unit]);
  return text;
}

// By kind and name. Figures are defined before main() begins.
std::map<std::pair<std::string, std::string>, std::function<bool()>>& Figures() {
  static std::map<std::pair<std::string, std::string>, std::function<bool()>> figures;
  return figures;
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

// Why a run failed, or nothing. Benchmark 1.8 renamed it.
template <typename Run>
const std::string* FaultOf(const Run& run) {
  if constexpr (requires { run.skipped; }) {
    return run.skipped ? &run.skip_message : nullptr;
  } else {
    return run.error_occurred ? &run.error_message : nullptr;
  }
}

// Of several turns the quickest: what a machine does besides is in all others.
class Quickest : public benchmark::BenchmarkReporter {
 public:
  explicit Quickest(FigureClock clock) : clock_(clock) {}

  Measured figure, baseline;
  bool hasFailed = false;

  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      const std::string& name = run.run_name.function_name;
      if (const std::string* fault = FaultOf(run)) {
        std::printf("%-14s failed: %s\n", name.c_str(), fault->c_str());
        hasFailed = true;
        return;
      }
      if (run.run_type != Run::RT_Iteration) continue;
      const double unit = 1e9 / benchmark::GetTimeUnitMultiplier(run.time_unit);
      const double wait = run.GetAdjustedRealTime() * unit;
      const double work = clock_ == FigureClock::Work ? run.GetAdjustedCPUTime() * unit : wait;
      Measured& quickest = name.ends_with(kBaseline) ? baseline : figure;
      if (quickest.work == 0 || work < quickest.work) quickest = {wait, work};
    }
  }

 private:
  FigureClock clock_;
};

// How long the system takes to hand out fresh memory is up to the machine: it stays once it is there.
void KeepMemory() {
  ::mallopt(M_MMAP_MAX, 0);
  ::mallopt(M_TRIM_THRESHOLD, INT_MAX);
  ::mallopt(M_TOP_PAD, 64 << 20);
}

bool MeasureTime(const std::string& name, FigureClock clock) {
  KeepMemory();
  // Once a game has run, plain programs take a sixth longer in its memory, too.
  if (StartGame()) EndGame();
  Quickest quickest(clock);
  benchmark::RunSpecifiedBenchmarks(&quickest, "^" + name + (HasBaselines() ? "(/baseline)?/" : "/[^b]"));
  if (!quickest.hasFailed) PrintFigure(name, quickest.figure, quickest.baseline.work);
  return !quickest.hasFailed;
}

}  // namespace

void AddFigure(const std::string& kind, const std::string& name, std::function<bool()> measure) {
  Figures()[{kind, name}] = std::move(measure);
}

Figure::Figure(const std::string& name, const Run& measured, const Run& baseline, FigureClock clock) {
  AddFigure("--times", name, [=] { return MeasureTime(name, clock); });
  for (const auto& [title, run] : {std::pair(name, measured), std::pair(name + kBaseline, baseline)}) {
    if (!run) continue;
    auto* added = benchmark::RegisterBenchmark(title.c_str(), run)->Repetitions(3)->MinTime(0.1);
    if (clock == FigureClock::Work) added->MeasureProcessCPUTime();
    if (clock == FigureClock::Wait) added->UseRealTime();
    if (clock == FigureClock::Own) added->UseManualTime();
  }
}

bool HasBaselines() {
  return Options().contains("--baselines");
}

void PrintFigure(const std::string& name, const Measured& measured, double baseline) {
  std::printf("%-14s %10s   work %10s", name.c_str(), Shown(measured.wait).c_str(),
              Shown(measured.work).c_str());
  if (baseline > 0)
    std::printf("   baseline %10s   ratio %.3g", Shown(baseline).c_str(), measured.work / baseline);
  std::printf("\n");
  std::fflush(stdout);
}

Counted::Counted(const std::string& name, const std::function<Amounts()>& count) {
  AddFigure("--counts", name, [=] {
    // A driver without a graphics card would keep 5 MiB for each picture that threads of its own still draw:
    // the busier the machine, the more.
    ::setenv("LP_NUM_THREADS", "0", 1);
    PixelCount::Enable();
    return PrintCounted(name, count());
  });
}

// With "--names" it only prints what it would measure.
int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  Options() = {arguments + 1, arguments + count};
  const std::regex wanted(benchmark::GetBenchmarkFilter());
  engine::Log::SetFilter(engine::LogFilter::WarningsAndErrors);
  engine::Files::SetPackagedFolder(
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "package");
  RegisterAllTypes();
  bool isGood = true;
  for (const auto& [id, measure] : Figures()) {
    const auto& [kind, name] = id;
    if (!Options().contains(kind) || !std::regex_search(name, wanted)) continue;
    if (Options().contains("--names"))
      std::puts(name.c_str());
    else if (!RunAlone(measure))
      isGood = false;
  }
  return isGood ? 0 : 1;
}
