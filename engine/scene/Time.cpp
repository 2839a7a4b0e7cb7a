#include "engine/scene/Time.h"

#include <algorithm>
#include <chrono>

#include "engine/core/DateTime.h"

namespace engine {
namespace {

double Steady() {
  using Clock = std::chrono::steady_clock;
  static const Clock::time_point start = Clock::now();
  return std::chrono::duration<double>(Clock::now() - start).count();
}

struct Clocks {
  double game = 0;      // scaled
  double real = 0;      // simulated only
  double lastReal = 0;  // at the start of this frame
  double realDelta = 0;
  double sceneLoaded = 0;
  double simulated = 0;  // length of each frame; 0 = by the real clock
  float delta = 0, scale = 1;
  bool isInsideFixedStep = false;
  std::int32_t frame = 0;
} clocks;

}  // namespace

float Time::Delta() {
  return clocks.isInsideFixedStep ? kFixedStep : clocks.delta * clocks.scale;
}
float Time::UnscaledDelta() {
  return clocks.isInsideFixedStep ? kFixedStep : clocks.delta;
}
double Time::RealDelta() {
  return clocks.realDelta;
}
double Time::Real() {
  return clocks.simulated > 0 ? clocks.real : Steady();
}
double Time::FrameReal() {
  return clocks.lastReal;
}
std::int32_t Time::Frame() {
  return clocks.frame;
}
float Time::SinceSceneLoad() {
  return static_cast<float>(clocks.game - clocks.sceneLoaded);
}
float Time::Scale() {
  return clocks.scale;
}
void Time::SetScale(float scale) {
  clocks.scale = std::max(scale, 0.0f);
}
double Time::Clock() {
  return clocks.game;
}

void Time::Simulate(double delta) {
  if (clocks.simulated <= 0 && delta > 0) clocks.real = Steady();
  clocks.simulated = delta;
  if (delta <= 0) DateTime::SetClock(std::nullopt);
}

bool Time::Simulated() {
  return clocks.simulated > 0;
}

void Time::Skip(double seconds) {
  clocks.real += seconds;
  DateTime::SkipClock(seconds);
}

void Time::Advance() {
  ++clocks.frame;
  double delta = clocks.simulated;
  const double last = clocks.lastReal;
  if (clocks.simulated > 0) {
    clocks.lastReal = clocks.real += delta;
    DateTime::SkipClock(delta);
  } else {
    clocks.lastReal = Steady();
    delta = std::clamp(clocks.lastReal - last, 0.0, static_cast<double>(kLongestFrame));
  }
  clocks.realDelta = clocks.lastReal - last;
  clocks.delta = static_cast<float>(delta);
  clocks.game += delta * clocks.scale;
}

void Time::EndPause() {
  clocks.lastReal = Real();
}

void Time::SetInsideFixedStep(bool inside) {
  clocks.isInsideFixedStep = inside;
}
void Time::SceneLoaded() {
  clocks.sceneLoaded = clocks.game;
}

}  // namespace engine
