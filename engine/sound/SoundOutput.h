// Adds up all that sounds, into the buffers that the device takes on a thread of its own.
#pragma once

#include <array>
#include <atomic>
#include <memory>
#include <span>

#include "engine/sound/SoundData.h"

namespace engine {

// One sound that is heard. Its fields may be set at any time; they count from the next buffer on.
struct Voice {
  explicit Voice(std::shared_ptr<const SoundData> data) : stream(std::move(data)) {}

  std::atomic<float> volume = 1;
  std::atomic<bool> loops = false, isPaused = false, isStopped = false;

  // For the output.
  SoundStream stream;
  float lastVolume = -1;  // below 0 before the first buffer
  std::array<float, 2> lastHeard{};
};

class SoundOutput {
 public:
  // Opens the device, once; a line says so when there is none. On the simulated clock it stays closed.
  static void Open();
  // Once in each frame: takes another device when this one is gone, as when the desktop's sound was
  // restarted.
  static void KeepOpen();
  static bool IsOpen();
  // For tests: sources are heard by Mix() alone.
  static void OpenWithoutDevice(bool isOpen);

  static void Add(std::shared_ptr<Voice> voice);
  // The next samples, by turns for left and right.
  static void Mix(std::span<float> into);
};

}  // namespace engine
