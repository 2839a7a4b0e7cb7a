// The figures that the game is held to. Each is measured beside its plain baseline in the same run:
//
//   Figure("components", [](benchmark::State& state) { … }, [](benchmark::State& state) { … });
//
// prints one line: name, value, baseline, ratio.
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string>

struct Figure {
  using Run = std::function<void(benchmark::State&)>;
  // A figure without a baseline has only a value.
  Figure(const std::string& name, Run measured, Run baseline = nullptr);
};
