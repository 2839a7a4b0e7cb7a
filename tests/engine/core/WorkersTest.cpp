#include "engine/core/Workers.h"

#include <gtest/gtest.h>

#include <atomic>
#include <vector>

namespace engine {
namespace {

TEST(WorkersTest, EveryPartIsDoneOnceWhenTheCallerGoesOn) {
  for (int round = 0; round < 500; ++round) {
    const int parts = round % 40;
    std::vector<std::atomic<int>> done(static_cast<std::size_t>(parts));
    Workers::Share(parts, [&done](int part) { ++done[static_cast<std::size_t>(part)]; });
    for (const std::atomic<int>& times : done) ASSERT_EQ(times, 1) << "of " << parts;
  }
}

}  // namespace
}  // namespace engine
