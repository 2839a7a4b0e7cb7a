// The figures that tell what the game takes. Whether a change makes it slower only the same machine can tell:
// "bench/run COMMIT" measures both at the same time.
//
//   const Figure scroll("scroll", 500, [](benchmark::State& state) { … });
//
// is the time of all processors that one of 500 turns takes. Each figure has a process of its own: what it
// starts need not be ended.
//
// What can be counted is the same on all machines, and has a limit:
//
//   const Counted map("map", [] { return Amounts{{"draw calls", CountCalls(), 60}}; });
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string>
#include <vector>

struct Figure {
  using Run = std::function<void(benchmark::State&)>;
  // So many turns as take some tenths of a second.
  Figure(const std::string& name, int turns, const Run& run);
};

struct Amount {
  std::string name;
  double value, most;
};
using Amounts = std::vector<Amount>;

struct Counted {
  // Nothing counted means that it failed.
  Counted(const std::string& name, const std::function<Amounts()>& count);
};
