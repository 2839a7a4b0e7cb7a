// The figures that tell what the game takes. Whether a change makes it slower only the same machine can tell:
// "bench/run COMMIT" measures both at the same time.
//
//   const Figure components("components", [](benchmark::State& state) { … },
//                           [](benchmark::State& state) { … });
//
// prints one line: name, seconds, what all processors did meanwhile, the same of a plain program, ratio. Of
// several turns the quickest counts.
//
// What can be counted is the same on all machines, and has a limit:
//
//   const Counted map("map", [] { return Amounts{{"draw calls", CountCalls(), 60}}; });
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string>
#include <vector>

// Each is measured in a process of its own, so that it does not hold what others have left. The program
// measures the kinds that it is told: "--counts", "--times", "--frames". False when it fails.
void AddFigure(const std::string& kind, const std::string& name, std::function<bool()> measure);

// What is compared. Work: the time of all processors. Wait: that of the clock on the wall, for what waits for
// the disk. Own: the figure tells the work of each turn with SetIterationTime.
enum class FigureClock { Work, Wait, Own };

struct Figure {
  using Run = std::function<void(benchmark::State&)>;
  Figure(const std::string& name, const Run& measured, const Run& baseline = {},
         FigureClock clock = FigureClock::Work);
};

// In nanoseconds.
struct Measured {
  double wait = 0, work = 0;
};
// Whether the program was told "--baselines": plain programs are measured, too.
bool HasBaselines();
// Prints a figure's line.
void PrintFigure(const std::string& name, const Measured& measured, double baseline);

struct Amount {
  std::string name;
  double value, most;
};
using Amounts = std::vector<Amount>;

struct Counted {
  // Nothing counted means that it failed.
  Counted(const std::string& name, const std::function<Amounts()>& count);
};
