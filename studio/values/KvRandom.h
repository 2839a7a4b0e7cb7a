// Draws for the game. All but Range() take the shared generator.
#pragma once

#include <cstdint>
#include <vector>

#include "studio/Studio.h"

class KvRandom {
 public:
  // That nobody can foretell.
  static std::int32_t GetRandomSeed();
  // These give the shared generator a new seed first. Without "max"; with both ends.
  static int Range(int min, int max);
  static float Range(float min, float max);
  // From 0 up, from a generator of its own.
  static int Range();
  static bool Bool();
  // An index, as often as its weight tells; 0 when all weights are 0.
  static int RandomByWeight(const std::vector<int>& weightList);
};
