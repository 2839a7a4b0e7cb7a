#include "engine/core/Workers.h"

#include <gtest/gtest.h>

#include <atomic>
#include <vector>

namespace engine {
namespace {

TEST(WorkersTest, EveryPartIsFetchedThenDoneThenTakenAwayOnce) {
  for (int round = 0; round < 500; ++round) {
    const int parts = round % 40;
    std::vector<std::atomic<int>> steps(static_cast<std::size_t>(parts));
    const auto pass = [&steps](int from) {
      return [&steps, from](int part) {
        int step = from;
        steps[static_cast<std::size_t>(part)].compare_exchange_strong(step, from + 1);
      };
    };
    Workers::Share(parts, pass(0), pass(1), pass(2));
    for (const std::atomic<int>& step : steps) ASSERT_EQ(step, 3) << "of " << parts;
  }
}

}  // namespace
}  // namespace engine
