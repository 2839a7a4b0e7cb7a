// Counts what the graphics driver is asked for. Busy machines take longer for it, but never count others.
#pragma once

#include <functional>

class FrameCount {
 public:
  // For this process, before the game opens its window.
  static void Enable();
  // How many are computed, each as often as something is drawn there.
  static double Pixels(const std::function<void()>& draw);
  // How many were made so far.
  static double Shaders();
};
