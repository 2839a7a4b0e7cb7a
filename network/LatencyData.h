#pragma once

#include <list>

#include "foundation/Foundation.h"

// How long a message takes to the server: measured as half of ten exchanges, without those that are far off.
class LatencyData {
 public:
  static constexpr int NUM_OF_SAMPLES = 10;

  void Reset() { samples_.clear(); }
  void StartSample();
  void EndSample();
  bool IsFinished() const { return samples_.size() == NUM_OF_SAMPLES; }
  // In seconds; no number without samples.
  float CalcLatency();

 private:
  static float CalcAverage(const std::list<float>& samples);

  std::list<float> samples_;
  float lastTime_ = 0;
};
