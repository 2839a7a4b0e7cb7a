// The figures that the game is held to. Each is measured beside its plain baseline in the same run:
//
//   const Figure components("components", Times(3), [](benchmark::State& state) { … },
//                           [](benchmark::State& state) { … });
//
// prints one line: name, value, baseline, ratio. One that is over its limit says so, and the program fails.
//
// What can be counted does not depend on what else the machine does, so its limits are tight:
//
//   const Counted map("map", [] { return Amounts{{"draw calls", CountCalls(), 60}}; });
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <limits>
#include <string>
#include <vector>

struct FigureLimit {
  double times = std::numeric_limits<double>::infinity();  // the baseline
  double milliseconds = std::numeric_limits<double>::infinity();
};
constexpr FigureLimit Times(double times) {
  return {.times = times};
}
constexpr FigureLimit Milliseconds(double milliseconds) {
  return {.milliseconds = milliseconds};
}

// Own: the figure tells the time of each turn with SetIterationTime.
enum class FigureClock { Real, Own };

struct Figure {
  using Run = std::function<void(benchmark::State&)>;
  // A figure without a baseline has only a value.
  Figure(const std::string& name, FigureLimit limit, Run measured, Run baseline = nullptr,
         FigureClock clock = FigureClock::Real);
};

// A frame as players see it, merged and copied to a window. The program measures these alone when it is told
// "--frames", and all others without.
struct FrameFigure : Figure {
  FrameFigure(const std::string& name, FigureLimit limit, Run measured,
              FigureClock clock = FigureClock::Real);
};

struct Amount {
  std::string name;
  double value, most;
};
using Amounts = std::vector<Amount>;

struct Counted {
  // Nothing counted means that it failed.
  Counted(const std::string& name, std::function<Amounts()> count);
};
