#include "studio/values/KvRandom.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "engine/core/Random.h"

std::int32_t KvRandom::GetRandomSeed() {
  std::uint32_t seed = 0;
  for (const char byte : Random::SystemBytes(4)) seed = seed << 8 | static_cast<unsigned char>(byte);
  return static_cast<std::int32_t>(seed);
}

int KvRandom::Range(int min, int max) {
  Random::SetSeed(static_cast<std::uint32_t>(GetRandomSeed()));
  return Random::Int(min, max);
}

float KvRandom::Range(float min, float max) {
  Random::SetSeed(static_cast<std::uint32_t>(GetRandomSeed()));
  return Random::Float(min, max);
}

int KvRandom::Range() {
  return Random::Generator(static_cast<std::uint32_t>(GetRandomSeed()))
      .Int(0, std::numeric_limits<int>::max());
}

bool KvRandom::Bool() {
  return Random::Float(0, 2) >= 1;
}

int KvRandom::RandomByWeight(const std::vector<int>& weightList) {
  const std::int64_t total = std::accumulate(weightList.begin(), weightList.end(), std::int64_t{0});
  const std::int64_t limit = std::clamp<std::int64_t>(total, 0, std::numeric_limits<int>::max());
  std::int64_t rest = Random::Int(0, static_cast<int>(limit));
  for (std::size_t i = 0; i < weightList.size(); ++i) {
    rest -= weightList[i];
    if (rest < 0) return static_cast<int>(i);
  }
  return 0;
}
