/*
 * Draws numbers from a seeded generator and bytes from the system. Shared is seeded from
 * SystemBytes at its first use. Simulate makes both repeatable: it seeds Shared again and puts a
 * second generator, guarded by a lock, in place of the system's bytes.
 */
#include "engine/core/Random.h"

#include <sys/random.h>

#include <bit>
#include <cerrno>
#include <cstring>
#include <mutex>
#include <optional>
#include <system_error>

namespace engine {
namespace {

std::uint64_t SystemSeed() {
  std::uint64_t seed;
  std::memcpy(&seed, Random::SystemBytes(sizeof seed).data(), sizeof seed);
  return seed;
}

struct {
  std::mutex lock;
  std::optional<Random::Generator> generator;  // in place of the system's bytes
} simulated;

}  // namespace

void Random::Generator::SetSeed(std::uint64_t seed) {
  // Spreads near seeds far apart, and never leaves a state of zeros only (splitmix64).
  for (std::uint64_t& word : state_) {
    // Each word mixes another value by steps that can be undone, so no two words are equal and at
    // most one is 0.
    seed += 0x9E3779B97F4A7C15;
    std::uint64_t mixed = seed;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    word = mixed ^ mixed >> 31;
  }
}

// xoshiro256**
std::uint64_t Random::Generator::Bits() {
  const std::uint64_t result = std::rotl(state_[1] * 5, 7) * 9;
  // Taken before state_[1] changes below; the order of these steps is part of the algorithm.
  const std::uint64_t shifted = state_[1] << 17;
  state_[2] ^= state_[0];
  state_[3] ^= state_[1];
  state_[1] ^= state_[2];
  state_[0] ^= state_[3];
  state_[2] ^= shifted;
  state_[3] = std::rotl(state_[3], 45);
  return result;
}

int Random::Generator::Int(int a, int b) {
  if (b <= a) return a;
  // Unsigned, so that even the span from the lowest to the highest int fits.
  const std::uint32_t range = static_cast<std::uint32_t>(b) - static_cast<std::uint32_t>(a);
  // The few draws that would make some numbers more likely than others are thrown away.
  const std::uint32_t unfair = -range % range;
  std::uint64_t product;
  do {
    // The upper half of the product is the result, from 0 to range - 1, so b itself never comes.
    // For range 6, a draw of 0xC0000000 gives 4.5 times 2^32, hence a + 4; lower halves under 4
    // are drawn again.
    product = (Bits() >> 32) * range;
  } while (static_cast<std::uint32_t>(product) < unfair);
  return static_cast<int>(static_cast<std::uint32_t>(a) + static_cast<std::uint32_t>(product >> 32));
}

float Random::Generator::Float(float a, float b) {
  // 24 bits over their highest value give 0 to 1 with both ends, so b can come up.
  const double part = static_cast<double>(Bits() >> 40) / 0xFFFFFF;
  return static_cast<float>(a + (static_cast<double>(b) - a) * part);
}

Random::Generator& Random::Shared() {
  static Generator shared(SystemSeed());
  return shared;
}

std::string Random::SystemBytes(std::size_t count) {
  std::string bytes(count, '\0');
  {
    const std::lock_guard lock(simulated.lock);
    if (simulated.generator) {
      for (char& byte : bytes) byte = static_cast<char>(simulated.generator->Bits() >> 56);
      return bytes;
    }
  }
  for (std::size_t done = 0; done < count;) {
    // getrandom may give fewer bytes than asked or be interrupted by a signal, so the loop goes on
    // from what it has.
    const ssize_t got = getrandom(bytes.data() + done, count - done, 0);
    if (got >= 0) {
      done += static_cast<std::size_t>(got);
    } else if (errno != EINTR) {
      throw std::system_error(errno, std::generic_category(), "the system gives no random bytes");
    }
  }
  return bytes;
}

void Random::Simulate(std::uint64_t seed) {
  // Must come before the lock: the first use of Shared calls SystemBytes, which takes the same
  // lock and would wait forever.
  Shared().SetSeed(seed);
  const std::lock_guard lock(simulated.lock);
  // The inverted seed keeps the bytes from repeating the sequence of Shared.
  simulated.generator.emplace(~seed);
}

}  // namespace engine
