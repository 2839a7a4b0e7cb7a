// The frame: everything that the game does happens inside one of its steps, in a fixed order. Folders that
// stand above this one hang their work on the stages.
#pragma once

#include <functional>

namespace engine {

// In the order of the frame.
enum class Stage {
  Input,     // devices are sampled and stay fixed for the frame
  Messages,  // native messages
  Pointers,  // pointer events
  Gestures,
  Tweens,     // after the frame handlers, before routines that are due
  Animation,  // poses are written, before the late handlers
  Draw,       // layout, drawing, image passes, overlay; destroyed objects are gone
};

class FrameLoop {
 public:
  // Work of one stage runs in the order of adding.
  static void Add(Stage stage, std::function<void()> work);

  // Tries the work at the start of each frame, from the next one on, until it returns true or throws.
  static void Later(std::function<bool()> work);

  // One whole frame; nothing while the application is paused.
  static void Step();

  // The outer loop: steps until somebody quits.
  static void Run(const std::function<void()>& betweenFrames);
  // After this frame: OnQuit everywhere, then all objects are destroyed.
  static void Quit();
  static bool Quitting();
  // Somebody further up the stack steps or runs.
  static bool IsInside();

  // Reported between frames. A paused application runs no frames and its game time stands still.
  static void SetFocus(bool hasFocus);
  static void SetPaused(bool isPaused);

  // Ends everything at once: scenes first, then kept objects. For the end of the program and of each test.
  static void Shutdown();
};

}  // namespace engine
