// How many pixels a frame computes, each as often as something is drawn there. Busy machines take longer for
// them, but never count others.
#pragma once

#include <functional>

class PixelCount {
 public:
  // For this process, before the game opens its window.
  static void Enable();
  static double Of(const std::function<void()>& draw);
};
