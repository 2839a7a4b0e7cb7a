// The figures that the game is held to. Each is measured beside its plain baseline in the same run:
//
//   const Figure components("components", Times(3), [](benchmark::State& state) { … },
//                           [](benchmark::State& state) { … });
//
// prints one line: name, value, baseline, ratio. One that is over its limit says so, and the program fails.
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <limits>
#include <string>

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
