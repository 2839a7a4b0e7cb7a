// The figures that the game is held to. Each time is measured beside a plain baseline in the same run, and
// what counts is the ratio of the two:
//
//   const Figure components("components", Times(3), [](benchmark::State& state) { … },
//                           [](benchmark::State& state) { … });
//
// prints one line: name, seconds, what all processors did meanwhile, the same of the baseline, ratio. The
// ratio is one of work, not of seconds, which other programs stretch as they like. Of several turns the
// quickest counts. One that is over its limit says so, is measured again later, and makes the program fail
// when it stays so.
//
// Limits are the median of several runs and a twentieth more: a tenth more work does not pass. Those of
// frames leave a tenth, as busy machines stretch them unevenly, and "components" a third. What frames draw is
// counted besides, to the pixel.
//
// What can be counted needs no baseline:
//
//   const Counted map("map", [] { return Amounts{{"draw calls", CountCalls(), 60}}; });
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string>
#include <vector>

// The most that a figure may take: so many baselines.
struct Times {
  explicit constexpr Times(double times) : most(times) {}
  double most;
};

// For figures that no other plain program compares with: reads a long text with a common library.
void ReadPlainly(benchmark::State& state);

// What is compared. Work: the time of all processors. Wait: that of the clock on the wall, for what waits for
// the disk. Own: the figure tells the work of each turn with SetIterationTime.
enum class FigureClock { Work, Wait, Own };

struct Figure {
  using Run = std::function<void(benchmark::State&)>;
  Figure(const std::string& name, Times limit, const Run& measured, const Run& baseline = ReadPlainly,
         FigureClock clock = FigureClock::Work);
};

// In nanoseconds.
struct Measured {
  double wait, work;
};
// Prints a figure's line. False when it is over its limit.
bool PrintFigure(const std::string& name, Times limit, const Measured& measured, double baseline,
                 double ratio);

struct Amount {
  std::string name;
  double value, most;
};
using Amounts = std::vector<Amount>;

struct Counted {
  // Nothing counted means that it failed.
  Counted(const std::string& name, std::function<Amounts()> count);
};
