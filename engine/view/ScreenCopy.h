// What was on the screen, to be put back in a later frame. It keeps its pixels in the same form: where no
// graphics chip draws, the processor then moves memory, and looks at no pixel. For the sources of this
// folder.
#pragma once

namespace engine {

class ScreenCopy {
 public:
  ScreenCopy();
  ~ScreenCopy();
  ScreenCopy(const ScreenCopy&) = delete;
  ScreenCopy& operator=(const ScreenCopy&) = delete;

  // With depth, what is drawn over it later still hides behind it.
  void Take(bool hasDepth);
  bool IsThere() const { return frame_ != 0; }
  // Only onto a screen that has the same size and form as it had then.
  void PutBack() const;
  void Free();

  // Before the graphics device goes.
  static void FreeAll();

 private:
  void Build(bool hasDepth);

  int width_ = 0, height_ = 0;
  bool isTurned_ = false, hasDepth_ = false;
  unsigned frame_ = 0, colour_ = 0, depth_ = 0;
};

}  // namespace engine
