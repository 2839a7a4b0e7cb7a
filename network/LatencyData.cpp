#include "network/LatencyData.h"

#include <cmath>
#include <limits>
#include <numeric>

#include "engine/core/Log.h"
#include "engine/scene/Time.h"

void LatencyData::StartSample() {
  lastTime_ = Time::SinceSceneLoad();
}

void LatencyData::EndSample() {
  samples_.push_back((Time::SinceSceneLoad() - lastTime_) / 2);
}

float LatencyData::CalcAverage(const std::list<float>& samples) {
  Log::Info(" CalcAverage ");
  if (samples.empty()) return std::numeric_limits<float>::quiet_NaN();
  return std::accumulate(samples.begin(), samples.end(), 0.0f) / static_cast<float>(samples.size());
}

float LatencyData::CalcLatency() {
  constexpr float kFarOff = 0.35f;
  const float mean = CalcAverage(samples_);
  samples_.remove_if([mean](float sample) { return std::abs((sample - mean) / mean) > kFarOff; });
  return CalcAverage(samples_);
}
