// The clocks. Game time is scaled and stands still within a frame; real time moves on.
#pragma once

#include <cstdint>

namespace engine {

class Time {
 public:
  static constexpr float kFixedStep = 0.02f;
  // A slow machine slows the game down instead of skipping: some timed scenes need 25 frames a second.
  static constexpr float kLongestFrame = 0.036f;

  // Scaled seconds since the start.
  static float Now() { return static_cast<float>(Clock()); }
  // Scaled length of this frame; the length of a fixed step inside one.
  static float Delta();
  static float UnscaledDelta();
  // Real length of this frame, however long it took: for what goes with music, which waits for no frame. Music
  // does wait while the program is paused, and that time is not counted.
  static double RealDelta();
  // Seconds since the start by the real clock.
  static double Real();
  // The same as it was when this frame began: what ends by it ends in a fixed order.
  static double FrameReal();
  static std::int32_t Frame();
  // Scaled seconds since the last scene came.
  static float SinceSceneLoad();

  static float Scale();
  // 0 halts game time and all that counts in it. Frames, interface and sound go on.
  static void SetScale(float scale);

  // For tests, figures and saved pictures: from now on every frame advances game, real and calendar time by
  // exactly this much.
  static void Simulate(double delta);
  static bool Simulated();
  // On the simulated clock: moves real and calendar time within a frame, for loops that poll them.
  static void Skip(double seconds);

  // Game time at full precision, and the one test by which waits and tweens tell that they are over.
  static double Clock();
  static bool Reached(double now, double due) { return now >= due - 1e-6; }

 private:
  friend class FrameLoop;
  friend class Scenes;
  static void Advance();
  static void EndPause();
  static void SetInsideFixedStep(bool inside);
  static void SceneLoaded();
};

}  // namespace engine
