// A frame as players see it, drawn to its end and copied to a window, beside a plain one of as many triangles
// and pixels:
//
//   const FrameFigure studio("studio", Times(1.6), {{27000, 3.5}, [] { return EnterScene(…); }});
//
// Both take turns, a few frames each, so that whatever else the machine does troubles both alike. The program
// measures these alone when it is told "--frames".
#pragma once

#include <functional>
#include <map>
#include <string>

#include "bench/Figure.h"
#include "bench/PlainFrame.h"
#include "engine/scene/FrameLoop.h"

struct FrameFigure {
  struct Run {
    PlainFrame::Load plain;
    std::function<bool()> open;  // false when the scene does not open
    std::function<void()> draw = engine::FrameLoop::Step;
    int turns = 24, frames = 5, plainFrames = 5;  // of each turn
  };
  FrameFigure(const std::string& name, Times limit, Run run);

  // False when it fails or is over its limit.
  static bool Measure(const std::string& name);
  static std::vector<std::string> Names();
};
