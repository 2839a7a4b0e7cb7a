// The surface that players see: a window, or a picture in memory where there is no display, which one log
// line at the start then says. The program looks and behaves the same in both.
//
// Points on the screen are whole pixels from its lower left corner, for touches too.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

class RenderTarget;
class Texture;

enum class ScreenOrientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };
BOOST_DESCRIBE_ENUM(ScreenOrientation, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight)

class Screen {
 public:
  // Opens the window, or the picture in memory. Drawing before this call opens a screen of the usual size.
  static void Open(std::string_view title);
  static void Close();
  // The Wayland desktop has ended. Whoever still asks it for events, or shows it a picture, may wait forever.
  static bool IsGone();

  static int Width();
  static int Height();
  // The part that no notch or rounded corner covers.
  static Rect SafeArea();
  // Never 0: the way that a finger may move within a tap is counted in centimetres.
  static float Dpi();
  static float Pixels(float centimetres) { return centimetres * Dpi() / 2.54f; }
  static ScreenOrientation Orientation();

  // After how many seconds without a touch the screen goes dark; the system's own choice unless it is
  // kNeverSleeps. Other numbers are kept, but a desktop goes by its own.
  static constexpr int kNeverSleeps = -1, kSystemSleep = -2;
  static int SleepTimeout();
  static void SetSleepTimeout(int seconds);

  // For tests, also while the game runs. An empty safe area means all of it.
  static void Simulate(int width, int height, Rect safeArea = {}, float dpi = 96);
  static void Resize(int width, int height);

  // What the window's system tells about its size, in pixels. Scenes need the width of a 4:3 screen: in a
  // narrower window the picture is as wide, with bars above and below.
  static void ResizeWindow(int width, int height);
  // From parts of the window, counted from its upper left corner. Bars lie outside of the screen.
  static Vector2 FromWindow(Vector2 part);
  static Vector2 ToWindow(Vector2 point);
  // What stands for the window in lists of windows.
  static void SetIcon(const Texture& picture);

  // Writes the finished frame as a PNG into the persistent folder. The file appears when it is complete:
  // callers wait for it and use it at once.
  static void Capture(std::string name);
  static bool IsCaptureDue();

  // For the frame loop and for whoever draws: what the cameras draw into, and the moment when players see it.
  static const std::shared_ptr<RenderTarget>& Target();
  static void Show();
  // Where the processor draws, a picture may still be unfinished. It waits until something is drawn
  // over it, so that the game goes on meanwhile, or until there is time: then Application::KeepFrameRate
  // calls this.
  static void ShowWaiting();
};

}  // namespace engine
