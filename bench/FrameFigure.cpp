#include "bench/FrameFigure.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <vector>

#include "bench/Game.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

namespace {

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

double Median(std::vector<double> all) {
  const auto middle = all.begin() + static_cast<std::ptrdiff_t>(all.size() / 2);
  std::nth_element(all.begin(), middle, all.end());
  return *middle;
}

bool Measure(const std::string& name, const FrameFigure::Run& run) {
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
  std::vector<double> waits, works, baselines;
  for (int i = 0; i < run.turns; ++i) {
    const Measured game = Take([&] { draw(run.frames); });
    const Measured bare = Take([&] { plain.Draw(HasBaselines() ? run.plainFrames : 0); });
    waits.push_back(game.wait / run.frames);
    works.push_back(game.work / run.frames);
    baselines.push_back(bare.work / run.frames);
  }
  EndGame();
  PrintFigure(name, {Median(waits), Median(works)}, HasBaselines() ? Median(baselines) : 0);
  return true;
}

}  // namespace

FrameFigure::FrameFigure(const std::string& name, const Run& run) {
  AddFigure("--frames", name, [=] { return Measure(name, run); });
}
