#include <cmath>
#include <cstdio>
#include <map>
#include <set>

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

// Figures are defined before main() begins.
std::set<std::string>& WithBaseline() {
  static std::set<std::string> names;
  return names;
}

// One line a figure, once both of its measurements are there.
class Lines : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.error_occurred) {
        std::printf("%-14s failed: %s\n", run.run_name.function_name.c_str(), run.error_message.c_str());
        continue;
      }
      if (run.run_type == Run::RT_Aggregate && run.aggregate_name != "median") continue;
      if (run.run_type != Run::RT_Aggregate && run.repetitions > 1) continue;
      Take(run.run_name.function_name,
           run.GetAdjustedRealTime() * 1e9 / benchmark::GetTimeUnitMultiplier(run.time_unit));
    }
  }

 private:
  void Take(const std::string& name, double nanoseconds) {
    const std::size_t slash = name.rfind(kBaseline);
    if (slash == std::string::npos) {
      measured_[name] = nanoseconds;
      if (!WithBaseline().count(name)) std::printf("%-14s %10s\n", name.c_str(), Shown(nanoseconds).c_str());
      return;
    }
    const double value = measured_[name.substr(0, slash)];
    std::printf("%-14s %10s   baseline %10s   ratio %.2f\n", name.substr(0, slash).c_str(),
                Shown(value).c_str(), Shown(nanoseconds).c_str(), value / nanoseconds);
    std::fflush(stdout);
  }

  std::map<std::string, double> measured_;
};

}  // namespace

Figure::Figure(const std::string& name, Run measured, Run baseline) {
  auto add = [](const std::string& title, const Run& run) {
    benchmark::RegisterBenchmark(title.c_str(), run)->UseRealTime()->Repetitions(5)->MinTime(0.1);
  };
  add(name, measured);
  if (!baseline) return;
  WithBaseline().insert(name);
  add(name + kBaseline, baseline);
}

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  engine::Files::SetPackagedFolder(
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "package");
  RegisterAllTypes();
  Lines lines;
  benchmark::RunSpecifiedBenchmarks(&lines);
  return 0;
}
