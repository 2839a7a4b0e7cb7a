#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <cstdio>
#include <map>
#include <regex>
#include <string>
#include <vector>

#include "app/Program.h"
#include "bench/Figure.h"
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

struct Known {
  FigureLimit limit;
  bool hasBaseline, isFrame = false;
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
    std::printf(" %7.0f %s", amount.value, amount.name.c_str());
    if (amount.value <= amount.most) continue;
    std::printf(" (over its limit of %.0f)", amount.most);
    isGood = false;
  }
  std::printf("\n");
  std::fflush(stdout);
  return isGood;
}

// In a process of its own: what memory a scene takes is not to hold what others have left.
bool CountAlone(const std::string& name, const std::function<Amounts()>& count) {
  std::fflush(stdout);
  const pid_t child = ::fork();
  if (child == 0) {
    // A driver without a graphics card would keep 5 MiB for each picture that threads of its own still draw:
    // the busier the machine, the more.
    ::setenv("LP_NUM_THREADS", "0", 1);
    ::_exit(PrintCounted(name, count()) ? 0 : 1);
  }
  int status = 0;
  return child > 0 && ::waitpid(child, &status, 0) == child && WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

// One line a figure, once both of its measurements are there.
class Lines : public benchmark::BenchmarkReporter {
 public:
  bool areAllGood = true;

  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.error_occurred) {
        std::printf("%-14s failed: %s\n", run.run_name.function_name.c_str(), run.error_message.c_str());
        areAllGood = false;
        continue;
      }
      if (run.run_type == Run::RT_Aggregate && run.aggregate_name != "median") continue;
      if (run.run_type != Run::RT_Aggregate && run.repetitions > 1) continue;
      Take(run.run_name.function_name,
           run.GetAdjustedRealTime() * 1e9 / benchmark::GetTimeUnitMultiplier(run.time_unit));
    }
  }

 private:
  void Take(const std::string& run, double nanoseconds) {
    const std::string name = run.substr(0, run.rfind(kBaseline));
    const Known& figure = KnownFigures().at(name);
    measured_[run] = nanoseconds;
    if (figure.hasBaseline && (!measured_.contains(name) || !measured_.contains(name + kBaseline))) return;
    const double value = measured_[name], baseline = measured_[name + kBaseline], ratio = value / baseline;
    std::printf("%-14s %10s", name.c_str(), Shown(value).c_str());
    if (figure.hasBaseline) std::printf("   baseline %10s   ratio %.2f", Shown(baseline).c_str(), ratio);
    if ((figure.hasBaseline && ratio > figure.limit.times) || value > figure.limit.milliseconds * 1e6) {
      std::printf("   over its limit");
      areAllGood = false;
    }
    std::printf("\n");
    std::fflush(stdout);
  }

  std::map<std::string, double> measured_;
};

}  // namespace

Figure::Figure(const std::string& name, FigureLimit limit, Run measured, Run baseline, FigureClock clock) {
  KnownFigures()[name] = {limit, baseline != nullptr};
  auto add = [clock](const std::string& title, const Run& run) {
    auto* added = benchmark::RegisterBenchmark(title.c_str(), run)->Repetitions(5)->MinTime(0.1);
    clock == FigureClock::Real ? added->UseRealTime() : added->UseManualTime();
  };
  add(name, measured);
  if (baseline) add(name + kBaseline, baseline);
}

FrameFigure::FrameFigure(const std::string& name, FigureLimit limit, Run measured, FigureClock clock)
    : Figure(name, limit, std::move(measured), nullptr, clock) {
  KnownFigures()[name].isFrame = true;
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
  Lines lines;
  const std::regex wanted(benchmark::GetBenchmarkFilter());
  // First, while this process has no game yet.
  for (const auto& [name, count] : KnownCounts()) {
    if (!areFrames && std::regex_search(name, wanted))
      lines.areAllGood = CountAlone(name, count) && lines.areAllGood;
  }
  for (const auto& [name, figure] : KnownFigures()) {
    // Each by itself: all at once they would take turns with one another, and start the game for every turn.
    if (figure.isFrame == areFrames && std::regex_search(name, wanted))
      benchmark::RunSpecifiedBenchmarks(&lines, "^" + name + "(" + kBaseline + ")?/");
  }
  return lines.areAllGood ? 0 : 1;
}
