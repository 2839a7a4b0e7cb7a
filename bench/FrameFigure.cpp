#include "bench/FrameFigure.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <map>
#include <utility>

#include "bench/Game.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

namespace {

struct Known {
  Times limit;
  FrameFigure::Run run;
};

// Figures are defined before main() begins.
std::map<std::string, Known>& All() {
  static std::map<std::string, Known> all;
  return all;
}

double Clock(clockid_t clock) {
  timespec now{};
  ::clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) * 1e9 + static_cast<double>(now.tv_nsec);
}

template <class Draw>
Measured Take(const Draw& draw) {
  const Measured start{Clock(CLOCK_MONOTONIC), Clock(CLOCK_PROCESS_CPUTIME_ID)};
  draw();
  return {Clock(CLOCK_MONOTONIC) - start.wait, Clock(CLOCK_PROCESS_CPUTIME_ID) - start.work};
}

template <class Number>
Number Median(std::vector<Number> all) {
  const auto middle = all.begin() + static_cast<std::ptrdiff_t>(all.size() / 2);
  std::nth_element(all.begin(), middle, all.end());
  return *middle;
}

}  // namespace

FrameFigure::FrameFigure(const std::string& name, Times limit, Run run) {
  All().insert({name, {limit, std::move(run)}});
}

std::vector<std::string> FrameFigure::Names() {
  std::vector<std::string> names;
  for (const auto& [name, known] : All()) names.push_back(name);
  return names;
}

bool FrameFigure::Measure(const std::string& name) {
  const auto& [limit, run] = All().at(name);
  if (!StartGame() || !run.open()) {
    std::printf("%-14s failed: the scene does not open\n", name.c_str());
    return false;
  }
  engine::Screen::Simulate(1280, 720);
  PlainFrame plain(run.plain);
  // While one frame is drawn the next one is prepared; reading a pixel waits until all are there.
  engine::Texture pixel;
  const auto draw = [&](int frames) {
    for (int i = 0; i < frames; ++i) run.draw();
    pixel.ReadActive(pixel.Whole());
  };
  draw(run.frames > 1 ? 60 : 1);
  plain.Draw(10);
  std::vector<double> waits, works, baselines, ratios;
  for (int i = 0; i < run.turns; ++i) {
    const Measured game = Take([&] { draw(run.frames); });
    const Measured bare = Take([&] { plain.Draw(run.plainFrames); });
    waits.push_back(game.wait / run.frames);
    works.push_back(game.work / run.frames);
    baselines.push_back(bare.work / run.frames);
    ratios.push_back(game.work / bare.work);
  }
  EndGame();
  return PrintFigure(name, limit, {Median(waits), Median(works)}, Median(baselines), Median(ratios));
}
