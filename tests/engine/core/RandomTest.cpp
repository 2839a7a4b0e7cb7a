/*
 * Tests the random numbers by statistics, at the ends of their ranges and for repeatability. The
 * first tests use their own Generator with a fixed seed, so their results don't vary; the last one
 * uses the shared source behind the static functions.
 */
#include "engine/core/Random.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

TEST(Random, DrawsEveryNumberOfARangeAsOften) {
  Random::Generator generator(1);
  int counts[6] = {};
  // The upper end is left out, so -2 to 3 fill the six counters, with about 10000 draws in each.
  for (int i = 0; i < 60000; ++i) ++counts[generator.Int(-2, 4) + 2];
  for (const int count : counts) EXPECT_NEAR(count, 10000, 500);

  // A range of three quarters of all numbers shows whether some come twice as often.
  int multiples = 0;
  constexpr int kLow = std::numeric_limits<int>::min();
  for (int i = 0; i < 30000; ++i) {
    // The range holds 3 * 2^30 numbers. Scaling a 32-bit draw by 3/4 would send both 4k and 4k+1
    // to 3k, making half the results multiples of 3 instead of a third. The sum is split so that
    // no step overflows an int.
    const std::int64_t drawn = std::int64_t{generator.Int(kLow, kLow + 0x7FFFFFFF + 0x40000001)} - kLow;
    if (drawn % 3 == 0) ++multiples;
  }
  EXPECT_NEAR(multiples, 10000, 500);
}

TEST(Random, KeepsToItsEnds) {
  Random::Generator generator(2);
  EXPECT_EQ(generator.Int(5, 5), 5);
  EXPECT_EQ(generator.Int(5, 1), 5);
  float least = 1, most = 0;
  for (int i = 0; i < 100000; ++i) {
    // Rounding to float must not turn a number just below 1 into 1.
    const float next = static_cast<float>(generator.Next());
    ASSERT_TRUE(next >= 0 && next < 1);
    const float drawn = generator.Float(3.1f, 3.3f);
    ASSERT_TRUE(drawn >= 3.1f && drawn <= 3.3f);
    least = std::min(least, next);
    most = std::max(most, next);
  }
  EXPECT_LT(least, 0.001f);
  EXPECT_GT(most, 0.999f);
  EXPECT_EQ(generator.Float(2, 2), 2);
}

TEST(Random, OneSeedOneSequence) {
  const auto draw = [] {
    const int number = Random::Int(0, 1000000);
    return std::pair(number, Random::SystemBytes(16));
  };
  Random::SetSeed(5);
  const auto first = draw();
  Random::SetSeed(5);
  const auto second = draw();
  EXPECT_EQ(first.first, second.first);
  EXPECT_NE(first.second, second.second) << "keys must not follow from a seed that the game chose";

  // From here on the system bytes repeat as well, and a later SetSeed doesn't end that.
  Random::Simulate(5);
  const auto third = draw();
  Random::SetSeed(9);  // as the game does
  const auto fourth = draw();
  Random::Simulate(5);
  EXPECT_EQ(draw(), third);
  Random::SetSeed(9);
  EXPECT_EQ(draw(), fourth);
}

}  // namespace
}  // namespace engine
