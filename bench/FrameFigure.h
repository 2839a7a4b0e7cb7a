// A frame as players see it, drawn to its end and copied to a window, beside a plain one of as many triangles
// and pixels:
//
//   const FrameFigure studio("studio", {{27000, 3.5}, [] { return EnterScene(…); }});
//
// Both take turns, a few frames each, so that whatever else the machine does troubles both alike.
#pragma once

#include <functional>
#include <string>

#include "bench/Figure.h"
#include "bench/PlainFrame.h"
#include "engine/scene/FrameLoop.h"

struct FrameFigure {
  struct Run {
    PlainFrame::Load plain;
    std::function<bool()> open;  // false when the scene does not
    std::function<void()> draw = engine::FrameLoop::Step;
    int turns = 12, frames = 5, plainFrames = 5;  // of each turn
  };
  FrameFigure(const std::string& name, const Run& run);
};
