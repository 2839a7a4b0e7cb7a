#include "engine/core/Background.h"

#include <gtest/gtest.h>

#include <array>
#include <barrier>
#include <fstream>
#include <memory>
#include <vector>

namespace engine {
namespace {

// What the process holds, whether it is in use or not.
std::size_t HeldMemory() {
  std::size_t whole = 0, held = 0;
  std::ifstream("/proc/self/statm") >> whole >> held;
  return held * 4096;
}

// As pictures that are decoded beside the game, shown, and gone with their scene.
TEST(Background, ItsThreadsKeepLittleMemory) {
#if __has_feature(address_sanitizer)
  GTEST_SKIP() << "the sanitizer keeps what is freed";
#endif
  constexpr std::size_t kThreads = 8, kPieces = 300, kPiece = 100'000;
  Background::ShareMemory();
  std::array<std::vector<std::vector<char>>, kThreads> made;
  made[0].emplace_back(30'000'000, 'x');  // after the first large picture the system gets less back
  made = {};
  const std::size_t before = HeldMemory();
  {
    std::barrier together(kThreads);
    std::vector<std::unique_ptr<Background>> work;
    for (auto& pieces : made) {
      work.push_back(std::make_unique<Background>([&] {
        together.arrive_and_wait();  // each has a part of the memory of its own
        for (std::size_t i = 0; i < kPieces; ++i) pieces.emplace_back(kPiece, 'x');
      }));
    }
  }
  EXPECT_GT(HeldMemory(), before + kThreads * kPieces * kPiece / 2);
  made = {};
  EXPECT_LT(HeldMemory(), before + (140 << 20));
}

}  // namespace
}  // namespace engine
